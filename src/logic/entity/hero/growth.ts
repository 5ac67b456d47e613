// What a hero is by himself: his row, his levels, grades and stars, and the star tasks that he has done.
import { type TblCard, TplCardAttr, TplCardLev, TplCardQua, TplCardStar, TplCardStarTask } from '#gen/tables';
import { CretKind } from '../../../define/CretKind.ts';
import { type AttrPair, row, rows } from '../../../tables/rows.ts';
import { AttrKind } from '../../../utils/AttrKind.ts';
import { BitUtils } from '../../../utils/BitUtils.ts';
import { GlobalID } from '../../GlobalData.ts';

export interface Growth {
  readonly Lev: number;
  /** Grade within the star. */
  readonly GLev: number;
  /** Star tasks that are done, a bit each. */
  readonly Task: number;
}
/** Kinds of attributes that grades and stars raise. */
const KINDS = [2, 3, 1, 4, 56, 57];
/** Global values, by kind: what levels are multiplied by for each grade. */
const GRADE_FACTOR = [108, 109, 110, 111, 353, 354];
/** Global values, by kind: what each grade adds. */
const GRADE_BONUS = [112, 113, 114, 115, 355, 356];
/** Global values, by kind: what each star adds. */
const STAR_BONUS = [116, 117, 118, 119, 357, 358];
const SPEED = 4;
const LAST_SPEED_LEVEL = 450;
const { AddAttrsByArray: add, GetScaledAttrArray: scaled } = AttrKind;

const inParts = (list: readonly AttrPair[]) => list.map(({ type, value }) => ({ type, value: value / 100_000 }));
const values = (ids: readonly number[]) => inParts(KINDS.map((type, i) => ({ type, value: GlobalID.getVal(ids[i] ?? 0) })));

/** The star tasks that a hero has done. */
export function tasksDone({ id }: Pick<TblCard, 'id'>, mask: number) {
  const tasks = mask ? (row(TplCardStar, id)?.task ?? []) : [];
  return tasks.flatMap((task, bit) => (BitUtils.getBit(mask, bit) && row(TplCardStarTask, task)) || []);
}
function grown(tpl: TblCard, { Lev, GLev, Task }: Growth): AttrPair[] {
  const done = tasksDone(tpl, Task);
  const levels = (row(TplCardAttr, tpl.sign)?.attrs ?? []).map(({ type, value }) => ({
    type,
    value: value * (type === SPEED ? Math.min(LAST_SPEED_LEVEL, Lev) : Lev),
  }));
  AttrKind.MultiplyAttrArray(levels, AttrKind.PowAttrArray(values(GRADE_FACTOR), GLev));
  AttrKind.MultiplyAttrArray(
    levels,
    inParts(
      add(
        [...tpl.starFixed],
        done.flatMap((t) => t.attr),
      ),
    ),
  );
  return add(
    [...tpl.attrs],
    [...done.flatMap((t) => t.fixAttr), ...levels, ...scaled(values(GRADE_BONUS), GLev), ...scaled(values(STAR_BONUS), tpl.starUp)],
  );
}
/** Not rounded, since others add to it. Monsters are as strong as their row says. */
export function heroAttrs(id: number, growth: Growth): AttrPair[] {
  const tpl = CretKind.GetCardOrMonLoaderBase(id);
  if (!tpl) return [];
  return 'starUp' in tpl ? grown(tpl, growth) : [...tpl.attrs];
}

/** A hero, as far as his next levels go. */
interface Rising extends Growth {
  readonly CardID: number;
  readonly Star: number;
}
/** The highest grade that heroes of a star reach. */
export const getMaxIns = (star: number) => rows(TplCardQua).findLast((grade) => grade.star <= star)?.id ?? 0;
/** The level at which a grade and a star hold a hero. */
// ~ 是否挂接任务 of heroshengji_vq changes nothing about that
export const getMaxLev = (grade: number, star: number) =>
  rows(TplCardLev).findLast((level) => level.insqua <= grade && level.star <= star)?.id ?? 0;
/** Nobody rises beyond the last row. */
export const lastLevel = () => rows(TplCardLev).at(-1)?.id ?? 0;
/** The same for this hero: in the last grade of his star, the star tasks that he has done count as well. */
export function levelCap({ CardID, Star, GLev, Task }: Rising) {
  const bonus = GLev < getMaxIns(Star) ? 0 : tasksDone({ id: CardID }, Task).reduce((sum, { levMax }) => sum + Number(levMax), 0);
  return Math.min(getMaxLev(GLev, Star) + bonus, lastLevel());
}
/** One request raises a hero up to this level. */
const SLOW_FROM = 80;
/** Beyond it, one raises him by so many. */
const SLOW = 5;
/** The levels that one request brings him, and their price; none when not even the next one can be paid. */
export function nextLevels(hero: Rising, affords: (price: readonly AttrPair[]) => boolean) {
  const last = Math.min(hero.Lev < SLOW_FROM ? SLOW_FROM : hero.Lev + SLOW, levelCap(hero));
  let count = 0;
  let price: readonly AttrPair[] = [];
  for (let lev = hero.Lev + 1; lev <= last; lev++) {
    const more = add([...price], row(TplCardLev, { id: lev })?.cost2 ?? []);
    if (!affords(more)) break;
    [count, price] = [count + 1, more];
  }
  return { count, price };
}
/** The grade that his next level asks for, when that is all that holds him. */
export function nextGrade({ Lev, GLev, Star }: Rising) {
  const wanted = row(TplCardLev, { id: Lev + 1 })?.insqua ?? 0;
  return wanted > GLev && GLev < getMaxIns(Star) ? row(TplCardQua, { id: GLev + 1 }) : undefined;
}
