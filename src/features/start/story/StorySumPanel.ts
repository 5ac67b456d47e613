// Pictures that tell a story, one after the other, each with its sound.
import { TplStorySum } from '#gen/tables';
import type { juqing2UI, juqingUI } from '#gen/ui';
import { clock, device, GlobalRef, MgrCmn, type Node, row } from '#kit';

export const COMES = 500;
const FADES = 1000;
type Pictures = juqingUI | juqing2UI;

/** The pictures slide to their places. */
export class StorySumPanel extends MgrCmn<Pictures> {
  override cfg = { strict4Close: true, noShield: true, noTween: true };
  #next = 0;
  #leaving = false;
  /** The picture that is coming. */
  #coming: ReturnType<typeof clock.tween> | undefined;

  constructor(
    scene: typeof juqingUI,
    readonly closed: () => void,
  ) {
    super(scene);
  }
  get tpl() {
    return row(TplStorySum, this.scene?.name ?? '');
  }
  /**
   * The order of these nodes is the order of the story: the same index picks the sound, the offset
   * and the time of each.
   */
  get #pictures() {
    return Object.entries<Node>({ ...this.ui }).flatMap(([name, node]) => (/^img\d+$/.test(name) ? node : []));
  }
  override InitLay() {
    this.ui.btnSkip.tap = () => this.#leave();
    this.view?.on('tap', ({ target }) => {
      if (target !== this.ui.btnSkip) this.#hurry();
    });
  }
  override Opened() {
    this.#next = 0;
    this.#leaving = false;
    for (const image of this.#pictures) image.visible = false;
    // The last leave faded the view to 0, so a second opening would show nothing without this.
    if (this.view) this.view.alpha = 1;
    this.#checkNextImg();
  }
  protected easeInImg(image: Node, n: number) {
    const [x = 0, y = 0] = (this.tpl?.offsets?.[n] ?? []).map(Number);
    // The tween runs from the given place to the present one: a picture at x 100 with offset 50
    // starts at 150 and slides back to 100.
    return clock.tween<Node>(image, { x: image.x + x, y: image.y + y }, COMES, { from: true, done: () => this.came(n) });
  }
  /** It has come: the next one follows when its time is over. */
  protected came(n: number) {
    this.#coming = undefined;
    // lastTimes includes the coming itself: 3000 leaves a wait of 2500.
    clock.once((this.tpl?.lastTimes[n] ?? 0) - COMES, this, this.#checkNextImg);
  }
  /**
   * A field holding one arrow function, so that clock.clear gets the very function that clock.once
   * was given.
   */
  #checkNextImg = () => {
    const n = this.#next++;
    const image = this.#pictures[n];
    const sound = this.tpl?.sounds[n];
    if (!image || !this.tpl) return this.#leave();
    GlobalRef.s_Sound?.ChkStorySoundStop();
    if (sound) GlobalRef.s_Sound?.PlayStorySoundEff(sound);
    image.visible = true;
    this.#coming = this.easeInImg(image, n);
  };
  /** A tap brings the picture at once, and the next one without waiting. */
  #hurry() {
    if (this.#leaving) return;
    device.sounds.stopAllSounds();
    if (this.#coming) return this.#coming.complete();
    // Without this the waiting timer would fire as well and bring a further picture too early.
    clock.clear(this, this.#checkNextImg);
    this.#checkNextImg();
  }
  #leave() {
    if (this.#leaving || !this.view) return;
    this.#leaving = true;
    // Completed before the timers are cleared, because came may start a new one.
    this.#coming?.complete();
    clock.clear(this);
    clock.tween<Node>(this.view, { alpha: 0 }, FADES, { done: () => this.TurnOff() });
  }
  override Closed() {
    this.#coming?.stop();
    clock.clear(this);
    GlobalRef.s_Sound?.ChkStorySoundStop();
    this.closed();
  }
}
