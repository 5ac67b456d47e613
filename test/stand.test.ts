// What all shares of the stand-in lean on.
import { beforeAll, expect, test } from 'vitest';
import type { Share } from '#stand/feature';
import { guilds } from '#stand/guilds';
import { lineUps } from '#stand/lineups';
import { people } from '#stand/people';
import { boards, rankings } from '#stand/rankings';
import { replays } from '#stand/replays';
import { sellPacks } from '#stand/sales';
import '#stand/rows/index';
import { listen } from '../src/frame/hub.ts';
import { type CmdOut, send } from '../src/net/net.ts';
import { join } from './join.ts';

const PACK = 9001;
// The pack must be on sale before a client orders it; one costs 30 and gives five of 400101.
beforeAll(() => sellPacks({ id: PACK, money: 30, rwd: '400101_5', reset: 1 }));

/** Starts a client that notes down what the server tells it under some ids. */
function hear<S>(share: Share<S>, ...ids: string[]) {
  const client = join(share);
  const heard: unknown[] = [];
  for (const id of ids) listen(id, (body: object) => heard.push([id, body]));
  client.enter();
  client.settle();
  // What entering told is dropped, so tests see only what they cause. The array is emptied and not
  // replaced, since the listeners push into this very one.
  heard.length = 0;
  return { ...client, heard };
}
const nothing: Share<object> = () => ({ state: {} });

test('whoever pays becomes a guest and gets his pack, and every share hears with which words he ordered', () => {
  const orders: Share<string[]> = () => ({ state: [], paid: ({ id }, ext, s) => void s.push(`${id} ${ext}`) });
  const { player, state, buy, nextDay, settle, heard } = hear(orders, '28.14', '28.15');
  buy(PACK, '2|1');
  buy(PACK);
  nextDay();
  settle();
  // Two orders at 30 make 60, and twice five things make 10; an order without words is heard with
  // an empty string. toMatchObject compares the length of arrays too, so exactly three messages
  // may come: one for each order, then the count back at 0 on the next day.
  expect([state, player.money, player.count(400101)]).toEqual([[`${PACK} 2|1`, `${PACK} `], 60, 10]);
  expect(heard).toMatchObject([
    ['28.15', { packinfo: { rechargeindex: PACK, boughttimes: 1 } }],
    ['28.15', { packinfo: { rechargeindex: PACK, boughttimes: 2 } }],
    ['28.14', { infos: [{ rechargeindex: PACK, boughttimes: 0 }] }],
  ]);
});

// A handler's plain 7 reaches the client in the form that its command has: the field is code,
// thecode or errcode, and the szCmdID within 2.6 may differ from what was asked, as 3.63 does for
// 3.62.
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
  // Where told is itself 2.6, that id is listened for twice; with the last entry alone compared,
  // this makes no difference.
  expect(heard.at(-1)).toMatchObject([told, result]);
});

test('a hero wears what lay in the bag, is the stronger for it, and gives it back when he goes', () => {
  const SWORD = 110041;
  const BETTER = 110051;
  const { player, heard, settle } = hear(nothing, '3.19', '3.16');
  const bag = () => [...player.bag.items().values()].map(({ dwBaseID }) => dwBaseID);
  player.recruit(200105, { lev: 30 });
  player.give({ id: SWORD, cnt: 1 }, { id: BETTER, cnt: 1 });
  const [{ cardonlyid } = { cardonlyid: 0 }] = player.heroes;
  // The keys are noted while both things still lie in the bag, as the later commands name them
  // when they no longer do.
  const ids = [...player.bag.items().keys()];
  const power = () => player.me.of(lineUps).power();
  const powers = [power()];
  for (const i64WearId of ids) {
    send('3.6', { i64WearId, cardonlyid });
    settle();
    powers.push(power());
  }
  // The three values are bare, with SWORD and with BETTER. A sorted list without duplicates equals
  // the original only if each value is greater than the one before.
  expect(powers).toEqual([...new Set(powers)].sort((a, b) => a - b));
  // Both go to the same place on the hero, so putting on BETTER has sent SWORD back to the bag.
  expect(bag()).toEqual([SWORD]);
  send('3.7', { itemid: ids[1]!, cardonlyid });
  settle();
  expect([power(), bag()]).toEqual([powers[0], [SWORD, BETTER]]);
  send('3.17', { i64EquipId: ids, cardonlyid });
  settle();
  player.dismiss([cardonlyid]);
  // Both things are back once the hero is gone; sort keeps the order of their return out of the
  // comparison.
  expect(bag().sort()).toEqual([SWORD, BETTER]);
  player.recruit(200105);
  expect(player.heroes.at(-1)?.cardonlyid).not.toBe(cardonlyid); // whatever is still known of him is not the new one's
  expect(heard).toMatchObject([
    ['3.19', { nErrorCode: 0, roleIndex: cardonlyid, btPos: 0, i64WearId: ids[0] }],
    ['3.19', { nErrorCode: 0, i64WearId: ids[1] }],
    ['3.16', { thecode: 0, cardonlyid, itemid: ids[1] }],
  ]);
});

