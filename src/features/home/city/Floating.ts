// Buttons that float above the home screen, wherever the player has dragged them.
import { type Button, clock, Drag, layers, type Node } from '#kit';

/** The height of the stage for which its place is drawn. */
const DRAWN = 1334;
/** It cannot be dragged over the header. */
const TOP = 130;
/** It cannot be dragged over the bottom bar. */
const FOOT = 130;
/** A press that lasts this long was meant as a drag. */
const LONG_PRESS_MS = 500;
/** Above the city, the bar and the battles; windows cover it. */
const ABOVE_HOME = 1;

/** Its marks go along, and hide with it. */
export class Floating {
  #pressed = 0;
  /** Where it stood before it was docked. */
  #free: Pick<Node, 'x' | 'y'> | undefined;

  constructor(
    readonly button: Button,
    tap: () => void,
    ...marks: readonly Node[]
  ) {
    const { main } = layers;
    const drag = new Drag(button);
    for (const mark of marks) mark.changeLayer(button);
    button.changeLayer(main);
    button.zOrder = ABOVE_HOME;
    button.drags = drag;
    button.on('press', () => {
      this.#pressed = clock.now;
      drag.area = [0, TOP, main.width - button.width, main.height - button.height - TOP - FOOT];
    });
    let height = DRAWN;
    const follow = () => {
      for (const at of [button, this.#free]) if (at && at.y > height / 2) at.y += main.height - height; // it keeps to the foot of the stage, or to its top
      height = main.height;
    };
    follow();
    main.on('resize', follow);
    button.tap = () => clock.now - this.#pressed < LONG_PRESS_MS && tap();
  }
  /** Gives it a place for a while; without one it stands again where the player wants it. */
  dock(place?: Pick<Node, 'x' | 'y'>) {
    const { x, y } = this.button;
    const free = this.#free ?? { x, y };
    Object.assign(this.button, place ?? free);
    this.#free = place && free;
  }
  hide(hidden: boolean) {
    if (hidden) this.button.remove();
    else layers.main.add(this.button);
  }
}
