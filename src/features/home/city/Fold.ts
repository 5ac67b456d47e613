// Menus that fold away to leave the city free.
import { clock, Image, type Node } from '#kit';

interface Menu {
  node: Node;
  /** How far it slides while it fades. */
  x?: number;
  y?: number;
}
const MS = 200;
const BACK = 100;
/** By how much it overshoots on its way back. */
const OVER = 60;

const isDot = (node: Node): node is Image => node instanceof Image && node.look === 'dot';
const waits = (node: Node): boolean => node.visible && (isDot(node) || node.children.some(waits));

/** Folds menus, and shows by one mark that something waits in them. */
export class Fold {
  folded = false;
  #home: readonly (readonly [Menu, x: number, y: number])[];
  constructor(
    menus: readonly Menu[],
    readonly summary: Image,
  ) {
    this.#home = menus.map((menu) => [menu, menu.node.x, menu.node.y]);
    summary.visible = false;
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
    this.sum();
  }
  /** To be called whenever a red dot has changed, or what the menus hold. */
  sum() {
    this.summary.visible = this.folded && this.#home.some(([{ node }]) => node.children.some(waits));
  }
}
