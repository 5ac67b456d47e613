// Places for deputies: from which star on a hero has them, and who may serve there.
import { TblCard, TplCardAttr, TplFateGrid } from '#gen/tables';
import { CardCampType, row, rows } from '#kit';

/** Kind of the places among all those that open around a hero. */
const DEPUTIES = 3;
/** Kind of a rule that asks for a camp; all others ask for one hero. */
const OF_CAMP = 1;
/** So many can be taken; the others stay closed for now. */
export const IN_USE = 2;

/** By place, the star that a hero needs. */
export const placeStars = () => rows(TplFateGrid, { type: DEPUTIES }).map(({ star }) => star);
/** How many of those in use are open to him. */
export const openPlaces = (star: number) =>
  placeStars()
    .slice(0, IN_USE)
    .filter((needed) => needed <= star).length;
/** Whom a hero takes there: anybody of a camp, or one hero, whatever his star. */
export function ruleOf(master: number, place: number): { camp: number } | { sign: number } | undefined {
  const rule = row(TplCardAttr, { id: master })?.fujiang[place];
  return rule && (rule.type === OF_CAMP ? { camp: rule.value } : { sign: rule.value });
}
/** The same in words. */
export function wanted(master: number, place: number) {
  const rule = ruleOf(master, place);
  if (!rule) return '';
  return 'camp' in rule ? `${CardCampType.getCampStr(rule.camp)}英雄` : (row(TblCard, { sign: rule.sign })?.name ?? '');
}
