// Talent skills: where a hero has room for them, what they cost, and what can be done.
import type { CardJueXue } from '#gen/net';
import { TblCard, TplCardSkill, TplFateGrid } from '#gen/tables';
import { affords, type Cost, type EntityCard, type IdCount, row, rows } from '#kit';

/** Kinds of places that open with a hero's stars. */
const Places = { Talents: 2, Insights: 5 };
export const costs = (items: readonly IdCount[]): Cost[] => items.map(({ id: itemID, cnt: cost }) => ({ itemID, cost }));

export interface Place<T> {
  pos: number;
  info: T | undefined;
  /** The star that opens it. */
  star: number;
  lock: boolean;
}
const places = <T>(type: number, { Star }: EntityCard, infoAt: (pos: number) => T | undefined): Place<T>[] =>
  rows(TplFateGrid, { type }).map(({ star }, pos) => ({ pos, star, lock: Star < star, info: infoAt(pos) }));
export const insightPlaces = (hero: EntityCard) =>
  places(Places.Insights, hero, (pos) => hero.XinDe.find(({ npos, skillid }) => npos === pos && skillid));
/** Heroes who never rise far have fewer places. */
export function talentPlaces(hero: EntityCard) {
  const last = rows(TblCard, { sign: hero.Sign }).at(-1)?.star ?? 0;
  const count = last >= 15 ? 4 : last >= 10 ? 3 : 2;
  return places(Places.Talents, hero, (pos) => hero.JueXue.find((one) => one.pos === pos && one.skillid)).slice(0, count);
}
export const levelOf = ({ skillid: id, lev }: Pick<CardJueXue, 'skillid' | 'lev'>) => row(TplCardSkill, { id, lev });
export const nextOf = ({ skillid, lev }: CardJueXue) => levelOf({ skillid, lev: lev + 1 });
/** All skills, as they are learned. */
export const learnable = () => {
  const first = new Map<number, TplCardSkill>();
  for (const skill of rows(TplCardSkill)) if (!first.has(skill.id)) first.set(skill.id, skill);
  return [...first.values()];
};
export const suits = (hero: EntityCard, skill: number) => hero.Tpl?.skill.includes(String(skill)) ?? false;

/** Whether a skill can rise, or one that suits the hero can be learned there. */
export function canFill(hero: EntityCard, { info, lock }: Place<CardJueXue>) {
  if (lock) return false;
  if (info) return affords(...costs(nextOf(info)?.itemCost ?? [{ id: 0, cnt: 1 }]));
  const known = new Set(hero.JueXue.map(({ skillid }) => skillid));
  return learnable().some(({ id, itemCost }) => !known.has(id) && suits(hero, id) && affords(...costs(itemCost)));
}
