/*
 * Sets up the screen for bosses who face every fight unhurt until they are beaten: `wounded:
 * false` makes `entries` ignore the health the server tells. Sweeps, buttons and drawing come from
 * `SoloBosses`; `Draw` adds the name.
 */
import { gerenbossUI } from '#gen/ui';
import { FunctionID, InsMapType, once } from '#kit';
import { PERSONAL } from './rules.ts';
import { type SoloBoss, SoloBosses } from './SoloBosses.ts';

export class MgrBossPerson extends SoloBosses<gerenbossUI> {
  static getMe = once(() => new MgrBossPerson(gerenbossUI));
  protected override readonly kind = {
    type: PERSONAL,
    fun: FunctionID.FID_RBoss,
    battle: InsMapType.IMT_BossGeren,
    sweeps: 31,
    counted: 'dailysweeptimes',
    wounded: false,
    dot: 'RedEm_BOSS_PERSON',
  } as const;
  override tap = this.taps(this.deeds);
  protected override Draw(boss: SoloBoss) {
    this.ui.bossname.text = boss.tpl.name;
    return super.Draw(boss);
  }
}
