// The tasks that bring a lord to the player's side: achievements, of which each lord has four.
import { TblAch, TblChar } from '#gen/tables';
import {
  BitUtils,
  type Claim,
  Cmd,
  cell,
  claim,
  EntityLeadroleMgr,
  FlowTextUtils,
  FunctionID,
  GameAction,
  GlobalRef,
  inFull,
  isUnlocked,
  row,
  ShowOf,
  ShowPrice,
  StrReplaceByParm,
  sendOnce,
  showIcon,
} from '#kit';
import { isActive, LORDS, lordOf, TASKS } from '../lords.ts';

interface Task extends Claim {
  tpl: TblAch;
  value: number;
  /** Lords come one after the other. */
  turn: boolean;
  claim(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RelicTaskBox: Task;
  }
}
/** They stand in the row of his first rank. */
export function tasksOf(relicID: number): Task[] {
  const { task } = lordOf(relicID);
  const before = LORDS[LORDS.indexOf(relicID) - 1];
  const turn = !before || isActive(lordOf(before));
  return (row(TblChar, { relicID, grade: 1 })?.tasks ?? []).flatMap((id, taskindex) => {
    const tpl = row(TblAch, { index: id });
    const { nVal = 0, nLog = 0 } = GlobalRef.s_DayTask.GetCJInfo(id);
    const got = nLog !== 0 || BitUtils.isIndexSet(task, taskindex);
    if (!tpl) return [];
    return {
      tpl,
      got,
      can: nVal >= tpl.cnt4Cpl,
      value: got ? tpl.cnt4Cpl : Math.min(nVal, tpl.cnt4Cpl),
      turn,
      claim: () => (turn ? sendOnce(Cmd.claimLordTask, { index: relicID, taskindex }) : FlowTextUtils.messageLocal('请先激活上一位主公')),
    };
  });
}
/** The lord whose turn it is, with how many of his tasks are done. */
export function nextLord() {
  const index = LORDS.find((id) => !isActive(lordOf(id)));
  const { task = 0 } = EntityLeadroleMgr.getMe().findEntity(index ?? 0) ?? {};
  return index ? { index, val: TASKS.filter((bit) => BitUtils.isIndexSet(task, bit)).length } : null;
}
export function canClaim() {
  const next = nextLord();
  const open = isUnlocked(FunctionID.FID_Lord);
  return open && next !== null && tasksOf(next.index).some(({ got, can }) => can && !got);
}
cell('RelicTaskBox', (k, task) => {
  const { tpl, value, got, can, turn } = task;
  showIcon(k.ctn, tpl.rwd[0]);
  const goal = inFull(tpl.type, tpl.cnt4Cpl);
  k.name.text = String(StrReplaceByParm(tpl.name, ShowPrice(goal)));
  k.labVal.text = ShowOf(inFull(tpl.type, value), goal);
  claim(k.done, task, task.claim, k.tip);
  k.tip.visible &&= turn;
  k.done.visible = can && !got;
  k.acted.visible = got;
  GameAction.lead(k.action, can || got ? 0 : tpl.gameactionID);
});
