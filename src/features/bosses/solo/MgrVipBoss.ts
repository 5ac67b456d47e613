/*
 * Adds an instant kill for a price to the shared screen of `SoloBosses`. The button reads the
 * price of the chosen boss, and `Ask.kill` goes out only from the callback handed to `askCost`.
 */
import { vipbossUI } from '#gen/ui';
import { askCost, FunctionID, InsMapType, once } from '#kit';
import { Ask, VIP } from './rules.ts';
import { type SoloBoss, SoloBosses } from './SoloBosses.ts';

export class MgrVipBoss extends SoloBosses<vipbossUI> {
  static getMe = once(() => new MgrVipBoss(vipbossUI));
  protected override readonly kind = {
    type: VIP,
    fun: FunctionID.FID_VBoss,
    battle: InsMapType.IMT_BossVip,
    sweeps: 32,
    counted: 'vipbosssweeptimes',
    wounded: true,
    dot: 'RedEm_BOSS_VIP',
  } as const;
  override tap = this.taps({
    ...this.deeds,
    btnKil: () => {
      const { type: coinType = 0, value: cost = 0 } = this.chosen?.tpl.cleanCost ?? {};
      askCost({ desc: '立即击杀该首领？', cost: { coinType, cost } }, () => this.ask(Ask.kill));
    },
  });
  protected override Draw(boss: SoloBoss) {
    const { tpl, comp, lock } = boss;
    this.ui.bossName.text = tpl.name;
    // A boss who is beaten, locked or has no price above 0 offers no kill.
    this.ui.btnKil.visible = !comp && !lock && Boolean(tpl.cleanCost?.value);
    return super.Draw(boss);
  }
}
