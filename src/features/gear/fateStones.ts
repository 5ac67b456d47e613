// Fate stones: what they are, which places around a hero take them, and what they give him.
import type { CardFateItem, Id } from '#gen/net';
import { TblFate, TblItem, TplFateGrid } from '#gen/tables';
import { AttrKind, type AttrPair, type EntityCard, EntityCardMgr, EntityItem, once, row, rows, sorted } from '#kit';

/** Somebody's stone, or a kind of them at some level. */
export type Fate = Pick<CardFateItem, 'baseId' | 'level'> & Partial<CardFateItem>;

/** Places for all stones. */
export const COMMON = [0, 1, 2, 3, 6];
/** Places for those of immortals. */
export const FAIRY = [4, 5];
export const TOP = 10;
/** The kinds of rows that tell of them. */
const ROWS = [0, 4];
/** The kind of attribute that is score alone. */
const POINTS = 999;

/** What it is at a level; without one, what all its levels share. */
export const GetMGLb = (id: number, level?: number) => {
  const levels = row(TblFate, id);
  return level === undefined ? levels?.find(Boolean) : levels?.[level];
};
export const rowOf = ({ baseId, level }: Fate) => GetMGLb(baseId, level);
export const itemOf = ({ baseId, onlyId = 0 }: Fate) => new EntityItem(baseId, 1, onlyId);
export const qualityOf = ({ baseId }: Fate) => row(TblItem, baseId)?.quality ?? 0;
/** The best first. */
export const ranked = <S extends Fate>(stones: readonly S[]) =>
  sorted(
    stones,
    (stone) => -qualityOf(stone),
    ({ level }) => -level,
    ({ baseId }) => -baseId,
  );

/** The stars that each place takes; what no row tells of is open. */
export const openGrid = once((): readonly number[] => {
  const stars = [0, 0, 0, 0, 0, 0, 0];
  for (const { gid, type, star } of rows(TplFateGrid)) if (ROWS.includes(type)) stars[gid] = star;
  return stars;
});
export const placesFor = (stone: Fate) => (GetMGLb(stone.baseId)?.isFairy ? FAIRY : COMMON);
/** Whether a hero wears another stone of its type, but for the one in `place`. */
export function clashes({ baseId }: Fate, { Fates }: EntityCard, place = -1) {
  const { isFairy, type } = GetMGLb(baseId) ?? {};
  return Fates.some((worn) => {
    const counts = worn.cellIndex !== place && (!isFairy || FAIRY.includes(worn.cellIndex));
    return counts && GetMGLb(worn.baseId)?.type === type;
  });
}
/** The first free place where a hero could wear a stone now. */
export function placeFor(stone: Fate, hero: EntityCard | undefined) {
  const tpl = GetMGLb(stone.baseId);
  const stars = openGrid();
  if (!hero || !tpl || tpl.isExpProp || clashes(stone, hero)) return undefined;
  return placesFor(stone).find((place) => hero.Star >= stars[place]! && !hero.Fates.some(({ cellIndex }) => cellIndex === place));
}
export const wearerOf = (stone: Id) => EntityCardMgr.getMe().Cards.find(({ Fates }) => Fates.some(({ onlyId }) => onlyId === stone));

/** By what it gives its hero, or by what its tip tells of it. */
export const scoreOf = (stone: Fate, by: 'attr' | 'attr3' = 'attr') => {
  const tpl = rowOf(stone);
  return tpl ? AttrKind.GetFightScoreByAttrArray(tpl[by]) + tpl.exCP : 0;
};
/** What a hero gains by those that he wears. One of immortals counts in its own places alone. */
export function given(stones: readonly Pick<CardFateItem, 'baseId' | 'level' | 'cellIndex'>[]): AttrPair[] {
  const counted = stones.flatMap((stone) => {
    const tpl = rowOf(stone);
    return tpl && (!tpl.isFairy || FAIRY.includes(stone.cellIndex)) ? tpl : [];
  });
  const points = counted.reduce((sum, { exCP }) => sum + exCP, 0);
  const attrs = counted.reduce<AttrPair[]>((sum, { attr }) => AttrKind.AddAttrsByArray(sum, attr), []);
  return points ? [...attrs, { type: POINTS, value: points }] : attrs;
}
