// The levels of a pass on their line of progress, and its tasks.
import type { Image, Node } from '../../engine/controls.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { LT } from '../../utils/StrUtils.ts';
import { showIcon } from '../icons/cells.ts';
import { cell } from '../windows/cell.ts';
import { GameAction } from '../windows/entries.ts';
import { claim } from '../windows/helpers.ts';
import { MgrBuyZL } from './MgrBuyZL.ts';
import type { PassLevel } from './Pass.ts';
import type { PassTask } from './tasks.ts';

declare module '#gen/ui' {
  interface CellRecords {
    /** What waits to be chosen hides the rewards. */
    ZLRwdCell: PassLevel & { caption: string; choose: (() => void) | undefined };
    ZLTaskCell: PassTask;
  }
}
/** Half of the way to a neighbour, filled as far as the points go. */
function stretch(bar: Image, back: Node, from: number | undefined, to: number | undefined, score: number, second: boolean) {
  back.visible = from !== undefined && to !== undefined;
  if (from === undefined || to === undefined) return;
  const half = (to - from) / 2;
  const done = score - from - (second ? half : 0);
  // Two levels with the same points make half 0, so the bar is simply full or empty instead of
  // dividing by zero.
  bar.height = back.height * (half > 0 ? Math.min(1, Math.max(0, done / half)) : Number(score >= to));
}
cell('ZLRwdCell', (k, { pass, tpl, con, before, next, caption, choose }) => {
  const { score, bought } = pass;
  const [free] = tpl.free;
  const reached = score >= con;
  const taken = pass.taken(tpl);
  // The free reward is gone and only the paid one is left, so the button leads to the purchase
  // rather than to OneKey.
  const buysFirst = reached && taken.free && !taken.paid && !bought;
  stretch(k.imgUpProg, k.imgUpBg, before, con, score, true);
  stretch(k.imgDownProg, k.imgDownBg, con, next, score, false);
  k.imgTop.visible = before === undefined;
  k.imgBottom.visible = next === undefined;
  k.imgAv.visible = reached;
  k.labdays.text = caption;
  k.imgFreeRwd.visible = free !== undefined && !choose;
  showIcon(k.imgFreeRwd, free);
  k.imgFreeGot.visible = free !== undefined && taken.free;
  k.imgFreeRwd.gray = taken.free;
  k.listPayRwd.array = choose ? [] : tpl.rmb.map(({ id, cnt }) => ({ id, cnt, lock: !bought, hasGet: taken.paid }));
  k.imgBuy.visible = choose !== undefined;
  k.imgBuy.tap = choose;
  // It counts as got only when both rewards are taken, so a level whose free reward is claimed
  // still offers its paid one.
  claim(
    k.btnOper,
    { got: taken.free && taken.paid, can: reached },
    () =>
      choose
        ? FlowTextUtils.messageLocal('请先选择并锁定自选奖励')
        : buysFirst
          ? MgrBuyZL.getMe().open({ pass, tpl: pass.levels[0]?.tpl ?? tpl })
          : pass.OneKey(),
    k.imgTip,
  );
  if (buysFirst) k.btnOper.label = LT('激活领取');
  k.btnOper.gray = choose !== undefined;
  // Being reached is not enough for the tip: claimable decides, and an open choice hides it.
  k.imgTip.visible = pass.claimable({ tpl, con }) && !choose;
});
cell('ZLTaskCell', (k, task) => {
  const { tpl, count, goal, got, way, ask } = task;
  showIcon(k.imgIcon, tpl.rwd[0]);
  k.imgIcon.gray = k.imgGot.visible = got;
  k.labName.text = tpl.name;
  // The count stops at the goal: 7 of 5 reads 5/5.
  k.labDesc.text = `${tpl.desc}(${Math.min(count, goal)}/${goal})`;
  claim(k.btnOper, task, ask, k.imgTip, GameAction.way(way));
});
