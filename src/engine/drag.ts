// Lets a finger move a node about.
import type { Rect } from './matrix.ts';
import type { Node } from './node.ts';
import { ScrollBar } from './scroll.ts';
import { set } from './set.ts';
import type { Grip } from './touch.ts';

const ANYWHERE: Rect = [-1e6, -1e6, 2e6, 2e6];

/** Set as what `drags` a node, this moves it, or another one, and keeps its x and y within an area. Where that has no width or no height, the node keeps its own place. */
export class Drag implements Grip {
  readonly #x = this.#side('x');
  readonly #y = this.#side('y');
  constructor(
    readonly node: Node,
    public area: Rect = ANYWHERE,
    /** What is left of its speed after each 16 ms, once the finger let go. */
    inertia = 0,
  ) {
    this.#x.rollRatio = this.#y.rollRatio = inertia;
  }
  hold() {
    const { node, area } = this;
    for (const bar of [this.#x, this.#y]) bar.stopScroll();
    for (const [bar, at, from, room] of [
      [this.#x, node.x, area[0], area[2]],
      [this.#y, node.y, area[1], area[3]],
    ] as const)
      set(bar, { min: room ? from : at, max: room ? from + room : at, value: at });
    return undefined;
  }
  pull(x: number, y: number) {
    const { parent } = this.node;
    this.#x.push(x / (parent?.globalScaleX ?? 1));
    this.#y.push(y / (parent?.globalScaleY ?? 1));
  }
  letGo(x: number, y: number) {
    const { parent } = this.node;
    this.#x.release(x / (parent?.globalScaleX ?? 1));
    this.#y.release(y / (parent?.globalScaleY ?? 1));
    this.node.emit('dragEnd');
  }
  #side(side: 'x' | 'y') {
    const bar = new ScrollBar();
    bar.on('change', () => {
      if (this.node[side] === bar.value) return;
      this.node[side] = bar.value;
      this.node.emit('drag');
    });
    return bar;
  }
}
