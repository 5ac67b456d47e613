/*
 * Checks, by counting the messages sent, when a repeated request is held back.
 */
import { expect, test } from 'vitest';
import { join } from '#test/join';
import { sendOnce } from './sendOnce.ts';

test('the same is not asked twice while its answer may still come; anything else is', () => {
  const p = join(() => ({ state: {} }));
  const ask = (id: number, later = 0) => {
    p.step(later);
    sendOnce('4.19', { dwGoodsID: id, nCount: 1 });
    return p.sent().length;
  };
  // The tap after 400 was not sent and did not restart the wait, so the last one comes 5400 after
  // the first 2, past the limit of 5000.
  expect([ask(1), ask(1), ask(2), ask(2, 400), ask(2, 5000)]).toEqual([1, 0, 1, 0, 1]);
  p.push('2.6', { maincmd: 4, subcmd: 18 });
  expect([ask(2), ask(2, 300)]).toEqual([0, 1]);
  expect([ask(3), ask(2), ask(3)]).toEqual([1, 0, 0]); // both wait
  p.push('2.47'); // the link was lost, and with it what was asked
  p.sent();
  expect(ask(2)).toBe(1);
});
