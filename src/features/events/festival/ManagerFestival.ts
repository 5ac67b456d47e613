import { jrhdmrqdUI } from '#gen/ui';
import { claim, FlowTextUtils, MgrActBase, once, set, take } from '#kit';

/** A reward for each day that the player came; the last one is for all of them. */
export class ManagerFestival extends MgrActBase<jrhdmrqdUI> {
  static getMe = once(() => new ManagerFestival(jrhdmrqdUI));
  override DrawUI() {
    const { ui } = this;
    const goals = this.goals();
    const prize = goals.at(-1);
    const days = goals.slice(0, -1);
    const share = days.filter(({ got, can }) => got || can).length / Math.max(1, days.length);
    for (const [n, box] of [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6].entries()) {
      const goal = days[n];
      box.visible = goal !== undefined;
      if (!goal) continue;
      const { tpl, got, can } = goal;
      box.dataSource = {
        got,
        can,
        day: tpl.param1,
        item: tpl.rwd0[0],
        chosen: can && !got,
        ...(can && !got && { tap: () => take(tpl, tpl.limitCnt) }),
      };
    }
    ui.imgFill.height = ui.imgBed.height * share;
    ui.imgFill.y = ui.imgBed.height - ui.imgFill.height; // it fills from the ground
    ui.boxPrize.visible = prize !== undefined;
    if (!prize) return;
    ui.listPrize.array = prize.tpl.rwd0;
    claim(ui.btnGet, prize, () => take(prize.tpl, prize.tpl.limitCnt), ui.imgTipPrize);
    if (prize.got || prize.can) return;
    set(ui.btnGet, { disabled: false, tap: () => FlowTextUtils.messageLocal('累计签到7天后可领取') });
  }
}
