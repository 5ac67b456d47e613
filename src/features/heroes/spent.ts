// What was spent on a hero since an earlier star and level. Only a preview: the server decides what comes back.
import { TblCard, TplCardStar } from '#gen/tables';
import { cardItem, EntityCard, getBackItems, type IdCount, row, rows, soulsFor, spentOnLevels, summed } from '#kit';

export interface Stage {
  star: number;
  level: number;
}

/** Copies of the hero come back as they were; other heroes as souls of their camp and star. */
function forStar(card: number): IdCount[] {
  const { cost1 = [], cost2 = [], srcCost = [], task = [] } = row(TplCardStar, card) ?? {};
  if (task.length) return getBackItems(new EntityCard({ cardid: card, task: 2 ** task.length - 1 }), ['tasks']); // they are its price
  const copies = cost1.map(({ id, cnt }) => ({ id: cardItem(id), cnt }));
  return [...copies, ...soulsFor(cost2), ...srcCost];
}

/** The hero's rows from a star on, or from the one he is found with, to below his own. */
export function formsSince(card: number, star: number) {
  const now = row(TblCard, card);
  return now ? rows(TblCard, { sign: now.sign }).filter((form) => form.star >= star && form.star < now.star) : [];
}

/** Each item once. `stars` is what comes back for those that he loses, where a row tells it. */
export function spentSince(
  hero: EntityCard,
  back: Stage,
  stars = formsSince(hero.CardID, back.star).flatMap(({ id }) => forStar(id)),
): IdCount[] {
  const spent = [...stars, ...getBackItems(hero, ['tasks']), ...spentOnLevels(back.level, hero.Lev)];
  return summed(spent.filter(({ id, cnt }) => id && cnt));
}
