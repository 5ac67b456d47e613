/*
 * Lets a player open a chest, send two heroes through requests of their own and finish three
 * orders, all by requests sent once. It then lets 25 seconds pass and checks that the deeds were
 * done, that no refusal came and that no line about the network was shown.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { EntityCardMgr, GlobalData, sendOnce, set } from '#kit';
import { heroId } from '#stand/rows/heroes';
import { bounties } from '../src/features/quests/bounties/bounties.stand.ts';
import { net } from '../src/net/net.ts';
import { comer, letIn } from './game.ts';

const CHEST = 206058;

test('what the server tells by nothing but news does not warn the player', () => {
  const client = comer();
  const { player } = client;
  const board = player.me.of(bounties);
  for (const lev of [30, 1]) player.recruit(heroId(1008, 4), { lev });
  player.give({ id: CHEST, cnt: 1 });
  for (const order of board.orders.slice(0, 3)) set(order, { nState: 1, nSec: 1 });
  letIn(client);
  // The spy still calls the real method, so the client goes on hearing everything.
  const heard = vi.spyOn(net, 'receive');
  onTestFinished(() => void vi.restoreAllMocks());
  // The two recruited last: the first had level 30, the second level 1.
  const [reborn = 0, resolved = 0] = player.heroes.slice(-2).map(({ cardonlyid }) => cardonlyid);
  const chests = player.count(CHEST);
  client.lines.length = 0;
  sendOnce('2.21', { i64id: GlobalData.GetBag.getItemByBaseId(CHEST)?.i64Id ?? 0 });
  sendOnce('3.129', { cardonlyid: reborn });
  sendOnce('3.187', { cardonlyid: resolved });
  for (const nID of [0, 1, 2]) sendOnce('9.17', { nID });
  for (let seconds = 0; seconds < 25; seconds++) {
    client.settle();
    client.step(1000);
  }
  const heroes = EntityCardMgr.getMe();
  const done = [GlobalData.GetBag.GetItemCnt(CHEST) - chests, heroes.getCard(reborn)?.Lev, heroes.getCard(resolved)];
  // One chest less, level 30 back at 1, the other hero gone, and no order left at nSec 1.
  expect([done, board.orders.some(({ nSec }) => nSec === 1)]).toEqual([[-1, 1, undefined], false]);
  expect(heard.mock.calls.filter(([cmd]) => cmd === '2.6')).toEqual([]);
  expect(client.lines.filter((line) => line.includes('网络'))).toEqual([]);
});
