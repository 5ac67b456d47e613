/*
 * Plays server messages into a joined client, then checks what the player's record holds and which
 * events were raised, in which order. Before each test a client joins and enters; `push` hands it
 * a message, `step` moves time on, and `GlobalData` is read afterwards. The sampled table rows are
 * shared by all tests, so changing a number there shifts expectations further down.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { CmdIn } from '#gen/net';
import { TblExp, TblItem, TplCoin, TplSelectBox } from '#gen/tables';
import type { UiEvents } from '#refs';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { join } from '#test/join';
import { held, owned } from '#test/record';
import { ItemPos } from '../define/ItemEm.ts';
import { WealthDefine as W } from '../define/WealthDefine.ts';
import { listen } from '../frame/hub.ts';
import { send } from '../net/net.ts';
import { DAY, dayOf, midnight } from '../utils/calendar.ts';
import { GlobalData } from './GlobalData.ts';
import { LoginDefine } from './logon/LoginDefine.ts';
import { atSecond, momentIn } from './serverTime.ts';

const PILL = 2501;
const SWORD = 2502;
const ORDER = 2503;
const CAKE = 2504;
const COINS = 701001;
const HERO = 701101;
const KEYS = 701029;
const BOX = 2505;
sample(
  TblItem,
  { id: PILL, name: '金疮药', type: 2, quality: 1, overlapCount: 99, sellPrice: '1_20' },
  { id: SWORD, name: '木剑', type: 1, overlapCount: 1, sellPrice: '1_300' },
  { id: ORDER, name: '军令', type: 2, reqLev: 90 },
  { id: CAKE, name: '月饼', type: 2, expireTime: DAY },
  { id: COINS, name: '铜钱', type: 9 },
  { id: KEYS, name: '金钥匙', type: 9 },
  { id: BOX, name: '宝箱', type: 15 },
  { id: HERO, name: '关羽', type: 7, cardID: 30105 },
);
sample(TplCoin, { id: 1, item: COINS, wealth: W.WT_JINBI }, { id: 42, item: KEYS });
sample(TplSelectBox, { id: BOX, items: `${PILL}_5|${SWORD}_1` });
// Levels 1 to 3 need 100, 200 and 300. There is no row beyond, which the test of new levels relies
// on.
sample(TblExp, ...[100, 200, 300].map((lvlUpExp, i) => ({ index: i + 1, lvlUpExp })));

let client: ReturnType<typeof join>;
beforeEach(() => {
  client = join(player);
  client.enter();
});
/** Events since the last look, in their order. */
function hear(...names: (keyof UiEvents)[]) {
  const heard: string[] = [];
  for (const name of names) listen(name, () => heard.push(name));
  // Taking the events out empties the list, so the next look starts from nothing.
  return () => heard.splice(0);
}

test('the record is that of the server, whatever happens in whatever order', () => {
  const { player: p, step } = client;
  let seed = 7;
  // A fixed seed makes each run the same, so a failure can be repeated. The products stay below 2
  // ** 53 and are exact. The first throw has 7 * 48271 = 337897, and 337897 % 7 is 0: the run
  // opens with a gift.
  const dice = (sides: number) => (seed = (seed * 48271) % 2147483647) % sides;
  // With fewer than five items in the bag the throw may miss; the id is then 0, so requests for an
  // item that does not exist are tried as well.
  const some = () => [...p.bag.places.get(ItemPos.Bag)!.keys()][dice(5)] ?? 0;
  const acts = [
    () => p.give({ id: [PILL, SWORD, COINS, HERO, KEYS, BOX][dice(6)]!, cnt: 1 + dice(150) }),
    () => p.give({ wealth: [W.WT_EXP1, W.WT_YB, W.WT_RANKRED][dice(3)]!, cnt: dice(90) }),
    () => p.spend({ id: PILL, cnt: dice(120) }, { wealth: W.WT_JINBI, cnt: dice(200) }),
    () => send('2.21', { i64id: some() }),
    () => send('3.39', { dwBaseID: BOX, items: [{ itemid: dice(3), itemcount: dice(4) }] }),
    () => send('3.105', { itemOnlyIds: [some()], deletenum: [1 + dice(3)] }),
    () => client.enter(),
  ];
  for (let n = 0; n < 200; n++) {
    acts[dice(acts.length)]!();
    step();
    // Compared after every act, so that a difference shows at the act that caused it and cannot be
    // evened out by a later one.
    expect(held(p)).toEqual(owned(p));
  }
  expect(p.amount(W.WT_DENGJI)).toBeGreaterThan(2);
});

