// The items that stand for heroes.
import { TblCard, TblItem } from '#gen/tables';
import { row } from '../../tables/rows.ts';
import type { IconInfo } from './icon.ts';

/** By the hero's row. Only the one with which he is found need name an item. */
export function cardItem(card: number) {
  const { actID, sign = 0 } = row(TblCard, { id: card }) ?? {};
  return Number(actID) || Number(row(TblCard, { sign })?.actID) || 0;
}
/** A hero among things, with the star and quality that he has. */
export const heroIcon = (cardID: number, lev = 1): IconInfo => ({
  baseInfo: { ...row(TblItem, { id: cardItem(cardID) }), cardID, quality: row(TblCard, { id: cardID })?.quality },
  cardInfo: { lev },
});
