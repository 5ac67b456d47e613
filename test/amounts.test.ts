// A player of three years: great amounts are short everywhere, and fit where they stand.
import { expect, test } from 'vitest';
import { TblCard, TblExp, TblVIP, TplCoin } from '#gen/tables';
import { type Node, rows, WealthDefine } from '#kit';
import { lineUps } from '#stand/lineups';
import type { Player } from '#stand/player';
import { Html, Label } from '../src/engine/controls.ts';
import { getMaxIns, getMaxLev } from '../src/logic/entity/hero/growth.ts';
import { comer, letIn } from './game.ts';
import { enrich } from './rich.ts';
import { sceneOf, seen, views } from './views.ts';

/** All that the messages can tell of most amounts. */
const MOST = 2_000_000_000;
/** What is told in full: what is no amount, and what a single hero or thing has. */
const FULL =
  /^(gerenxinxi\.labID|guaguale\.(rwdNumber|labNum)|yingxiongshendianzi1\.value|kuafujingji\.labMyScore|xsdscene\.labjindu|Takeawayfood\.labEnergy|jijin\.name|hefuzi1\.labJifen)$/;

function grow(player: Player) {
  player.set(WealthDefine.WT_DENGJI, rows(TblExp).at(-1)!.level);
  player.welcome(rows(TblVIP).at(-1)!.level);
  player.pay(300_000);
  const coins = rows(TplCoin).filter(({ id }) => id !== WealthDefine.WT_JINBI);
  for (const { id: res } of coins) player.give({ res, cnt: MOST - player.owned({ res, cnt: 0 }) });
  const best = new Map(rows(TblCard).map((card) => [card.sign, card]));
  for (const { id, star } of best.values()) player.recruit(id, { insqua: getMaxIns(star), lev: getMaxLev(getMaxIns(star), star) });
  player.me.of(lineUps).arrange();
}
const wordsOf = (node: Node) =>
  node instanceof Label ? node.text : node instanceof Html ? node.content.runs.map(({ text }) => text ?? '').join('') : '';

test('amounts from 100000 on are short everywhere', () => {
  enrich();
  const client = comer();
  grow(client.player);
  letIn(client);
  const long = new Map<string, string>();
  for (const view of views(client))
    for (const node of seen(view)) {
      const place = `${sceneOf(node)}.${node.name}`;
      if (/(?<![\d.])\d{6,}/.test(wordsOf(node)) && !FULL.test(place)) long.set(place, wordsOf(node));
    }
  expect([...long].map(([place, words]) => `${place}: ${words}`)).toEqual([]);
});
