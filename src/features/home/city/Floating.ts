// Buttons that float above all panels, wherever the player has dragged them.
import { type Button, clock, Drag, layers, type Node } from '#kit';

/** It cannot be dragged over the header or the bottom bar. */
const TOP = 130,
  FOOT = 130;
/** A press that lasts this long was meant as a drag. */
const LONG_PRESS_MS = 500;
/** What stays in sight of a docked button: about the margin of a window. */
const PEEK = 26,
  DOCK_MS = 200;

/** Docks at the nearer edge while a window fills the screen, so that it covers nothing there. */
export class Floating {
  readonly #windows = new Set<object>();
  #pressed = 0;
  /** Where the player left it. */
  #x: number;

  constructor(
    readonly button: Button,
    tap: () => void,
  ) {
    const { tips } = layers,
      drag = new Drag(button);
    button.changeLayer(tips);
    this.#x = button.x;
    button.drags = drag;
    button.on('press', () => {
      this.#pressed = clock.now;
      drag.area = [0, TOP, tips.width - button.width, tips.height - button.height - TOP - FOOT];
    });
    button.on('dragEnd', () => {
      this.#x = button.x;
    });
    button.tap = () => clock.now - this.#pressed < LONG_PRESS_MS && tap();
  }
  hide(hidden: boolean) {
    if (hidden) this.button.remove();
    else layers.tips.add(this.button, 0);
  }
  makeRoom(window: object, open: boolean) {
    const { button } = this,
      { width } = layers.tips;
    if (open) this.#windows.add(window);
    else this.#windows.delete(window);
    const docked = this.#x < width / 2 ? PEEK - button.width : width - PEEK;
    clock.tween<Node>(button, { x: this.#windows.size ? docked : this.#x }, DOCK_MS);
  }
}
