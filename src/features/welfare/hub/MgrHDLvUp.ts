// An event tab with stock and countdown.
import { shengjiyouliUI } from '#gen/ui';
import { cell, claim, claimedLast, GlobalData, GlobalRef, type Goal, LT, leadTo, MgrActBase, once, take } from '#kit';

/** Rewards for the player's level, while the server's stock of each lasts. */
export class MgrHDLvUp extends MgrActBase<shengjiyouliUI> {
  static getMe = once(() => new MgrHDLvUp(shengjiyouliUI));
  override tap = this.taps({ btnSP: () => leadTo(() => GlobalRef.s_SpeRightShop.TurnOn()) });
  override goals() {
    return this.act.goals().map((goal) => {
      // A goal without a count has a stock of 0. Reaching the level is not enough then: `can`
      // turns false as soon as nothing is left, and `val` goes along for the cell to show.
      const val = this.act.counts(goal.tpl)?.oavalue ?? 0;
      return { ...goal, val, can: goal.can && val > 0 };
    });
  }
  override DrawUI() {
    this.ui.listRwds.array = claimedLast(this.goals(), (goal) => goal);
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTLvUpGift: Goal & { val: number };
  }
}
cell('RTLvUpGift', (k, goal) => {
  k.desc.text = `${goal.tpl.desc} (${GlobalData.MyLev()}/${goal.tpl.param1})`;
  k.num.text = LT('剩余：#100913') + goal.val + LT('份');
  // The goal passed here has `can` already narrowed by the stock, so a gift that has run out is
  // not offered.
  claim(k.done, goal, () => take(goal.tpl), k.tip);
  k.rwds.array = goal.tpl.rwd0;
});