test('a new level is told in its order, then the rest of the change', () => {
  const heard = hear('UIE_URes', 'UIE_ResNum', 'UIE_MainPLev', 'UIE_MainPExp', 'UIE_PLevChanged', 'gradedClan', 'UIE_CLANTrea');
  const change = (type: number, finalValue: number, changed = 1) => {
    client.push('2.2', { type, finalValue, changed, doFlyNum: true });
    return heard();
  };
  expect(change(W.WT_DENGJI, 2)).toEqual(['UIE_MainPExp', 'UIE_PLevChanged', 'UIE_URes', 'UIE_MainPLev']);
  expect([GlobalData.MyLev(), GlobalData.CoinRes.MaxExp]).toEqual([2, 200]);
  // Level 9999 has no row in `TblExp`: the need of level 2 stays, and no `UIE_MainPExp` is raised.
  expect(change(W.WT_DENGJI, 9999)).toEqual(['UIE_PLevChanged', 'UIE_URes', 'UIE_MainPLev']);
  expect(GlobalData.CoinRes.MaxExp).toBe(200);
  expect(change(W.WT_EXP1, 5).filter((event) => event !== 'UIE_ResNum')).toEqual(['UIE_URes', 'UIE_MainPExp']); // a resource, for those who have its row
  expect(change(W.WT_GONGXIAN, 5)).toEqual(['gradedClan', 'UIE_URes']);
  expect(change(W.WT_DAYTIMES, 5)).toEqual(['UIE_URes', 'UIE_CLANTrea']);
  // 70 is what is left and -30 the change. The line shows the change without its sign, since its
  // first word already says that it was spent.
  expect([change(W.WT_JINBI, 70, -30), client.lines]).toEqual([['UIE_URes', 'UIE_ResNum'], ['消耗 铜钱30']]);
});
test('a new level whose word was lost with the link is told once he is back', () => {
  const { player: p } = client;
  client.push('2.47');
  const told: unknown[] = [];
  listen('UIE_PLevChanged', (level) => told.push(level));
  const before = p.amount(W.WT_DENGJI);
  // The message of the new level is lost here. Afterwards the role's level is ahead of the one
  // that the screens have heard of, and that gap of 2 is what "2.47" makes up for.
  client.cut(() => p.set(W.WT_DENGJI, before + 2));
  // A second break without a rise must tell nothing more.
  client.cut(() => {});
  expect(told).toEqual([{ oldLv: before, curLv: before + 2 }]);
});

test('the role enters the world once, then only what it wears changes', () => {
  // The client of `beforeEach` has its role in the world already; the first "2.15" is only special
  // for a new one.
  client = join(player);
  const heard = hear('UIE_Feature', 'Spe_CreateMainRole', 'UIE_VipLevChange', 'SpeChangeFeature', 'UIE_MainPlayerAttChange');
  const feature = { dwOnlyID: LoginDefine.s_LoginOnlyID, level: 7, btCretType: 1, VIPLevel: 3, resfeature: [1, 2, 3] };
  client.push('2.15', { dwTmpId: 9, feature });
  expect([heard(), GlobalData.MyLev(), GlobalData.VipLev]).toEqual([['UIE_Feature', 'Spe_CreateMainRole', 'UIE_VipLevChange'], 7, 3]);
  // Two of the three models differ, hence two `SpeChangeFeature`.
  client.push('2.15', { dwTmpId: 9, feature: { ...feature, resfeature: [1, 5, 6] } });
  expect(heard()).toEqual(['UIE_Feature', 'SpeChangeFeature', 'SpeChangeFeature']);
  client.push('2.15', { dwTmpId: 4, feature: { ...feature, dwOnlyID: 5, level: 80 } });
  expect([heard(), GlobalData.MyLev()]).toEqual([[], 7]);
  client.push('2.22', { viplevel: 4 });
  expect([heard(), GlobalData.VipLev]).toEqual([['UIE_VipLevChange'], 4]);
});

test('items: what is gone, unknown or expired', () => {
  const heard = hear('UIE_ItemUpdate', 'UIE_DeleteItemFinal', 'UIE_SYSMes');
  const { GetBag: bag, Vault: vault } = GlobalData;
  const update = (btPosition: number, i64ItemID: number, dwCount: number, more = {}) =>
    client.push('3.2', { btPosition, item: { i64ItemID, dwBaseID: CAKE, dwCount, ...more } });
  client.sent();
  update(ItemPos.Vault, 1, 0);
  // A count of 0 still takes up a place in the bag, unlike in the vault one line above.
  update(ItemPos.Bag, 2, 0);
  client.push('3.1', { btPosition: ItemPos.Bag, i64Id: 77 });
  expect([vault.usedGrid, bag.usedGrid, heard()]).toEqual([0, 1, ['UIE_ItemUpdate', 'UIE_ItemUpdate', 'UIE_DeleteItemFinal']]);
  update(ItemPos.Bag, 2, 5, { endtime: GlobalData.SvrSecs + 10 });
  update(ItemPos.Bag, 3, 6);
  expect([bag.GetItemCnt(CAKE), bag.getItemsByType(2).length]).toEqual([11, 2]);
  // No message tells of the end: the stack of 5 stops counting once its 10 seconds are over, and
  // the 6 without an `endtime` remain.
  client.step(10_000);
  expect([bag.GetItemCnt(CAKE), bag.getItemsByType(2).length, bag.GetItemCnt(1)]).toEqual([6, 1, 0]);
});

