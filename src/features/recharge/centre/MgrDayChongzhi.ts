// Rewards for all that was paid today.
import { DaychargeTpl } from '#gen/tables';
import { leijichongzhiUI } from '#gen/ui';
import { type Claim, Cmd, cell, claim, claimedLast, GlobalData, LeftStr, LT, once, rows, sendOnce } from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';

/**
 * One row of the table with today's payment beside it, so that the cell can draw its progress
 * without asking the manager.
 */
interface DayGoal extends Claim {
  tpl: DaychargeTpl;
  paid: number;
}
/** Rewards for all that was paid today; they grow older with the server. */
export class MgrDayChongzhi extends RechargePage<leijichongzhiUI> {
  static getMe = once(() => new MgrDayChongzhi(leijichongzhiUI, 'btnLeichong'));
  #paid = 0;
  #got: readonly number[] = [];
  #left = this.clock('labTime', { ...LeftStr, before: '今日剩余 ' });
  override on = this.msgs({
    '28.145': ({ infos, rmb }) => {
      // Set before the dot and the redraw, as #goals is computed from both.
      [this.#got, this.#paid] = [infos, rmb];
      this.dot(
        this.#goals.some(({ got, can }) => can && !got),
        'DAILYRECHARGE',
      );
      this.Redraw();
    },
  });
  get #goals(): DayGoal[] {
    // Takes the first tier that reaches the server's day, so the rows must be in rising order.
    // With tiers 7 and 30, day 8 takes 30. Past the last tier it is 0, which lists just the rows
    // with daysOpen 0, if there are such.
    const tier = rows(DaychargeTpl).find(({ daysOpen }) => daysOpen >= GlobalData.SvrOpenDay)?.daysOpen ?? 0;
    return rows(DaychargeTpl, { daysOpen: tier }).map((tpl) => ({
      tpl,
      paid: this.#paid,
      got: this.#got.includes(tpl.index),
      can: this.#paid >= tpl.rechargeNum,
    }));
  }
  override DrawUI() {
    this.ui.listRwd.array = claimedLast(this.#goals, (goal) => goal);
    this.#left.runToMidnight();
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    DailyRechargeCell: DayGoal;
  }
}
cell('DailyRechargeCell', (k, goal) => {
  const { tpl, paid } = goal;
  k.desc.html = tpl.text;
  // The progress stops at the goal: 50 paid towards 30 reads 30/30.
  k.pro.text = `${Math.min(paid, tpl.rechargeNum)}/${tpl.rechargeNum}${LT('元')}`;
  k.listItem.array = tpl.rwd;
  claim(k.btnGet, goal, () => sendOnce(Cmd.claimDailyTopUp, { index: tpl.index }), k.tip);
});
