// Rows of goals: what is asked, how far the player is, what it gives, and the button that claims it or leads there.
import type { Cell, CellRecords } from '#gen/ui';
import { GlobalRef } from '#refs';
import type { Button, Html, Image, List } from '../../engine/controls.ts';
import type { IdCount } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { showRank } from '../icons/pictures.ts';
import { cell } from '../windows/cell.ts';
import { GameAction, leadTo, notYet } from '../windows/entries.ts';
import { claim } from '../windows/helpers.ts';
import { type Goal, take } from './ActEntry.ts';

/** The controls of a goal's row; each cell has its own names for them. */
interface GoalRow {
  desc: Html;
  rewards: List<CellRecords['RTIconGridWithName1'], Cell<'RTIconGridWithName1'>>;
  button: Button;
  dot: Image;
}
/** Without a way to it, a goal that is not reached has a dead button. */
export function showGoal({ desc, rewards, button, dot }: GoalRow, goal: Goal, way?: () => unknown) {
  desc.html = goal.tpl.desc;
  rewards.array = goal.tpl.rwd0;
  claim(button, goal, () => take(goal.tpl, goal.num), dot, way);
}
/** How far the player is, and no further than the goal. */
const progress = ({ count, got }: Goal, goal: number) => `${got ? goal : Math.min(count, goal)}/${goal}`;

declare module '#gen/ui' {
  interface CellRecords {
    RTDianJinCell: Goal;
    RTHFTask: Goal;
    RTLimitShengXingBox: Goal;
    RTLeiChongBox: Goal;
    RTHFItemCell: Goal;
    RTDianJinRank: { tpl: { param1: number; param2: number; rwds?: readonly IdCount[]; rwd0?: readonly IdCount[] } };
  }
}
/** Where the counted goals of each kind of event are worked on. */
const WAYS: Readonly<Record<number, () => boolean | undefined>> = {
  16: () => GlobalRef.s_GoldMgr?.TurnOn(),
  23: () => GlobalRef.s_QHunt?.TurnOn(),
  25: () => GlobalRef.s_RandYuanZheng?.TurnOn(),
  35: () => GlobalRef.s_RaceMgr?.TurnOn(),
};
cell('RTDianJinCell', (k, goal) => {
  const way = goal.count < goal.tpl.param1 && WAYS[goal.kind];
  showGoal({ ...k, rewards: k.listItem, button: k.btnGet, dot: k.imgTips }, goal, way ? () => leadTo(() => way() ?? notYet()) : undefined);
  k.labPro.text = progress(goal, goal.tpl.param1);
});
cell('RTHFTask', (k, goal) => {
  showGoal({ ...k, rewards: k.listItem, button: k.btnGet, dot: k.imgTips }, goal, GameAction.way(goal.tpl.param3));
  k.labPro.text = progress(goal, goal.tpl.param2);
});
cell('RTLimitShengXingBox', (k, goal) => {
  showGoal({ ...k, rewards: k.rwd, button: k.go, dot: k.tip }, goal, GameAction.way(goal.tpl.param3));
  const { limitCnt: most } = goal.tpl;
  k.labPro.text = `${most > 1 ? '已领取：' : LT('进度：#102062')}${goal.count}/${most}`;
});
/** Counted in tenths of the money. */
cell('RTLeiChongBox', (k, goal) => {
  const [paid, due] = [Math.min(goal.count, goal.tpl.param1) / 10, goal.tpl.param1 / 10];
  showGoal({ ...k, rewards: k.listItem, button: k.btnGet, dot: k.tip }, goal);
  k.pro.html = `${paid}/${due}${LT('元')}`;
});
cell('RTHFItemCell', (k, goal) => {
  showGoal({ desc: k.labReqTitle, rewards: k.listItem, button: k.btnGet, dot: k.imgTip }, goal);
  k.labReqTitle.html = goal.tpl.title;
  k.labReqNum.text = progress(goal, goal.tpl.param1);
  if (!goal.got && !goal.can) k.btnGet.label = LT('未达成');
});
/** What the places of a ranking win. */
cell('RTDianJinRank', (k, { tpl: { param1: first, param2: last, rwds, rwd0 } }) => {
  showRank(k.imgRank, k.labRank, first === last ? first : 0, first === last ? `${first}` : `${first}-${last}`);
  k.listItem.array = rwds ?? rwd0 ?? [];
});
