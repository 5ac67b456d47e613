// What all players have earned together, for those who paid a little themselves.
import { fudai3UI } from '#gen/ui';
import { cell, claim, claimedLast, fitSnugly, GlobalRef, type Goal, LT, MgrCmn, once, take } from '#kit';

/**
 * Keeps no state of its own: goals, points and payment are read from s_FudaiMgr, whose manager
 * redraws this window when they are reported.
 */
export class MgrFDPoints extends MgrCmn<fudai3UI> {
  static getMe = once(() => new MgrFDPoints(fudai3UI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ '28.22': () => this.later(() => this.Redraw()) });
  override DrawUI() {
    // Without a running event there are no goals, and the list is empty.
    this.ui.listRwd.array = claimedLast(GlobalRef.s_FudaiMgr.act?.goals() ?? [], (goal) => goal);
    fitSnugly(this);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFDSvrPoint: Goal;
  }
}
cell('RTFDSvrPoint', (k, goal) => {
  const { tpl } = goal;
  const { points, paid } = GlobalRef.s_FudaiMgr;
  k.points.text = `${LT('全服福袋积分：')}${points}/${tpl.param2}`;
  // The table holds the payment in tenths, so a param1 of 60 is shown as 6; points are shown as
  // they stand.
  k.paid.text = `${LT('累计充值：#101753')}${paid}/${tpl.param1 / 10}${LT('元')}`;
  k.listItem.array = tpl.rwd0;
  claim(k.btnGet, goal, () => take(tpl), k.imgTip);
});