test('an item that the tables lack does not keep the rest of the bag away', () => {
  // Ids from 2 ** 62 on are too large for plain numbers, where these three would round to the same
  // value and overwrite each other.
  const items = [PILL, 404, SWORD].map((dwBaseID, n) => ({ i64ItemID: 2n ** 62n + BigInt(n), dwBaseID, dwCount: 2 }));
  client.push('3.3', { btPosition: ItemPos.Bag, items });
  expect([...GlobalData.GetBag.items].map(([id, item]) => [id, item.baseInfo?.name])).toEqual([
    [4611686018427387904n, '金疮药'],
    [4611686018427387905n, undefined],
    [4611686018427387906n, '木剑'],
  ]);
});

test('what is worn is found by its slot until it is gone', () => {
  const worn = () => [...GlobalData.role.equipment.indexItems].map(([slot, item]) => [slot, item.dwBaseId]);
  client.push('3.2', { btPosition: ItemPos.Worn, item: { i64ItemID: 8, dwBaseID: SWORD, btIndex: 3 } });
  expect(worn()).toEqual([[3, SWORD]]);
  client.push('3.1', { btPosition: ItemPos.Worn, i64Id: 8 });
  expect(worn()).toEqual([]);
});

test('the clock of the server runs on, and its days with it', () => {
  const tell = (dwSvrTime: number) => client.push('2.12', { dwSvrTime });
  client.push('2.13', { svropendate: 1_700_000_000 });
  tell(1_700_000_000);
  expect(GlobalData.SvrOpenDay).toBe(0);
  client.step(900);
  // The server tells whole seconds. Hearing the same one again 900 ms later must not set the clock
  // back, or the next check would find 1_700_086_399.1.
  tell(1_700_000_000);
  client.step(86_400_000 - 900);
  expect([GlobalData.SvrSecs, GlobalData.SvrOpenDay]).toEqual([1_700_086_400, 1]);
  // Days are rounded up: exactly 86400 seconds after the opening it is day 1, a millisecond later
  // day 2.
  client.step(1);
  expect(GlobalData.SvrOpenDay).toBe(2);
  tell(midnight(1_700_000_000, 1) - 1); // what tells of the new day may be faster
  // By its own clock the client is still on the day that "2.12" noted, so this notice moves it on
  // to the next.
  client.push('28.29');
  expect(dayOf(GlobalData.SvrSecs)).toBe(dayOf(1_700_000_000) + 1);
  const asleep = GlobalData.SvrSecs + 90; // the device, and its clock with it
  for (const servertime of [asleep, asleep - 1]) client.push('28.20', { servertime });
  expect(GlobalData.SvrSecs).toBe(asleep);
});

test('after a night in the background it is as late as it is, and what was due meanwhile is done', () => {
  const NIGHT = 8 * 3600;
  const began = midnight(1_700_000_000, 1);
  const done = vi.fn();
  let ends = 0;
  listen('31.3', ({ deltanext }: CmdIn['31.3']) => (ends = momentIn(deltanext)));
  // A minute before midnight, so that the day changes while the client is away.
  client.push('2.12', { dwSvrTime: began - 60 });
  atSecond(began + 3600, client, done);
  client.away(NIGHT * 1000, () => {
    client.push('2.12', { dwSvrTime: began });
    client.push('31.3', { deltanext: 60 });
  });
  client.step(500);
  // The 60 seconds count from midnight, when the message was sent, not from the return eight hours
  // later. What was due at one o'clock has been done once.
  expect([Math.floor(GlobalData.SvrSecs - began), ends - began, done.mock.calls.length]).toEqual([NIGHT, 60, 1]);
  // He returns about 30 seconds before the second midnight. His clock has reached the new day by
  // itself, so the notice must not push it one day further.
  client.away((2 * DAY - NIGHT - 30) * 1000, () => client.push('28.29')); // of a new day he may hear as it ends
  client.step(500);
  expect(dayOf(GlobalData.SvrSecs)).toBe(dayOf(began) + 1);
});
