// The hand that shows where to tap.
import { clock, layers, Node, once, RTImg, set } from '#kit';

const FLIGHT = 500;
const ROUND = 1000;
const SIZE = 140;
const RING = 'img_yindao_guangquan1.png';
/**
 * Anchored at the centre, so that scaling neither shifts the rings nor moves the hand off its
 * place.
 */
const picture = (file: string) => set(new RTImg(file, true), { width: SIZE, height: SIZE, anchorX: 0.5, anchorY: 0.5 });

/** Flies to a control and taps on it, wherever that moves; near an edge it points from the other side. */
export class GuideFinger extends Node {
  static getMe = once(() => new GuideFinger());
  override name = 'guideFinger';
  override mouseEnabled = false;
  readonly m_ImgLight1 = this.add(picture(RING));
  readonly m_ImgLight2 = this.add(picture(RING));
  /** The tip of its finger is at the upper left of the picture. */
  readonly m_ImgHand = this.add(set(picture('img_yindao_shou.png'), { x: SIZE / 2, y: SIZE / 2 }));
  #target: Node | undefined;
  #offset: readonly [x: number, y: number] = [0, 0];

  /**
   * Flies to the target first; only on arrival does #tap start the rings and the following. A call
   * during an earlier showing starts from where the finger stands, and from the middle of the
   * layer only when it has no parent.
   */
  HiLightTar(target: Node, offX: number, offY: number) {
    const { tips } = layers;
    const [x, y] = [tips.width / 2, tips.height / 2];
    this.#target = target;
    this.#offset = [offX, offY];
    if (!this.parent) set<GuideFinger>(this, { x, y });
    // The loop of an earlier showing would otherwise keep setting x and y against the new flight.
    this.#still();
    set(this.m_ImgHand, { scaleX: 1.1, scaleY: 1.1 });
    tips.add(this);
    const [toX, toY] = this.#place();
    // The hand reaches SIZE beyond the tip. On a layer 720 wide, a tip at 600 gives 740, so it is
    // mirrored to the left; at 580 it just fits.
    this.scaleX = toX + SIZE > tips.width ? -1 : 1;
    this.scaleY = toY + SIZE > tips.height ? -1 : 1;
    clock.tween<Node>(this, { x: toX, y: toY }, FLIGHT, { ease: 'circOut', done: () => this.#tap() });
  }
  StopHLightTar() {
    this.#still();
    this.remove();
  }

  /**
   * Takes the middle of the target plus the offset, through stage coordinates into those of the
   * layer; without a target it yields 0, 0.
   */
  #place() {
    const { width = 0, height = 0 } = this.#target ?? {};
    const [offX, offY] = this.#offset;
    return layers.tips.fromStage(...(this.#target?.toStage(width / 2 + offX, height / 2 + offY) ?? [0, 0]));
  }
  #follow = () => {
    [this.x, this.y] = this.#place();
  };
  #tap() {
    clock.loopFrames(1, this, this.#follow);
    const { m_ImgLight1: one, m_ImgLight2: other } = this;
    set(one, { scaleX: 1, scaleY: 1, alpha: 0.05 });
    set(other, { scaleX: 0.5, scaleY: 0.5, alpha: 1 });
    clock.tween<Node>(one, { scaleX: 0.5, scaleY: 0.5, alpha: 1 }, ROUND, { ease: 'circOut', back: 'circIn', endless: 'sway' });
    clock.tween<Node>(other, { scaleX: 1, scaleY: 1, alpha: 0.05 }, 2 * ROUND, { ease: 'circOut', endless: 'anew' });
    clock.tween<Node>(this.m_ImgHand, { scaleX: 0.8, scaleY: 0.8 }, ROUND / 2, { endless: 'sway' });
  }
  #still() {
    clock.clear(this);
    // Rings and hand have tweens of their own, two of them endless, so stopping the finger alone
    // would leave them running.
    for (const node of [this, ...this.children]) clock.stop(node);
    this.m_ImgLight1.alpha = this.m_ImgLight2.alpha = 0;
  }
}
