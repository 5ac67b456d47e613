// The parts that a figure is put together from, each by a skeleton file of its own.
import { TblEffectConfig } from '#gen/tables';
import { row } from '../../tables/rows.ts';
import { AniSKBase } from '../effects/AniSKBase.ts';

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