test('days turn at midnight where the server stands, weeks with their Monday', () => {
  const turns: Share<string[]> = () => ({ state: [], day: (s) => void s.push('day'), week: (s) => void s.push('week') });
  const { state, nextDay, step, settle } = hear(turns); // a Wednesday, 6:13 in the morning
  // 17 hours after 6:13 it is 23:13, still the same day; the hour after that leads to 0:13 on
  // Thursday.
  step(17 * 3_600_000);
  send('2.163');
  settle();
  expect(state).toEqual([]);
  step(3_600_000);
  send('2.163');
  settle();
  expect(state).toEqual(['day']);
  // From Thursday five days lead to Tuesday. The fourth turn is Monday's, and there week follows
  // day.
  nextDay(5);
  expect(state).toEqual(['day', 'day', 'day', 'day', 'day', 'week', 'day']);
});

test('anybody can be looked at, whatever he is called', () => {
  const { heard, settle, state } = hear(people, '2.17', '2.6');
  // Nobody has the number 5. It is asked for last, so its refusal is the last message, and as that
  // has no displayInfo it gives the undefined expected below.
  for (const { onlyId } of [...state.others, { onlyId: 5 }]) send('2.16', { onlyId });
  settle();
  const shown = heard.map(
    (told) => (told as [string, { displayInfo?: { simpleinfo: { onlyId: unknown; myname: string } } }])[1].displayInfo?.simpleinfo,
  );
  expect(shown.map((one) => one?.onlyId)).toEqual([...state.others.map(({ onlyId }) => onlyId), undefined]);
  expect(shown.map((one) => one?.myname)).toEqual(expect.arrayContaining(['s1.<龙>&"虎"', 's1.']));
  expect(heard.at(-1)).toMatchObject(['2.6', { szCmdID: '2.16', code: 1 }]);
});

test('a board ranks everybody by what it measures, the player among them', () => {
  const BOARD = 9999;
  const { heard, settle, player } = hear(rankings, '16.2');
  boards.set(BOARD, (p, me) => (p.isMe ? me.of(people).near(1)[0]!.some(1, 900) : p.some(1, 900)));
  player.recruit(200105, { lev: 100 });
  send('16.1', { _type: BOARD });
  settle();
  const [[, { info }]] = heard as [[string, { info: { szName: string; dwValue: number; rank: number }[] }]];
  // map makes a new array for sort to work on, so the order in which the board came is left as it
  // was.
  expect(info.map(({ dwValue }) => dwValue)).toEqual(info.map(({ dwValue }) => dwValue).sort((a, b) => b - a));
  // Were the player not listed, the rank would be undefined and the check would fail too.
  expect(info.find(({ szName }) => szName === 's1.主公')?.rank).toBeGreaterThan(10);
});

