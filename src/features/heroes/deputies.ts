// Places for deputies: from which star on a hero has them, and who may serve there.
import { TplCardAttr, TplFateGrid } from '#gen/tables';
import { rows } from '#kit';

/** Kind of the places among all those that open around a hero, and of a rule that asks for a camp; all others ask for one hero. */
const DEPUTIES = 3,
  OF_CAMP = 1;
/** So many can be taken; the others open by their star, and stay empty for now. */
export const IN_USE = 2;

/** By place, the star that a hero needs. */
export const placeStars = () => rows(TplFateGrid, { type: DEPUTIES }).map(({ star }) => star);
/** Whom a hero takes there: anybody of a camp, or one hero, whatever his star. */
export function ruleOf(master: number, place: number): { camp: number } | { sign: number } | undefined {
  const rule = rows(TplCardAttr, { id: master })[0]?.fujiang[place];
  return rule && (rule.type === OF_CAMP ? { camp: rule.value } : { sign: rule.value });
}
