// Menus that fold away to leave the city free.
import { clock, Image, type Node } from '#kit';

interface Way {
  node: Node;
  /** How far it slides while it fades. */
  x?: number;
  y?: number;
}
const MS = 200;

/** Slides by so much of its way from wherever it is: a stage that changes its height moves it, too. */
class Menu {
  #folded = 0;
  constructor(readonly way: Way) {}
  get folded() {
    return this.#folded;
  }
  set folded(share: number) {
    const { node, x = 0, y = 0 } = this.way;
    const by = share - this.#folded;
    this.#folded = share;
    node.x += x * by;
    node.y += y * by;
    node.alpha = 1 - share;
  }
}

const isDot = (node: Node): node is Image => node instanceof Image && node.look === 'dot';
const waits = (node: Node): boolean => node.visible && (isDot(node) || node.children.some(waits));

/** Folds menus, and shows by one mark that something waits in them. */
export class Fold {
  folded = false;
  readonly #menus: readonly Menu[];
  constructor(
    ways: readonly Way[],
    readonly summary: Image,
  ) {
    this.#menus = ways.map((way) => new Menu(way));
    summary.visible = false;
  }
  toggle() {
    this.folded = !this.folded;
    for (const menu of this.#menus) {
      const { node } = menu.way;
      node.mouseEnabled = !this.folded;
      if (this.folded) clock.tween(menu, { folded: 1 }, MS, { done: () => void (node.visible = false) });
      else {
        node.visible = true;
        clock.tween(menu, { folded: 0 }, MS, 'backOut');
      }
    }
    this.sum();
  }
  /** To be called whenever a red dot has changed, or what the menus hold. */
  sum() {
    this.summary.visible = this.folded && this.#menus.some(({ way }) => way.node.children.some(waits));
  }
}