test('a fight that was kept is found by its number, liked once, and stays among the favourites', () => {
  const KIND = 18;
  const { heard, settle, state, player, enter } = hear(replays, '2.71', '2.72', '2.73', '2.74');
  const ask = (opttype: number, recordindex: number | bigint) => {
    // Every call empties and returns the same array, so an answer must be compared or picked out
    // before the next call.
    heard.length = 0;
    send('2.70', { opttype, recordindex, fightresulttype: KIND });
    settle();
    return heard;
  };
  const [{ fightindex: others = 0 } = {}] = state.list(KIND);
  const record = state.find(others)!.record;
  // A fight that is already there lends its record, which is kept once more under the number in
  // mine.
  const mine = state.keep(KIND, record);
  expect(ask(0, 0)).toMatchObject([['2.71', { infos: [{ fightindex: mine }, ...Array(6).fill({ resulttype: KIND })] }]]);
  expect(ask(1, mine)).toMatchObject([['2.72', { errcode: 0, recordindex: mine, fightrecord: { win: record.win } }]]);
  expect(ask(1, 3)).toMatchObject([['2.72', { errcode: 1 }]]);
  // Each [0] takes the answer out before the next call empties the array. The second like is
  // refused with 2, and amount(29), read after both, is 1, so it brought nothing more.
  expect([ask(2, mine)[0], ask(2, mine)[0], player.amount(29)]).toMatchObject([['2.73', { errcode: 0 }], ['2.73', { errcode: 2 }], 1]);
  ask(4, mine);
  // The answer to the last ask is cleared away, since only what entering tells is to be compared.
  heard.length = 0;
  enter();
  expect(heard).toMatchObject([['2.74', { infos: [{ fightindex: mine, thumbupcount: 1 }] }]]);
});

test('whoever joins a guild is told of it, and again after he has left', () => {
  const { heard, settle, state, sync } = hear(guilds, '6.29', '6.27');
  const guild = state.found('义勇军');
  sync();
  send('6.26');
  settle();
  state.leave();
  sync();
  // The founder was master until he left. He comes back as a plain member, so the second 6.29
  // names no master.
  state.join(guild);
  sync();
  expect(heard).toMatchObject([
    ['6.29', { Clandb: { szName: 's1.义勇军' }, nNowMember: 1, masterName: 's1.主公' }],
    ['6.27', { msg: [{ cretName: 's1.主公', power: 2 }] }],
    ['6.29', { Clandb: { szName: 's1.义勇军' }, masterName: '' }],
  ]);
});

test('a command has only those shares told anew that it can have changed, however they know of each other', () => {
  // Notes whatever is worked out, heard or not. Nobody listens for 9.45, so only this list can
  // show that the share called other was left alone.
  const asked: string[] = [];
  const tells = (id: string, body: object) => {
    asked.push(id);
    return body;
  };
  const counted: Share<{ n: number }> = () => ({ state: { n: 0 }, sync: { '2.46': (s) => tells('own', { thepoint: s.n }) } });
  // This share reaches counted only while it tells, whereas holds takes it once at the start and
  // changes it on 28.103. Either way the change of n must have both told anew.
  const looks: Share<object> = (me) => ({ state: {}, sync: { '13.47': () => tells('looks', { starlev: [me.of(counted).n] }) } });
  const holds: Share<object> = (me) => {
    const it = me.of(counted);
    return { state: {}, sync: { '28.102': () => tells('holds', { curround: it.n }) }, on: { '28.103': () => void it.n++ } };
  };
  const other: Share<object> = () => ({ state: {}, sync: { '9.45': () => tells('other', {}) }, on: { '2.135': () => {} } });
  const { heard, step } = hear((me) => ({ state: [looks, holds, other].map((share) => me.of(share)) }), '2.46', '13.47', '28.102');
  const does = (cmd: keyof CmdOut) => {
    asked.length = 0;
    send(cmd, {});
    step();
    return [...asked];
  };
  // sort leaves open who is asked first, but the messages below have to arrive in just the order
  // given.
  expect(does('28.103').sort()).toEqual(['holds', 'looks', 'own']);
  expect(heard).toMatchObject([
    ['13.47', { starlev: [1] }],
    ['2.46', { thepoint: 1 }],
    ['28.102', { curround: 1 }],
  ]);
});
