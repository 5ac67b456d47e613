// What the manual tells of each function, and what it asks of the player.
import { TblAch, TblShouCe, TplFuncOpen } from '#gen/tables';
import { by, GlobalRef, LT, row, rows } from '#kit';

/** A target with how far the player is; the achievements count some kinds of it. */
export interface Target {
  taskid: number;
  /** Guide that shows how it is done, 0 for none. */
  guide: number;
  type: number;
  ach: TblAch | undefined;
  achTarType: number;
  moreval: number;
  cnt4Cpl: number;
  val: number;
  /** Not 0 once its prize was taken. */
  log: number;
  canget: boolean;
}
export interface Entry {
  tpl: TblShouCe;
  fun: TplFuncOpen | undefined;
  isOpen: boolean;
  targets: readonly Target[];
}

const targetsOf = ({ task, type }: TblShouCe) =>
  task
    .split('|')
    .filter((pair) => /^[1-9]/.test(pair))
    .map((pair): Target => {
      const [taskid = 0, guide = 0] = pair.split('_').map(Number),
        ach = row(TblAch, { index: taskid }),
        { type: achTarType = 0, moreval = 0, cnt4Cpl = 1 } = ach ?? {};
      return { taskid, guide, type, ach, achTarType, moreval, cnt4Cpl, val: 0, log: 0, canget: false };
    });
export const readManual = (): Entry[] =>
  rows(TblShouCe).map((tpl) => ({ tpl, fun: row(TplFuncOpen, { funcID: tpl.funId }), isOpen: false, targets: targetsOf(tpl) }));

/** What is open comes first. */
export function sortManual(entries: Entry[]) {
  for (const entry of entries) entry.isOpen = GlobalRef.s_FOpen?.FunOK(entry.tpl.funId) ?? false;
  return entries.sort(
    by(
      (e) => !e.isOpen,
      (e) => e.tpl.sort,
    ),
  );
}
/** All that a function waits for. */
export function lockText(fun: TplFuncOpen | undefined): string {
  if (!fun) return '';
  const parts = [
    fun.daysOpen > 0 && LT(102161, fun.daysOpen + 1),
    fun.dwOpenLevel > 1 && LT(102162, fun.dwOpenLevel),
    fun.maxStar > 0 && LT(102164, fun.maxStar),
    fun.needPass > 0 && LT(102163, fun.needPass),
  ].filter(Boolean);
  return parts.length ? parts.join('，') + LT(100673) : '';
}
