// Chests on a bar: each goal has an equal step of it, however far apart they are.
import { dianjiang2UI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import { cell } from '../logic/cell.ts';
import { MgrCmn } from '../logic/MgrCmn.ts';
import { showIcon } from '../runtime/cells.ts';
import { askReturns } from '../runtime/LayReturns.ts';
import { type ActEntry, type Goal, take } from './ActEntry.ts';

/** How full such a bar is, from 0 to 1; the goals ascend. */
export function stepShare(value: number, goals: readonly number[]) {
  const next = goals.findIndex((goal) => value <= goal),
    from = goals[next - 1] ?? 0;
  return next < 0 ? 1 : (next + (value - from) / ((goals[next] ?? 1) - from)) / goals.length;
}
/** Claims what is reached, else tells what there will be. */
function open(goal: Goal) {
  if (goal.can) take(goal.tpl);
  else askReturns({ title: '奖励预览', words: goal.tpl.desc, items: goal.tpl.rwd0 });
}
declare module '#gen/ui' {
  interface CellRecords {
    LWBoxGift: Goal;
    RTHeroTableReward: Goal;
  }
}
cell('LWBoxGift', (k, goal) => {
  k.btnRwd.gray = goal.got;
  k.btnRwd.tap = () => open(goal);
  k.imgTipRwd.visible = goal.can;
  k.labCnt.text = String(goal.tpl.param1);
});
cell('RTHeroTableReward', (k, goal, self) => {
  const icon = showIcon(k.ctn, goal.tpl.rwd0[0]);
  if (icon) icon.clickEnable = false;
  k.ctn.gray = goal.got;
  k.tip.visible = goal.can;
  k.num.text = String(goal.tpl.param1);
  self.tap = () => open(goal);
});

/** A ladder that begins anew when its last goal is reached. */
export function ladderOf(act: ActEntry, total: number) {
  const { loopVal = 0 } = act.detail ?? {},
    count = total - loopVal * (act.lines.at(-1)?.param1 ?? 0),
    goals = act.goals(count).map((goal) => ({ ...goal, can: !goal.got && count >= goal.tpl.param1 }));
  return { round: loopVal + 1, count, goals };
}
interface Ladder extends Pick<ReturnType<typeof ladderOf>, 'count' | 'goals'> {
  /** Stands before the count. */
  caption: string;
  tip: string;
}
/** The popup of such a ladder; it asks for it again whenever the server tells of an event. */
export class ManagerCardTableRwd extends MgrCmn<dianjiang2UI> {
  static getMe = once(() => new ManagerCardTableRwd(dianjiang2UI));
  override cfg = { free: true, hideSheildTip: true };
  #ladder: (() => Ladder) | undefined;
  override onOpen = this.whileOpen({ '28.22': () => this.Redraw() });
  open(ladder: () => Ladder) {
    this.#ladder = ladder;
    return this.TurnOn();
  }
  override DrawUI() {
    if (!this.#ladder) return;
    const { ui } = this,
      { caption, tip, count, goals } = this.#ladder();
    ui.labCountTip.text = caption;
    ui.labCount.text = String(count);
    ui.labTip.text = tip;
    ui.listRwd.array = goals;
    ui.proVal.value = stepShare(
      count,
      goals.map(({ tpl }) => tpl.param1),
    );
  }
}
