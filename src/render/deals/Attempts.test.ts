/*
 * Checks the counting of attempts: how many are left, what the next one costs and when used ones
 * return. The first two tests go through the real question dialog, with a spy on TipBox.STip to
 * reach the box it returns and count the questions. The third needs no screen and passes the time
 * in by hand.
 */
import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import { start } from '#test/play';
import { WealthDefine } from '../../define/WealthDefine.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import { Attempts } from './Attempts.ts';

test('free ones go first, then each that is bought costs more, until none are for sale', () => {
  const { tap, step, lines, player, enter } = start(() => ({ state: {} }));
  const tries = new Attempts(() => ({ free: 1, extra: 1, forSale: 3, price: 20, dearer: 20, dearest: 50 }));
  const ask = vi.spyOn(TipBox, 'STip');
  const prices: number[] = [];
  // Two can be used, one free and one extra, but the text shows just the free one after the slash.
  expect([`${tries}`, tries.use(), tries.use(), tries.use(), `${tries}`]).toEqual(['2/1', true, true, false, '0/1']);
  const buy = () => {
    tries.offer(() => tries.buy());
    step(500);
    tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
    step(500);
    return tries.left;
  };
  enter();
  player.set(WealthDefine.WT_YB, 0);
  expect([buy(), lines]).toEqual([0, ['元宝不足']]);
  player.set(WealthDefine.WT_YB, 500);
  for (const left of [1, 2, 3]) {
    // The price is noted before buying: 20, then 40, then 50, because 60 is over the limit.
    prices.push(tries.price);
    expect(buy()).toBe(left);
  }
  tries.offer(() => tries.buy());
  // Four questions for five offers: one that could not be paid and three that were. The last offer
  // finds nothing for sale and gives only the message.
  expect([prices, ask.mock.calls.length, lines.at(-1)]).toEqual([[20, 40, 50], 4, '购买次数已用完']);
  tries.renew();
  expect([tries.left, tries.salesLeft, tries.price]).toEqual([2, 3, 20]);
});

test('whoever agrees to a price that has risen since is asked for the new one', () => {
  const { tap, step, player, enter } = start(() => ({ state: {} }));
  const tries = new Attempts(() => ({ free: 0, forSale: 3, price: 50, dearer: 20 }));
  // Cleared because the spy may still hold the questions of the test before.
  const asked = vi.spyOn(TipBox, 'STip').mockClear();
  const paid: number[] = [];
  const agree = () => {
    step(500);
    tap(asked.mock.results.at(-1)?.value.ui.btnConfirm);
    return paid.length;
  };
  enter();
  player.set(WealthDefine.WT_YB, 500);
  tries.offer(() => paid.push(tries.price));
  tries.buy(); // the answer to what he bought before
  expect([agree(), asked.mock.calls.map(([words]) => /\d+(?=元宝)/.exec(String(words))?.[0])]).toEqual([0, ['50', '70']]);
  expect([agree(), paid]).toEqual([1, [70]]);
});

test('used ones come back one after the other, or are bought back', () => {
  const tries = new Attempts(() => ({ free: 3, forSale: 2, refills: true, returns: 60 }));
  const at = (now: number) => {
    tries.wait(now);
    return [tries.left, tries.canBuy, tries.backAt];
  };
  // The first use sets the return to 100 + 60 = 160; the later two leave it alone.
  for (const now of [100, 110, 120]) tries.use(now);
  expect([at(159), at(160)]).toEqual([
    [0, true, 160],
    [1, true, 220],
  ]);
  // Buying lowers the used count from 2 to 1 and leaves the running wait at 220. By 500 that last
  // one is back too, so nothing remains to buy back.
  tries.buy();
  expect([at(219), at(500)]).toEqual([
    [2, true, 220],
    [3, false, 0],
  ]);
});
