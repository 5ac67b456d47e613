/*
 * Checks at its borders which rows of wheel 2 poolOf picks: day 7 still belongs to the first set,
 * and past day 9999 the pool is empty.
 */
import { expect, test } from 'vitest';
import { GlobalData } from '#kit';
import '#stand/rows/index';
import { player } from '#stand/player';
import { start } from '#test/play';
import { poolOf } from './PanelRule.ts';
import './index.ts';
import './rules.stand.ts';

test.each([
  [1, 7],
  [7, 7],
  [8, 9999],
  [10_000, undefined],
])('on day %i of the server the wheel holds what is told up to day %s', (day, until) => {
  start(player);
  // It must stay configurable, or the next case could not define it again.
  Object.defineProperty(GlobalData, 'SvrOpenDay', { configurable: true, value: day });
  expect([...new Set(poolOf(2).map(({ kfdaynum }) => kfdaynum))]).toEqual(until ? [until] : []);
});
