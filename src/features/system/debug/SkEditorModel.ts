// A skeleton that the editor can look into.
import { AniSKBase, MotionConfig } from '#kit';

/** A model or an effect. After a single motion it stands again, if it can. */
export class SkEditorModel extends AniSKBase {
  constructor(
    resID: string,
    protected override readonly kind: 'avatar' | 'effect' = 'avatar',
  ) {
    super();
    this.resID = resID;
    this.ExtPause = kind === 'effect'; // which motions it has is known only when it has loaded
  }
  get motions() {
    return this.skeleton?.motions ?? [];
  }
  /** Milliseconds that the motion takes, and how far it is in this round. */
  get MaxFrameTime() {
    return this.GetMotionOrigTime(this.motion);
  }
  override get curFrameT() {
    return super.curFrameT % (this.MaxFrameTime || 1);
  }
  /** Shows a moment of the motion, and stays there. */
  scrubTo(ms: number) {
    this.ExtPause = true;
    this.skeleton?.play(this.motion, { loop: true, from: Math.min(ms, this.MaxFrameTime - 1), blend: 0 });
  }
  protected override ended() {
    super.ended();
    this.Change(MotionConfig.IDLE, true);
  }
}
