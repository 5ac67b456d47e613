// The hand that shows where to tap.
import { clock, layers, Node, once, RTImg } from '#kit';

const FLIGHT = 500,
  ROUND = 1000,
  SIZE = 140;
const picture = (file: string) => Object.assign(new RTImg(file, true), { width: SIZE, height: SIZE, anchorX: 0.5, anchorY: 0.5 });

/** Flies to a control and taps on it, wherever that moves; near an edge it points from the other side. */
export class GuideFinger extends Node {
  static getMe = once(() => new GuideFinger());
  override name = 'guideFinger';
  override mouseEnabled = false;
  readonly #rings = [1, 2].map(() => this.add(picture('img_yindao_guangquan1.png')));
  /** The tip of its finger is at the upper left of the picture. */
  readonly #hand = this.add(Object.assign(picture('img_yindao_shou.png'), { x: SIZE / 2, y: SIZE / 2 }));
  #target: Node | undefined;
  /**
   * Counted from the middle of the target, in the target's own coordinates.
   */
  #offset: readonly [x: number, y: number] = [0, 0];

  HiLightTar(target: Node, offX: number, offY: number) {
    const { tips } = layers,
      [x, y] = [tips.width / 2, tips.height / 2];
    this.#target = target;
    this.#offset = [offX, offY];
    // A hand not yet shown starts from the middle of the layer; one that is shown flies on from
    // where it is.
    if (!this.parent) Object.assign(this, { x, y });
    // Must come before the new flight, or the loop that follows the old target would keep pulling
    // the hand back.
    this.#still();
    Object.assign(this.#hand, { scaleX: 1.1, scaleY: 1.1 });
    tips.add(this);
    const [toX, toY] = this.#place();
    // On a layer 1000 wide, a goal at x 900 needs 900 + 140 = 1040, so the hand is mirrored to
    // stay in sight.
    this.scaleX = toX + SIZE > tips.width ? -1 : 1;
    this.scaleY = toY + SIZE > tips.height ? -1 : 1;
    // The flight aims at where the target was when it began; if that has moved meanwhile, the
    // following set up by #tap catches up.
    clock.tween<Node>(this, { x: toX, y: toY }, FLIGHT, { ease: 'circOut', done: () => this.#tap() });
  }
  StopHLightTar() {
    this.#still();
    this.remove();
  }

  /**
   * A target of 100 by 40 with offset 10, 0 gives its point 60, 20, taken through the stage into
   * the layer's coordinates. Without a target it is the stage's 0, 0.
   */
  #place() {
    const { width = 0, height = 0 } = this.#target ?? {},
      [offX, offY] = this.#offset;
    return layers.tips.fromStage(...(this.#target?.toStage(width / 2 + offX, height / 2 + offY) ?? [0, 0]));
  }
  #follow = () => {
    [this.x, this.y] = this.#place();
  };
  #tap() {
    clock.loopFrames(1, this, this.#follow);
    const [one, other] = this.#rings;
    // Both rings get their starting values here, since an earlier round may have stopped at any
    // size and #still resets only their alpha.
    Object.assign(one!, { scaleX: 1, scaleY: 1, alpha: 0.05 });
    Object.assign(other!, { scaleX: 0.5, scaleY: 0.5, alpha: 1 });
    clock.tween<Node>(one!, { scaleX: 0.5, scaleY: 0.5, alpha: 1 }, ROUND, { ease: 'circOut', back: 'circIn', endless: 'sway' });
    clock.tween<Node>(other!, { scaleX: 1, scaleY: 1, alpha: 0.05 }, 2 * ROUND, { ease: 'circOut', endless: 'anew' });
    clock.tween<Node>(this.#hand, { scaleX: 0.8, scaleY: 0.8 }, ROUND / 2, { endless: 'sway' });
  }
  /**
   * Ends the following and all tweens, and hides the rings, so that only the hand is seen in
   * flight.
   */
  #still() {
    clock.clear(this);
    for (const node of [this, this.#hand, ...this.#rings]) clock.stop(node);
    for (const ring of this.#rings) ring.alpha = 0;
  }
}
