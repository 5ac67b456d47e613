// What was spent on a hero since an earlier star and level. Only a preview: the server decides what comes back.
import { TblCard, TblItem, TplCardStar, TplCardStarItem } from '#gen/tables';
import { EntityCard, getBackItems, type IdCount, ItemEm, row, rows, spentOnLevels, summed } from '#kit';

export interface Stage {
  star: number;
  level: number;
}

/** Copies of the hero come back as they were; other heroes as souls of their camp and star. */
function forStar(card: number): IdCount[] {
  const { cost1 = [], cost2 = [], srcCost = [], task = [] } = row(TplCardStar, card) ?? {};
  if (task.length) return getBackItems(new EntityCard({ cardid: card, task: 2 ** task.length - 1 }), ['tasks']); // they are its price
  const copies = cost1.map(({ id: cardID, cnt }) => ({ id: row(TblItem, { type: ItemEm.ItemEm_Kapai, cardID })?.id ?? 0, cnt }));
  const souls = cost2.map(([camp = 0, star = 0, cnt = 0]) => ({ id: row(TplCardStarItem, { camp, star })?.id ?? 0, cnt }));
  return [...copies, ...souls, ...srcCost];
}

/** The hero's rows from a star on, or from the one he is found with, to below his own. */
export function formsSince(card: number, star: number) {
  const now = row(TblCard, card);
  return now ? rows(TblCard, { sign: now.sign }).filter((form) => form.star >= star && form.star < now.star) : [];
}

/** Each item once. */
export function spentSince(hero: EntityCard, back: Stage): IdCount[] {
  const stars = formsSince(hero.CardID, back.star).flatMap(({ id }) => forStar(id));
  const spent = [...stars, ...getBackItems(hero, ['tasks']), ...spentOnLevels(back.level, hero.Lev)];
  return summed(spent.filter(({ id, cnt }) => id && cnt));
}
