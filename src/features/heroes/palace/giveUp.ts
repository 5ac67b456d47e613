// Gives heroes up for what they leave behind.
import {
  askReturns,
  Cmd,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  FmtHtm2,
  html,
  lostWith,
  noted,
  raisedOf,
  richText,
  sendOnce,
  TipBox,
} from '#kit';
import { returnsOf } from './returns.ts';

/** From this star on, the player is asked once more. */
const DEAR = 5;

/** What the chosen heroes would leave behind, or those that the palace has chosen. */
const preview = (heroes: readonly EntityCard[], all = false) => ({
  title: '献祭返还',
  words: html`${FmtHtm2(richText(all ? '将献祭当前列表中的低星英雄，并返还以下物品：' : '将献祭所选英雄，并返还以下物品：'))}${noted(raisedOf(heroes), lostWith(heroes, ['grade', 'talents']))}`,
  items: returnsOf(heroes),
  ok: '献祭',
});
export const showLeft = (heroes: readonly EntityCard[]) => askReturns(preview(heroes));
export function giveUp(heroes: readonly EntityCard[], all = false) {
  const go = () => {
    const left = heroes.filter(({ OnlyID }) => EntityCardMgr.getMe().getCard(OnlyID)?.DisMiss() === 0); // since he was asked
    if (left.length) sendOnce(Cmd.sacrificeHeroes, { cardonlyid: left.map(({ OnlyID }) => OnlyID) });
    else FlowTextUtils.messageLocal('请先选择要献祭的英雄');
  };
  const dear = heroes.some(({ Star }) => Star >= DEAR);
  askReturns(preview(heroes, all), () =>
    dear ? TipBox.STip(richText('所选英雄中有五星或以上的英雄，确定要献祭吗？'), go, { wait: 1 }) : go(),
  );
}
