// What holds others, and how a record binds to it by the names of its children.
import { Markup } from '../markup.ts';
import { Node } from '../node.ts';

/** Properties of a box that a bound record may set. */
const PLAIN = new Set(['gray', 'disabled', 'visible', 'name', 'alpha', 'x', 'y', 'width', 'height', 'scaleX', 'scaleY', 'mouseEnabled']);
/** And of the controls in it: a record's own objects have names and more that mean something else. */
const TOLD = new Set([...PLAIN, 'text', 'color', 'skin', 'html', 'label', 'value', 'selected', 'about']);
TOLD.delete('name');

/** A node with one value that matters most: text, picture, progress. */
export abstract class Control extends Node {
  abstract set main(value: unknown);
}
/** What a record may hold for a box with these children. */
export type Bind<K> = { [N in keyof K]?: string | number | Markup | Partial<K[N]> };

export class Box<R = unknown> extends Node {
  #record: R | undefined;
  get dataSource(): R | undefined {
    return this.#record;
  }
  /** Copies each key of the record onto the control of that name, else onto this box where that is harmless. */
  set dataSource(record: R | undefined) {
    this.#record = record;
    if (!record || typeof record !== 'object') return;
    for (const [key, value] of Object.entries(record)) {
      const control = this.named(key);
      if (value === undefined || value === null) continue;
      if (!control) copy(this, PLAIN, key, value);
      else if (typeof value === 'object' && !(value instanceof Markup))
        for (const part of Object.keys(value)) copy(control, TOLD, part, value[part]);
      else if (control instanceof Control) control.main = value;
    }
  }
  /** The control that a key of the record means. */
  protected named(key: string): Node | undefined {
    return this.child(key);
  }
}
function copy(node: Node, allowed: ReadonlySet<string>, key: string, value: unknown) {
  if (allowed.has(key) && typeof value === typeof Reflect.get(node, key)) Reflect.set(node, key, value);
}
