// What the manual tells of each function, and what it asks of the player.
import { TblAch, TblShouCe, TplFuncOpen } from '#gen/tables';
import { by, isUnlocked, LT, Markup, row, rows, type TextName } from '#kit';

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
  taskArr: readonly Target[];
}

const targetsOf = ({ task, type }: TblShouCe) =>
  task
    .filter(([id]) => id)
    .map(([taskid = 0, guide = 0]): Target => {
      const ach = row(TblAch, { index: taskid });
      const { type: achTarType = 0, moreval = 0, cnt4Cpl = 1 } = ach ?? {};
      return { taskid, guide, type, ach, achTarType, moreval, cnt4Cpl, val: 0, log: 0, canget: false };
    });
export const readManual = (): Entry[] =>
  rows(TblShouCe).map((tpl) => ({ tpl, fun: row(TplFuncOpen, { funcID: tpl.funId }), isOpen: false, taskArr: targetsOf(tpl) }));

/** What is open comes first. */
export function chkOpSort(entries: Entry[]) {
  for (const entry of entries) entry.isOpen = isUnlocked(entry.tpl.funId);
  return entries.sort(
    by(
      (e) => !e.isOpen,
      (e) => e.tpl.sort,
    ),
  );
}
/** All that a function waits for, in four texts: its day, its level, a hero's stars, its stage. */
function conditions(fun: TplFuncOpen | undefined, [day, level, star, stage]: readonly [TextName, TextName, TextName, TextName]) {
  if (!fun) return '';
  return [
    fun.daysOpen > 0 && LT(day, fun.daysOpen + 1),
    fun.dwOpenLevel > 1 && LT(level, fun.dwOpenLevel),
    fun.maxStar > 0 && LT(star, fun.maxStar),
    fun.needPass > 0 && LT(stage, fun.needPass),
  ]
    .filter(Boolean)
    .join('，');
}
/** For the entry's page. */
export function opensWhen(fun: TplFuncOpen | undefined) {
  const text = conditions(fun, ['开服第&0&天#102161', '等级达到&0&级#102162', '拥有过&0&星英雄#102164', '通关主线第&0&关#102163']);
  return new Markup(text && text + LT('开启'));
}
/** For a toast. */
export const opensWhenInBrief = (fun: TplFuncOpen | undefined) =>
  conditions(fun, ['开服第&0&天#102185', '等级达到&0&级#102186', '拥有过&0&星英雄#102188', '通关主线第&0&关#102187']) + LT('开启');
