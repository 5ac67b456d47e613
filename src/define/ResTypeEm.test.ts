/*
 * Checks how resources map to kinds of wealth, to items and to the screens that supply them, with
 * each test starting from `newRecord`.
 */
import { beforeEach, expect, test } from 'vitest';
import '#stand/rows/items';
import { fake } from '#test/play';
import { GlobalData, newRecord } from '../logic/GlobalData.ts';
import { ResTypeEm } from './ResTypeEm.ts';

beforeEach(newRecord);

test('a resource is counted where the server keeps it', () => {
  GlobalData.CoinRes.sv(32, 8);
  GlobalData.CoinRes.sv(37, 5);
  GlobalData.CoinRes.sv(62, -1);
  GlobalData.CoinRes.sv(61, 9);
  GlobalData.coinCotainer.set(57, 3);
  // Wealth 62 holds -1, yet resource 55 reads 0, since amounts below zero are cut off; 57 has no
  // kind of wealth and is read from `coinCotainer`.
  expect([25, 57, 6, 55, 0, 16, 54].map((r) => ResTypeEm.GetOwnResNum(r))).toEqual([8, 3, 5, 0, 0, 0, 9]);
  expect([ResTypeEm.GetResType(32), ResTypeEm.GetResType(62), ResTypeEm.GetResType(4)]).toEqual([25, 55, 0]);
});
test('its item gives it name and picture; without one it has neither', () => {
  const seen = (r: number) => [ResTypeEm.GetResItemID(r), ResTypeEm.GetResItemName(r), ResTypeEm.GetResSmallIcon(r)];
  // No item is found for 1000, so its own number comes back as the item id.
  expect([25, 1000].map(seen)).toEqual([
    [701023, '令牌', 'icon/令牌.png'],
    [1000, '', ''],
  ]);
});
test('more of it comes from its own screen, else from where its item does', () => {
  const opened: unknown[] = [];
  fake('s_GoldMgr', { TurnOn: () => opened.push('gold') > 0 });
  fake('GetWayTip', { openID: (item: number) => void opened.push(item) });
  // 0 has neither a shop nor an item, so it opens nothing.
  for (const resource of [1, 25, 0]) ResTypeEm.GetResGainTip(resource);
  expect(opened).toEqual(['gold', 701023]);
});
