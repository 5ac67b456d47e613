// What a finger presses: buttons, boxes to tick, and groups of which one is chosen.
import { clock } from '../clock.ts';
import { Node, Stale, shows } from '../node.ts';
import { set } from '../set.ts';
import type { Touch } from '../touch.ts';
import { Control } from './box.ts';
import { Panel } from './panel.ts';

/** How a button looks under a finger, and how long that takes. */
const PRESSED = { scale: 0.9, tint: 0xcccccc, ms: 100 };

export class Button extends Control {
  declare label: string;
  declare skin: string;
  declare selected: boolean;
  declare size: number;
  /** Middle of its words, where something stands beside them. */
  declare wordsAt: number | undefined;
  /** Its scale while nobody presses it. */
  origScale = 1;
  /** A tap selects it, and the next one no longer. */
  toggles = false;
  override solid = true;
  set main(v: unknown) {
    this.label = String(v);
  }
  override inner() {
    return this; // its words and icons are part of it
  }
  override held(on: boolean) {
    const scale = this.origScale * (on ? PRESSED.scale : 1);
    clock.tween<Button>(this, { scaleX: this.scaleX < 0 ? -scale : scale, scaleY: scale }, PRESSED.ms);
    this.tint = on && !this.faded ? PRESSED.tint : 0xffffff;
  }
  override answer(touch: Touch) {
    if (this.toggles) {
      this.selected = !this.selected;
      this.emit('change');
    }
    return super.answer(touch) || this.toggles;
  }
}
shows(Button, Stale.Look, { label: '', skin: '', selected: false, size: 26, wordsAt: undefined });

export class Check extends Button {
  override toggles = true;
}

/** Shows whether one of several is the chosen one: on a button itself, elsewhere by what is named `selectBox`, or else by a frame. */
export function mark(item: Node, chosen: boolean) {
  if (item instanceof Button) item.selected = chosen;
  const frame = item.child('selectBox') ?? (chosen && !(item instanceof Button) ? framed(item) : undefined);
  if (frame instanceof Button) frame.selected = chosen;
  else if (frame) frame.visible = chosen;
}
/** Its line runs along the edge, clear of the words. */
const framed = (item: Node) =>
  item.add(set(new Node(), { name: 'selectBox', look: 'select', x: -4, y: -4, width: item.width + 8, height: item.height + 8 }));

/** Several of which one is chosen by a tap. */
export class RadioGroup extends Node {
  selectHandler: ((index: number) => void) | undefined;
  items: readonly Node[] = [];
  #chosen = -1;
  constructor() {
    super();
    this.on('tap', ({ target }) => {
      const index = this.items.findIndex((item) => !item.disabled && item.holds(target));
      if (index >= 0) this.selectedIndex = index;
    });
  }
  get selectedIndex() {
    return this.#chosen;
  }
  /** Tells of a change only; -1 chooses none. */
  set selectedIndex(index: number) {
    if (index === this.#chosen) return;
    this.emit('choose');
    this.#chosen = index;
    for (const [n, item] of this.items.entries()) mark(item, n === index);
    this.selectHandler?.(index);
    this.emit('change');
  }
}

/** A row of buttons that share its width; those that hide make room for the others. */
export class Tab extends RadioGroup {
  declare items: readonly Button[];
  #pitch: number | undefined;
  set labels(names: readonly string[]) {
    for (const item of this.items) item.destroy();
    this.items = [];
    for (const label of names) this.addItem(label);
  }
  addItem(label: string) {
    const item = set(new Button(), { name: `item${this.items.length}`, look: this.look === 'nav' ? 'navtab' : 'tab', label });
    this.items = [...this.items, item];
    mark(item, this.items.length - 1 === this.selectedIndex);
    return this.add(item, this.items.length - 1);
  }
  /** Shows these of its buttons, in this order. A row that scrolls is as long as they need. */
  show(buttons: readonly Button[]) {
    this.#pitch ??= this.width / this.items.length;
    for (const item of this.items) item.visible = false;
    this.items = buttons;
    for (const [n, item] of buttons.entries()) {
      item.visible = true;
      mark(item, n === this.selectedIndex);
      this.add(item, n);
    }
    if (this.parent instanceof Panel) this.width = this.#pitch * buttons.length;
  }
  delItem(item: Button) {
    this.items = this.items.filter((i) => i !== item);
    item.destroy();
  }
  override arrange() {
    const seen = this.items.filter((item) => item.visible);
    const width = this.width / seen.length;
    for (const [n, item] of seen.entries()) set(item, { x: n * width, width, height: this.height });
  }
  protected override resized() {
    this.arrange();
  }
}
