// Two fate stones become another one, if one of them is at its top.
import type { CardFateItem } from '#gen/net';
import { TplDivineFuse } from '#gen/tables';
import { GlobalData, GlobalRef, type IdCount, rows } from '#kit';
import { GetMGLb, TOP } from '../fateStones.ts';

export const owned = (): readonly CardFateItem[] => GlobalRef.s_MingGe.getAllBag();
/** All ways to make a kind of stone, or any. */
export const recipes = (target = 0) => rows(TplDivineFuse).filter(({ fuseID }) => !target || fuseID === target);
/** Its materials, those that `first` goes with coming second. */
const sides = ({ fateID_1: a, fateID_2: b }: TplDivineFuse, first: number) =>
  [a === first && b, b === first && a].filter((id) => id !== false);

export const hasStuff = ({ fuseStuff: [stuff] }: { fuseStuff: readonly IdCount[] }) =>
  !stuff || GlobalData.GetBag.GetItemCnt(stuff.id) >= stuff.cnt;
/** What can lie opposite a stone. One of both has to be at its top, and none is its own partner. */
export const partners = (stone: CardFateItem, target: number, stones = owned()) => {
  const kinds = recipes(target).flatMap((recipe) => sides(recipe, stone.baseId));
  return stones.filter(
    ({ baseId, onlyId, level }) => onlyId !== stone.onlyId && kinds.includes(baseId) && Math.max(level, stone.level) >= TOP,
  );
};
/** What can be chosen first. */
export const firsts = (target: number, stones = owned()) =>
  stones.filter(({ baseId, level }) => level >= TOP && recipes(target).some((recipe) => sides(recipe, baseId).length > 0));
export const canFuse = (recipe: TplDivineFuse, stones = owned()) =>
  hasStuff(recipe) &&
  stones.some(
    (stone) =>
      stone.level >= TOP &&
      sides(recipe, stone.baseId).some((kind) => stones.some(({ baseId, onlyId }) => baseId === kind && onlyId !== stone.onlyId)),
  );
export const recipeOf = (a: number, b: number, target = 0) => recipes(target).find((recipe) => sides(recipe, a).includes(b));
/** The level that the experience of both brings the new stone to; 0 for none. */
export function levelBy(target: number, exp: number) {
  let level = 0;
  for (let next = GetMGLb(target, 1); exp && next; next = GetMGLb(target, next.level + 1)) if (next.upExp <= exp) level = next.level;
  return level;
}
