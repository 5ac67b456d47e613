// Chests on a bar: each goal has an equal step of it, however far apart they are.
import { type Cell, dianjiang2UI } from '#gen/ui';
import type { List, Node } from '../../engine/controls.ts';
import type { Words } from '../../engine/markup.ts';
import { set } from '../../engine/set.ts';
import { once } from '../../frame/once.ts';
import type { IdCount } from '../../tables/rows.ts';
import { ShowCoinStr } from '../../utils/StrUtils.ts';
import { askReturns } from '../dialogs/LayReturns.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { showIcon } from '../icons/cells.ts';
import { cell } from '../windows/cell.ts';
import type { Claim } from '../windows/helpers.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { type ActEntry, type Goal, type GoalsHow, take } from './ActEntry.ts';

/** How full such a bar is, from 0 to 1; the goals ascend. */
export function stepShare(value: number, goals: readonly number[]) {
  const next = goals.findIndex((goal) => value <= goal);
  const from = goals[next - 1] ?? 0;
  return next < 0 ? 1 : (next + (value - from) / ((goals[next] ?? 1) - from)) / goals.length;
}
/** Puts the chests where such a bar passes them, however many there are. */
export function alongBar(list: List<Goal | Chest, Cell<'LWBoxGift'>>, bar: Node) {
  const { cellWidth } = list;
  const step = bar.width / Math.max(1, list.array.length);
  set(list, { spaceX: step - cellWidth, x: bar.x + step - cellWidth / 2, width: bar.width - step + cellWidth });
}
/** A chest that is no line of an event. */
export interface Chest extends Claim {
  /** What stands below it, such as what it takes. */
  goal: number | string;
  rwds: readonly IdCount[];
  desc?: Words;
  take(): void;
}
/** Where others have words, the first line of some events lists ids. */
const LISTED = /^[\d|:_]+$/;
const chestOf = (one: Goal | Chest): Chest => {
  if (!('tpl' in one)) return one;
  const { tpl, got, can, num } = one;
  return {
    got,
    can,
    goal: ShowCoinStr(tpl.param1),
    rwds: tpl.rwd0,
    desc: LISTED.test(tpl.plain) ? '' : tpl.desc,
    take: () => take(tpl, num),
  };
};
/** Claims what is reached, else tells what there will be. */
function open({ got, can, desc = '', rwds, take }: Chest) {
  if (can && !got) take();
  else askReturns({ title: '奖励预览', words: desc, items: rwds });
}
declare module '#gen/ui' {
  interface CellRecords {
    LWBoxGift: Goal | Chest;
    RTHeroTableReward: Goal;
  }
}
cell('LWBoxGift', (k, record) => {
  const chest = chestOf(record);
  k.btnRwd.gray = chest.got;
  k.btnRwd.tap = () => open(chest);
  k.imgTipRwd.visible = chest.can && !chest.got;
  k.labCnt.text = String(chest.goal);
});
cell('RTHeroTableReward', (k, goal, self) => {
  const [first, ...others] = goal.tpl.rwd0;
  showIcon(k.ctn, first);
  k.more.text = others.length ? `+${others.length}` : '';
  k.ctn.gray = goal.got;
  k.tip.visible = goal.can;
  k.num.text = String(goal.tpl.param1);
  self.tap = () => open(chestOf(goal));
});

/** A ladder that begins anew when its last goal is reached. */
export function ladderOf(act: ActEntry, total: number, how?: GoalsHow) {
  const { loopVal = 0 } = act.detail ?? {};
  const count = total - loopVal * (act.lines.at(-1)?.param1 ?? 0);
  const goals = act.goals(count, how).map((goal) => ({ ...goal, can: !goal.got && count >= goal.tpl.param1 }));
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
    const { ui } = this;
    const { caption, tip, count, goals } = this.#ladder();
    ui.labCountTip.text = caption;
    ui.labCount.text = String(count);
    ui.labTip.text = tip;
    ui.listRwd.array = goals;
    ui.proVal.value = stepShare(
      count,
      goals.map(({ tpl }) => tpl.param1),
    );
    fitSnugly(this);
  }
}
