import { expect, test } from 'vitest';
import '#stand/rows/index';
import { LayGotItm, TipBox, WealthDefine } from '#kit';
import { play } from '#test/play';
import { limitedEvents } from '../hubs/index.ts';
import { discounts } from './discounts.stand.ts';
import { MgrManJianHuiKui } from './MgrManJianHuiKui.ts';
import './index.ts';
import { reduction } from './reduction.ts';

const STAGES = [
  { needcnt: 100, rebate: 10 },
  { needcnt: 200, rebate: 30 },
  { needcnt: 300, rebate: 60 },
];
// Below the first stage, between two stages, and exactly on the last one. At 250 two stages are
// reached, so 30 is off; 50 more reach 300, which takes off 60 - 30 = 30 besides.
test.each([
  [40, { off: 0, next: { lacks: 60, more: 10 } }],
  [250, { off: 30, next: { lacks: 50, more: 30 } }],
  [300, { off: 60, next: undefined }],
])('a total of %i', (total, expected) => expect(reduction(total, STAGES)).toEqual(expected));

test('a group is bought once, whole or in part', () => {
  const p = play(limitedEvents, discounts);
  const panel = MgrManJianHuiKui.getMe();
  p.open(() => p.mgr.OpenType(2, 136));
  p.step(500);
  p.tap(panel.ui.btnBuy);
  expect(p.lines.at(-1)).toBe('请先选择商品');
  p.tap(panel.ui.btnSelectAll);
  // Seven prices from 60 to 420 make 1680, and the stage at 1500 takes off 300.
  expect([panel.ui.BFlabCount.text, panel.ui.labCost.text]).toEqual(['已选7件', '1380']);
  p.tap(panel.ui.btnBuy);
  expect(p.lines.at(-1)).toBe('元宝不足');
  p.player.give({ res: 2, cnt: 5000 });
  p.settle();
  p.tap(panel.ui.btnBuy);
  // 5000 - 1380 = 3620. The whole group was picked, so no question came in between.
  expect([panel.ui.btnBuy.disabled, p.player.amount(WealthDefine.WT_YB)]).toEqual([true, 3620]);
  LayGotItm.getMe().TurnOff();
  p.step(500);
  p.tap(panel.ui.tabChangeGoods.items[1]);
  p.tap(panel.ui.listGoods.cell(2));
  p.cut(() => {}); // which changes nothing of what he has picked
  p.settle();
  expect([panel.ui.tabChangeGoods.selectedIndex, panel.ui.BFlabCount.text]).toEqual([1, '已选1件']);
  const asked: unknown[] = [];
  // Says yes at once and counts how often it was asked.
  TipBox.STip = (_, yes) => {
    asked.push(yes);
    yes?.();
    return undefined as never;
  };
  p.tap(panel.ui.btnBuy);
  p.settle();
  // The third thing of group 2 costs 60 * 2 * 3 = 360, below its first stage of 600, so nothing is
  // off: 3620 - 360 = 3260.
  expect([asked.length, p.player.amount(WealthDefine.WT_YB)]).toEqual([1, 3260]);
});
