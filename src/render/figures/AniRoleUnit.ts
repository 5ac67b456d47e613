// Models that move by a single skeleton file: the parts that a figure is put together from, and models that stand alone.
import { TblEffectConfig, TblModelConfig } from '#gen/tables';
import { row } from '../../tables/rows.ts';
import { AniSKBase } from '../effects/AniSKBase.ts';
import { MotionConfig } from './MotionConfig.ts';

/** A part of the body: what somebody wears, his wings or his weapon. */
export class AniRoleUnit extends AniSKBase {
  /** A colour of the same model, which follows its id: `1001-3`. */
  RSType = 0;
  override get resID() {
    return super.resID;
  }
  override set resID(model: string) {
    const [id = '', dye] = model.split('-');
    super.resID = id;
    this.RSType = Number(dye ?? 0);
  }
}
/** Something that plays around a figure; its rows tell its place for each motion. */
export class AnimateDollWarbeamEff extends AniRoleUnit {
  override get resID() {
    return super.resID;
  }
  override set resID(model: string) {
    super.resID = model;
    this.tune();
  }
  protected override tune() {
    const found = this.resID && row(TblEffectConfig, { id: Number(this.resID), motion: this.motion });
    if (found) [this.pivotX, this.pivotY, this.circleT] = [found.pivotX, found.pivotY, found.cycleTime];
  }
}
/** A hero, mount or lord in one piece, for panels. After a single motion it stands again. */
export class AnimateSkeletonModel extends AniSKBase {
  override get resID() {
    return super.resID;
  }
  override set resID(model: string) {
    super.resID = model;
    this.tune();
  }
  protected override tune() {
    this.circleT = timeOf(row(TblModelConfig, { id: Number.parseInt(this.resID, 10) }), this.motion);
  }
  protected override ended() {
    super.ended();
    this.Change(MotionConfig.IDLE, true);
  }
}
/** How many milliseconds a model takes for a motion; 0 where its row does not tell. */
export function timeOf(model: TblModelConfig | undefined, motion: string) {
  const time: unknown = model && Reflect.get(model, motion);
  return (typeof time === 'number' && time) || 0;
}
