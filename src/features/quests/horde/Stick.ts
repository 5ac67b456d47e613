// A stick that stands wherever the finger comes down.
import type { minigecaoUI } from '#gen/ui';
import { set, type Touch } from '#kit';

/**
 * Radius of the pull, both for measuring the finger and for drawing the knob.
 */
const REACH = 45;
const REST = 200;
const DIM = 0.5;

export class Stick {
  /** Where it points, 1 at most. */
  x = 0;
  y = 0;
  #cx = 0;
  #cy = 0;
  constructor(readonly ui: Pick<minigecaoUI, 'boxControl' | 'imgStick' | 'imgKnob'>) {
    const { boxControl } = ui;
    boxControl.on('press', (touch) => {
      // The centre moves before the push, so the first push measures 0 from it and a press alone
      // gives no pull.
      [this.#cx, this.#cy] = boxControl.fromStage(touch.x, touch.y);
      this.#push(touch);
    });
    boxControl.on('move', (touch) => this.#push(touch));
    boxControl.on('release', () => this.rest());
    this.rest();
  }
  rest() {
    const { width, height } = this.ui.boxControl;
    [this.x, this.y, this.#cx, this.#cy] = [0, 0, width / 2, height - REST];
    this.#draw(DIM);
  }
  #push(touch: Touch) {
    const [x, y] = this.ui.boxControl.fromStage(touch.x, touch.y);
    // Within 45 the offset is divided by 45, beyond that by its own length: 30 to the right gives
    // x = 0.67, 90 gives 1. The lower bound also keeps a finger on the centre from dividing by
    // zero.
    const far = Math.max(REACH, Math.hypot(x - this.#cx, y - this.#cy));
    this.x = (x - this.#cx) / far;
    this.y = (y - this.#cy) / far;
    this.#draw(1);
  }
  #draw(alpha: number) {
    const { imgStick, imgKnob } = this.ui;
    for (const [image, x, y] of [
      [imgStick, this.#cx, this.#cy],
      [imgKnob, this.#cx + this.x * REACH, this.#cy + this.y * REACH],
    ] as const)
      set(image, { x: x - image.width / 2, y: y - image.height / 2, alpha });
  }
}
