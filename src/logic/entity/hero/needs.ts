// Prices in heroes, as the tables tell them: who serves for what, and whether all of it is covered.
import { TblCard, TplCardStarItem } from '#gen/tables';
import { CardCampType as Camps } from '../../../define/CardCampType.ts';
import { type IdCount, row } from '../../../tables/rows.ts';
import { sorted } from '../../../utils/by.ts';

/** So many heroes of a camp and star. */
export interface Need {
  camp: number;
  star: number;
  count: number;
  /** Only copies of this one will do. */
  card?: number;
}
/** How some rows call all camps. */
const ANY = -1;
/** From copies of heroes, and groups of camp, star and count. */
export function priceOf(copies: readonly IdCount[], others: readonly (readonly number[])[]): Need[] {
  const named = copies.map(({ id: card, cnt: count }) => {
    const { camp = 0, star = 0 } = row(TblCard, { id: card }) ?? {};
    return { card, camp, star, count };
  });
  const any = others.map(([camp = 0, star = 0, count = 0]) => ({ camp: camp === ANY ? Camps.CardCampType_ALL : camp, star, count }));
  return [...named, ...any].filter(({ count }) => count > 0);
}
/** By camp, the camps whose items stand for its heroes; the four usual ones have an item together. */
const ITEMS: { readonly [camp: number]: readonly number[] } = {
  100: Camps.ITEM_CAMP,
  101: Camps.ITEM_CAMP,
  102: [101, 1, 0, 2, 3],
  103: [101, 5, 4, 103],
};
export const itemsFor = (camp: number) => ITEMS[camp] ?? (Camps.isNor(camp) ? [101, 102, camp] : [101, camp]);
/** The items that stand for such heroes, where they come back. */
export const soulsFor = (others: readonly (readonly number[])[]): IdCount[] =>
  priceOf([], others).map(({ camp, star, count: cnt }) => ({ id: row(TplCardStarItem, { camp, star })?.id ?? 0, cnt }));
const GROUPS: { readonly [camp: number]: readonly number[] } = {
  100: Camps.CardCampType_CAMPARRAY,
  101: Camps.CardCampType_CAMPARRAY,
  102: Camps.CardCampType_NORMAL_ARRAY,
  103: Camps.CardCampType_YINYANGARRAY,
};
/** Of which camps heroes are meant. */
export const campsIn = (camp: number) => GROUPS[camp] ?? [camp];

/** Whether a hero of this row, or an item that stands for heroes, will do. */
export function serves({ card, camp, star }: Need, given: { readonly id: number }) {
  if (card) return given.id === card;
  const item = row(TplCardStarItem, { id: given.id });
  const hero = item ? undefined : row(TblCard, { id: given.id });
  if (item) return item.star === star && itemsFor(camp).includes(item.camp);
  return hero?.star === star && campsIn(camp).includes(hero.camp);
}
/** Whether each need gets as many as it wants, nobody counted twice. */
export function covered(needs: readonly Need[], given: readonly { readonly id: number }[]): boolean {
  const free = new Set(given);
  const choices = needs.map((need) => given.filter((one) => serves(need, one)));
  const uses = (one: { readonly id: number }) => choices.filter((list) => list.includes(one)).length;
  const pickiest = sorted([...needs.keys()], (n) => choices[n]?.length ?? 0);
  return pickiest.every((n) => {
    const taken = sorted(choices[n]?.filter((one) => free.has(one)) ?? [], uses).slice(0, needs[n]?.count);
    for (const one of taken) free.delete(one);
    return taken.length === needs[n]?.count;
  });
}
