/*
 * Buys in the exchange shop until limit, currency or item runs out. The steps share one purse, so
 * each expected number depends on the purchases before it.
 */
import { expect, test } from 'vitest';
import { once, ScoreShop } from '#kit';
import '#stand/rows/index';
import { events } from '#stand/events';
import { play } from '#test/play';
import { CmnShopTip } from '../../../render/activity/trades.ts';
import './exchange.stand.ts';

test('goods are exchanged until the limit or the currency is gone', () => {
  const p = play(
    once(() => ScoreShop.getMe()),
    events,
  );
  // An exclamation mark stands for a cell that is grey.
  const goods = () => p.ui.listItem.cells.slice(0, 4).map(({ ui: k, gray }) => k.limit.text + (gray ? '!' : ''));
  const tip = CmnShopTip.getMe();
  const exchange = (cell: number, most = false) => {
    p.tap(p.ui.listItem.cell(cell));
    p.step(400);
    if (!tip.isOpen) return;
    if (most) p.tap(tip.ui.btnMax);
    p.tap(tip.ui.btnBuy);
    p.step(400);
  };
  p.player.give({ res: 2, cnt: 450 });
  p.open(() => p.mgr.openType(2, 280));
  p.step(400);
  expect([goods(), p.ui.listcost.cells.map(({ ui: k }) => k.num.text)]).toEqual([
    ['限购 0/10', '限购 0/3', '限购 0/1', ''],
    ['450', '0'],
  ]);
  // Of 450 the most is two at 200; the next exchange takes the last 50, and the one after is
  // refused. That single purchase gave one ore, too few for the cell that needs three.
  exchange(1, true);
  exchange(0);
  exchange(0);
  exchange(2);
  expect([goods(), p.lines]).toEqual([
    ['限购 1/10', '限购 2/3', '限购 0/1', ''],
    ['元宝不足', '精铁矿石不足'],
  ]);
  p.player.give({ res: 2, cnt: 200 });
  // The first uses up the limit of 3, so the second is refused for that and not for money.
  for (const _ of [1, 2]) exchange(1);
  expect([goods()[1], p.lines.at(-1)]).toEqual(['限购 3/3!', '购买次数已用完']);
  p.player.give({ id: 400101, cnt: 400 });
  p.settle();
  exchange(7, true);
  // 401 ores at 2 each make 200, below the limit of 300.
  expect(p.ui.listItem.array[7]?.bought).toBe(200);
  p.player.give({ res: 2, cnt: 400 });
  p.settle();
  p.slowly(() => {
    exchange(0);
    p.tap(p.ui.listItem.cell(0));
  });
  p.settle();
  expect([tip.isOpen, tip.ui.labLimit.text]).toEqual([true, '限购8个']); // the question is about what is left by now
});
