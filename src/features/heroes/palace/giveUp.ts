// Gives heroes up for what they leave behind.
import { askReturns, type EntityCard, FmtHtm, LT, sendOnce, TipBox } from '#kit';
import { returnsOf } from './returns.ts';

/** From this star on, the player is asked once more. */
const DEAR = 5;

/** What the chosen heroes would leave behind, or those that the palace has chosen. */
const preview = (heroes: readonly EntityCard[], all = false) => ({
  title: '献祭返还',
  words: FmtHtm(LT(all ? 100068 : 100197)),
  items: returnsOf(heroes),
  ok: '献祭',
});
export const showLeft = (heroes: readonly EntityCard[]) => askReturns(preview(heroes));
export function giveUp(heroes: readonly EntityCard[], all = false) {
  const go = () => sendOnce('3.79', { cardonlyid: heroes.map(({ OnlyID }) => OnlyID) }, '2.6');
  const dear = heroes.some(({ Star }) => Star >= DEAR);
  askReturns(preview(heroes, all), () => (dear ? TipBox.STip(LT(101562), go, { wait: 1 }) : go()));
}
