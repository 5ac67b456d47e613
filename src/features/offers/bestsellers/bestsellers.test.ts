import { expect, test, vi } from 'vitest';
import { CRedDot, LayGotItm } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { bestSellers } from './bestsellers.stand.ts';
import { ManagerSalable } from './ManagerSalable.ts';

test('there is a present each day, and a prize for who has bought all', () => {
  const p = play(ManagerSalable.getMe, bestSellers);
  const waits = () => CRedDot.tipType('RedEm_SALABLE');
  p.open();
  expect(p.ui.listSalable.array.map(({ price }) => price)).toEqual(['￥6', '￥30', '￥98']);
  p.tap(p.ui.btnDfree);
  // The dot goes out although the prize is unclaimed, because no pack has been bought yet.
  expect({ free: p.ui.btnDfree.label, dot: waits(), rests: p.ui.btnget.disabled }).toEqual({ free: '已领取', dot: false, rests: true });
  expect(LayGotItm.getMe().isOpen).toBe(true);
  p.step(5000);
  p.open();
  for (const pack of [9831, 9832, 9833]) p.buy(pack);
  p.settle();
  const labels = p.ui.listSalable.cells.map(({ ui }) => ui.btnBuy.label);
  expect({ labels, dot: waits(), rests: p.ui.btnget.disabled }).toEqual({
    labels: ['已售罄', '￥30', '已售罄'], // the second may be had without limit
    dot: true,
    rests: false,
  });
  p.tap(p.ui.btnget);
  expect([p.ui.btnget.label, waits()]).toEqual(['已领取', false]);
});

test('a present whose answer was lost with the link is told once', () => {
  const p = play(ManagerSalable.getMe, bestSellers);
  const OpenLay = vi.fn();
  fake('LayGotEasy', { OpenLay });
  p.open();
  // The tap happens while the link is cut, so the page has to learn from later news that the claim
  // went through.
  p.cut(() => p.tap(p.ui.btnDfree));
  p.settle();
  p.step(2000);
  expect([LayGotItm.getMe().isOpen, OpenLay.mock.calls, p.lines]).toEqual([true, [], []]);
});
