/*
 * Checks how item texts, server rewards and equipment rows become what screens show, and when an
 * item may be used or bought. `sample` puts the rows that a case needs into the tables, and `join`
 * gives a client whose pushes reach the hub's listeners. The last case sets the device's time
 * itself, so that taps fall on exact milliseconds.
 */
import { expect, test } from 'vitest';
import type { CmdIn } from '#gen/net';
import { TblEquip, TblEquipQiangHua, TblItem, TplGetItem, TplReCharge } from '#gen/tables';
import { sample } from '#stand/pack';
import { join } from '#test/join';
import { device } from '../engine/device.ts';
import { set } from '../engine/set.ts';
import { GameArguments } from '../frame/GameArguments.ts';
import { listen } from '../frame/hub.ts';
import { EntityItem } from '../logic/entity/EntityItem.ts';
import { GlobalData } from '../logic/GlobalData.ts';
import { EconomySrv } from '../logic/plat/EconomySrv.ts';
import { PlatformInterface } from '../logic/plat/PlatformInterface.ts';
import { ItemTool } from './ItemTool.ts';

test('texts list items with whatever more they say', () => {
  // A third field, as in "7:1:250", keeps the whole piece as `tplArgs`; a piece without a count
  // means 1, and id 0 gives no item.
  expect([ItemTool.Parse2Itm('1001:5|7:1:250', '|', ':'), ItemTool.Parse2Itm('7|9', '|', ''), ItemTool.Parse2Itm('0_0')]).toEqual([
    [
      { id: 1001, cnt: 5 },
      { id: 7, cnt: 1, tplArgs: [7, 1, 250] },
    ],
    [
      { id: 7, cnt: 1 },
      { id: 9, cnt: 1 },
    ],
    [],
  ]);
});
test('rewards of one item are told together, and the message stays as it is', () => {
  const client = join(() => ({ state: {} }));
  const seen: [number, number][][] = [];
  listen('28.43', ({ infos }: CmdIn['28.43']) => {
    // Merging goes first: if it added to the message's own entries, the plain list after it would
    // begin with 7 and 5 instead of 7 and 2.
    for (const all of [true, false]) seen.push(ItemTool.srv2Client(infos, all).map((i) => [i.id, i.cnt]));
  });
  const infos = [
    [7, 2],
    [9, 1],
    [7, 3],
  ].map(([itemid = 0, itemcount = 0]) => ({ itemid, itemcount }));
  client.push('28.43', { infos });
  client.settle();
  expect(seen).toEqual([
    [
      [7, 5],
      [9, 1],
    ],
    [
      [7, 2],
      [9, 1],
      [7, 3],
    ],
  ]);
});
test('an item may be used from its level on until it expires', () => {
  join(() => ({ state: {} })).enter();
  sample(TplGetItem, { id: 9001, desc: '商店' });
  sample(
    TblItem,
    { id: 99001, reqLev: GlobalData.MyLev(), expireTime: 1, getWay: '9001_9002' },
    { id: 99002, reqLev: GlobalData.MyLev() + 1 },
  );
  const lasting = set(new EntityItem(99001), { endtime: GlobalData.SvrSecs + 2 });
  expect([lasting, new EntityItem(99002)].map(ItemTool.available)).toEqual([true, false]);
  expect([ItemTool.getRestExpireT(lasting), ItemTool.getAccessList(lasting).map((way) => way.desc)]).toEqual([2000, ['商店']]);
  // Now `endtime` equals `SvrSecs`: the item has expired in that very second, not one later.
  lasting.endtime -= 2;
  expect(ItemTool.available(lasting)).toBe(false);
});

test('equipment has what its row gives and what it has gained, and the forging of its best level', () => {
  sample(TblItem, { id: 99003, type: 1 });
  sample(TblEquip, { id: 99003, attrs: '2_100|3_40|13_9', qianghuaLimit: 5 });
  sample(TblEquipQiangHua, ...[0, 1, 2].map((lev) => ({ id: 99003, lev })));
  const sword = set(new EntityItem(99003), { arAffix: [2, 3, 2, 13], arAffixAttr: [5, 7, 6, 1], swlev: 1, swhislev: 2 });
  // Kind 2 is 100 from the row plus 5 and 6 gained. Defence stays 40, without the 7. Kind 13 is
  // not among the kinds read from the row, so its 9 is left out and the gained 1 remains.
  expect([2, 3, 13, 1].map((kind) => ItemTool.getAttr(sword, kind))).toEqual([111, 40, 1, 0]);
  expect([sword.szTpl?.lev, ItemTool.cloneItem(sword).szTpl?.lev]).toEqual([2, 0]);
});

test('a second tap does not buy a second time', () => {
  sample(TplReCharge, { id: 3 });
  const sold: string[] = [];
  const buy = (at: number, recharge: 'true' | 'false' = 'true') => {
    device.now = () => 5e12 + at;
    GameArguments.args = { recharge };
    return EconomySrv.rechargeGoods(3);
  };
  PlatformInterface.getMe().RunRecharge = (goods) => void sold.push(String(goods.id));
  // A tap needs more than 1500 ms since the last one that counted: 1500 is too early, 1501 is not.
  // The tap at 3100 sells nothing, yet it counts, so 4000 is refused. Taps refused as too early do
  // not count, so 4601 passes, 1501 after 3100.
  expect([buy(0), buy(1500), buy(1501), buy(3100, 'false'), buy(4000), buy(4601)]).toEqual([true, false, true, false, false, true]);
  expect(sold).toEqual(['3', '3', '3']);
  GameArguments.args = {};
});
