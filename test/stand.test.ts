// What all shares of the stand-in lean on.
import { beforeAll, expect, test } from 'vitest';
import type { Share } from '#stand/feature';
import { sellPacks } from '#stand/sales';
import '#stand/rows/index';
import { listen } from '../src/frame/hub.ts';
import { type CmdOut, send } from '../src/net/net.ts';
import { join } from './join.ts';

const PACK = 9001;
beforeAll(() => sellPacks({ id: PACK, money: 30, rwd: '400101_5', reset: 1 }));

/** Starts a client that notes down what the server tells it under some ids. */
function hear<S>(share: Share<S>, ...ids: string[]) {
  const client = join(share),
    heard: unknown[] = [];
  for (const id of ids) listen(id, (body: object) => heard.push([id, body]));
  client.enter();
  client.settle();
  heard.length = 0;
  return { ...client, heard };
}
const nothing: Share<object> = () => ({ state: {} });

test('whoever pays becomes a guest and gets his pack, and every share hears with which words he ordered', () => {
  const orders: Share<string[]> = () => ({ state: [], paid: ({ id }, ext, s) => void s.push(`${id} ${ext}`) }),
    { player, state, buy, nextDay, settle, heard } = hear(orders, '28.14', '28.15');
  buy(PACK, '2|1');
  buy(PACK);
  nextDay();
  settle();
  expect([state, player.money, player.count(400101)]).toEqual([[`${PACK} 2|1`, `${PACK} `], 60, 10]);
  expect(heard).toMatchObject([
    ['28.15', { packinfo: { rechargeindex: PACK, boughttimes: 1 } }],
    ['28.15', { packinfo: { rechargeindex: PACK, boughttimes: 2 } }],
    ['28.14', { infos: [{ rechargeindex: PACK, boughttimes: 0 }] }],
  ]);
});

test.each<[asked: keyof CmdOut, told: string, result: object]>([
  ['2.163', '2.6', { szCmdID: '2.163', code: 7 }],
  ['3.62', '2.6', { szCmdID: '3.63', code: 7 }],
  ['3.102', '3.103', { thecode: 7 }],
  ['4.19', '2.6', { szCmdID: '4.18', code: 7 }],
  ['6.19', '2.6', { szCmdID: '6.1', code: 7 }],
  ['28.103', '28.103', { errcode: 7 }],
])('what becomes of %s is told by %s', (asked, told, result) => {
  const { heard, settle } = hear(() => ({ state: {}, on: { [asked]: () => 7 } }), '2.6', told);
  send(asked);
  settle();
  expect(heard.at(-1)).toMatchObject([told, result]);
});

test('a hero wears what lay in the bag, is the stronger for it, and gives it back when he goes', () => {
  const SWORD = 110041,
    BETTER = 110051,
    { player, heard, settle } = hear(nothing, '3.19', '3.16'),
    bag = () => [...player.bag.items().values()].map(({ dwBaseID }) => dwBaseID);
  player.recruit(200105, { lev: 30 });
  player.give({ id: SWORD, cnt: 1 }, { id: BETTER, cnt: 1 });
  const [{ cardonlyid } = { cardonlyid: 0 }] = player.heroes,
    ids = [...player.bag.items().keys()],
    powers = [player.power];
  for (const i64WearId of ids) {
    send('3.6', { i64WearId, cardonlyid });
    settle();
    powers.push(player.power);
  }
  expect(powers).toEqual([...new Set(powers)].sort((a, b) => a - b));
  expect(bag()).toEqual([SWORD]);
  send('3.7', { itemid: ids[1]!, cardonlyid });
  settle();
  expect([player.power, bag()]).toEqual([powers[0], [SWORD, BETTER]]);
  send('3.17', { i64EquipId: ids, cardonlyid });
  settle();
  player.dismiss([cardonlyid]);
  expect(bag().sort()).toEqual([SWORD, BETTER]);
  expect(heard).toMatchObject([
    ['3.19', { nErrorCode: 0, roleIndex: cardonlyid, btPos: 0, i64WearId: ids[0] }],
    ['3.19', { nErrorCode: 0, i64WearId: ids[1] }],
    ['3.16', { thecode: 0, cardonlyid, itemid: ids[1] }],
  ]);
});
