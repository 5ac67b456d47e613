// Effects by skeleton files.
import { TblEffectConfig } from '#gen/tables';
import { clock } from '../../engine/clock.ts';
import { row } from '../../tables/rows.ts';
import { AniSKBase } from './AniSKBase.ts';

/** An effect: one that plays once takes itself away when it is over. */
export class AniSK extends AniSKBase {
  protected override readonly kind = 'effect';
  override get resID() {
    return super.resID;
  }
  override set resID(id: string) {
    super.resID = id;
    this.tune();
  }
  /** Many effects have no row: they keep their place and pace. */
  protected override tune() {
    const found = this.resID && row(TblEffectConfig, { id: Number.parseInt(this.resID, 10), motion: this.motion });
    if (!found) return;
    [this.pivotX, this.pivotY, this.circleT] = [found.pivotX, found.pivotY, found.cycleTime];
    if (found.addBlend) this.blend = 'add';
  }
  protected override ended() {
    super.ended();
    if (!this.loop) this.dispose();
  }
}
/** Marks a state for a while, and tells when it is over. */
export class BuffRoleState extends AniSK {
  constructor(readonly done: () => void) {
    super();
  }
  updateTime(ms: number) {
    if (ms > 0) clock.once(ms, this, () => this.dispose(), { key: 'over' });
  }
  override dispose() {
    if (!this.destroyed) this.done();
    super.dispose();
  }
}
