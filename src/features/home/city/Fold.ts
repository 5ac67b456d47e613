// Menus that fold away to leave the city free.
import { clock, type Image, type Node } from '#kit';

interface Menu {
  node: Node;
  /** How far it slides while it fades. */
  x?: number;
  y?: number;
}
const MS = 200,
  BACK = 100,
  /** By how much it overshoots on its way back. */
  OVER = 60;

/** Folds menus, and shows by one mark that something waits in them. */
export class Fold {
  folded = false;
  #home: readonly (readonly [Menu, x: number, y: number])[];
  constructor(
    menus: readonly Menu[],
    readonly summary: Image,
    readonly dots: readonly Image[],
  ) {
    this.#home = menus.map((menu) => [menu, menu.node.x, menu.node.y]);
    for (const dot of dots) dot.on('visible', () => this.#sum());
    this.#sum();
  }
  toggle() {
    this.folded = !this.folded;
    for (const [{ node, x: dx = 0, y: dy = 0 }, x, y] of this.#home) {
      if (this.folded) {
        node.mouseEnabled = false;
        clock.tween<Node>(node, { x: x + dx, y: y + dy, alpha: 0 }, MS, { done: () => void (node.visible = false) });
        continue;
      }
      Object.assign(node, { visible: true, mouseEnabled: true });
      const rest = () => clock.tween<Node>(node, { x, y }, BACK, 'backOut');
      clock.tween<Node>(node, { x: x - Math.sign(dx) * OVER, y: y - Math.sign(dy) * OVER, alpha: 1 }, MS, { done: rest });
    }
    this.#sum();
  }
  #sum() {
    this.summary.visible = this.folded && this.dots.some((dot) => dot.visible);
  }
}
