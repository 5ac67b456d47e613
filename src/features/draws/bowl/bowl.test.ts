/*
 * Buys the bowl twice on one day, the second time as a late payment, and follows it over the next
 * two days: it rests sold out for one, then is for sale with a new sum.
 */
import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import '../../system/role/index.ts';
import { fake, play } from '#test/play';
import { bowl } from './bowl.stand.ts';
import { MgrJuBaoPen } from './MgrJuBaoPen.ts';
import './index.ts';

test('what the bowl holds is bought once, and a day later it fills again', () => {
  const OpenLay = vi.fn();
  const p = play(MgrJuBaoPen.getMe, bowl);
  const seen = () => [p.ui.LabNum.text, p.ui.Btn0.label, p.ui.Btn0.disabled];
  fake('LayGotEasy', { OpenLay });
  p.open();
  expect(seen()).toEqual(['180', '￥6 1倍', false]);
  p.buy(9611);
  p.settle();
  p.step(100);
  p.buy(9612); // a payment that was on its way already
  p.settle();
  expect([seen(), OpenLay.mock.calls.map(([won]) => won)]).toEqual([
    ['180', '已购买', true],
    [[{ id: 701_002, cnt: 180 }], [{ id: 701_002, cnt: 1080 }]],
  ]);
  const hoursLeft = () => Number.parseInt(p.ui.labTime.text, 10);
  const before = hoursLeft();
  const days = [1, 2].map(() => {
    p.nextDay();
    p.open();
    return [...seen(), before - hoursLeft()];
  });
  // On the day of purchase the clock runs a day beyond midnight, afterwards only to midnight,
  // hence 24 hours fewer in both rows.
  expect(days).toEqual([
    ['180', '已购买', true, 24],
    ['60', '￥6 1倍', false, 24],
  ]);
});
