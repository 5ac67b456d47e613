import { expect, test, vi } from 'vitest';
import { TplRmb } from '#gen/tables';
import '#stand/rows/index';
import { EconomySrv, PlatformInterface, row } from '#kit';
import { sales, sellPacks } from '#stand/sales';
import { play } from '#test/play';
import { PanelRMBGift } from './PanelRMBGift.ts';
import { moneyPacks } from './packs.ts';
import { PackChoice, TipsOptBox } from './TipsOptBox.ts';

const FREE = 10_000_001;
sellPacks(
  { id: 9101, money: 30, limitCnt: 2, rwd: '400101_5' },
  { id: 9102, money: 6, limitCnt: -1, rwd: '400101_1' },
  { id: 9103, money: 12, limitCnt: 1, rwd: '400101_1', items2: '400101_7_1|400107_3_2', items3: '207012_1_1' },
  { id: FREE, money: 0, limitCnt: 1, rwd: '400101_2' },
);
function shop() {
  const p = play(PanelRMBGift.getMe, sales);
  const rows = () => p.ui.listGift.cells.map(({ ui: k }) => `${k.buy.label} ${k.count.html}`.replace(/<.*?>/g, ''));
  p.open(() => p.mgr.open({ title: '礼包', packs: () => moneyPacks([9101, 9102, 9103, FREE, 404]) }));
  p.step(300);
  return { ...p, rows, button: (n: number) => p.ui.listGift.cell(n)?.ui.buy };
}

test('packs are sold until none is left; those without a limit always', () => {
  const p = shop();
  expect(p.rows()).toEqual(['￥30 剩余：2次', '￥6 ', '￥12 剩余：1次', '免费领取 剩余：1次']);
  for (const pack of [9101, 9101, 9102]) p.buy(pack);
  p.settle();
  p.tap(p.button(2));
  expect(p.rows()).toEqual(['￥6 ', '￥12 剩余：1次', '已售罄 剩余：0次', '已售罄 剩余：0次']);
});

test('a pack is bought once something is chosen from each of its pools; what was chosen is kept, however the choice ends', () => {
  const p = shop();
  const tips = TipsOptBox.getMe();
  const picks = (event?: number) => new PackChoice(row(TplRmb, 9103)!, event).slots.map(({ pick }) => pick);
  p.tap(p.button(2));
  p.step(300);
  p.tap(tips.ui.listItem2.cell(1));
  p.tap(tips.ui.btnCancel);
  expect([picks(), picks(5), tips.isOpen]).toEqual([[2, 1], [0, 1], false]); // an event keeps its own
  const ordering = vi.spyOn(PlatformInterface.getMe(), 'isOrdering').mockReturnValue(true);
  new PackChoice(row(TplRmb, 9103)!).slots = [{ pool: [], column: 1, pick: 1 }];
  expect(picks()).toEqual([2, 1]); // he pays for what he had chosen when he ordered
  ordering.mockRestore();
  p.step(300);
  expect(p.ui.listGift.cell(2)?.ui.item.array).toMatchObject([{ id: 400_101 }, { id: 400_107, cnt: 3 }, { id: 207_012 }]);
  const pay = vi.spyOn(EconomySrv, 'gotoPrepay').mockReturnValue(true);
  for (const n of [2, 0]) p.tap(p.button(n));
  expect(pay.mock.calls.map(([goods, chosen]) => [goods.id, chosen])).toEqual([
    [9103, 10_200],
    [9101, ''],
  ]);
  const grown = () => p.player.count(400_107);
  const before = grown();
  p.buy(9103, '10200');
  expect(grown() - before).toBe(3);
});
