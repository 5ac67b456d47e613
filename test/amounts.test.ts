// A player of three years: great amounts are short everywhere, and fit where they stand.
import { expect, test } from 'vitest';
import { TblCard, TblExp, TblVIP, TplCoin } from '#gen/tables';
import { type Node, rows, WealthDefine } from '#kit';
import { lineUps } from '#stand/lineups';
import type { Player } from '#stand/player';
import { Html, Label, List, Tab } from '../src/engine/controls.ts';
import { getMaxIns, getMaxLev } from '../src/logic/entity/hero/growth.ts';
import { comer, letIn, windows } from './game.ts';
import { enrich } from './rich.ts';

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
const seen = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(seen)] : []);
const sceneOf = (node: Node | undefined): string =>
  node ? ((Reflect.get(node, 'layout') as { name?: string } | undefined)?.name ?? sceneOf(node.parent)) : '';
const wordsOf = (node: Node) =>
  node instanceof Label ? node.text : node instanceof Html ? node.content.runs.map(({ text }) => text ?? '').join('') : '';

test('amounts from 100000 on are short everywhere', () => {
  enrich();
  const client = comer();
  grow(client.player);
  letIn(client);
  const long = new Map<string, string>();
  function turn(view: Node, known = new Set<Node>()) {
    for (const node of seen(view)) {
      const place = `${sceneOf(node)}.${node.name}`;
      if (/(?<![\d.])\d{6,}/.test(wordsOf(node)) && !FULL.test(place)) long.set(place, wordsOf(node));
    }
    for (const tabs of seen(view)) {
      if (!(tabs instanceof Tab || (tabs instanceof List && /tab/i.test(tabs.name) && tabs.selectHandler)) || known.has(tabs)) continue;
      known.add(tabs);
      for (const n of (tabs instanceof List ? tabs.array : tabs.items).keys()) {
        tabs.selectedIndex = n;
        client.settle();
        turn(view, known);
      }
    }
  }
  for (const [, { view }] of windows(client)) if (view) turn(view);
  expect([...long].map(([place, words]) => `${place}: ${words}`)).toEqual([]);
});
