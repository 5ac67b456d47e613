/*
 * Plays messages of the server to a started player and checks what passes make of them: which are
 * bought, how many points they have and which levels can be claimed. The rows laid down at the top
 * are shared by the tests.
 */
import { expect, test } from 'vitest';
import { TblReward, TplCoin } from '#gen/tables';
import '#stand/rows/index';
import { amend, sample } from '#stand/pack';
import { player } from '#stand/player';
import { start } from '#test/play';
import { WealthDefine as W } from '../../define/WealthDefine.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { Pass } from './Pass.ts';

const DAYS = 11;
const NUMBERS = [18, 19, 24, 34, 35, 36, 41];
// Without a wealth in their rows, the numbers themselves have to lead to the right points.
amend(TplCoin, ...NUMBERS.map((id) => ({ id, wealth: 0 })));
// All levels ask for 0 points, so only their place can keep one shut.
sample(TblReward, ...[1, 2, 3].map((order) => ({ index: order, type: DAYS, order, con: 0, free: '701002_5' })));

test('what is told changes the passes that it names; of those that are always told together the others are gone', () => {
  const p = start(player);
  // Made before the push, since the constructor sets up the store that listens for it.
  const passes = [1, 8, 1001].map((type) => new Pass(type, 0));
  const bought = () => passes.map((pass) => pass.bought);
  p.push('13.39', { info: [1, 8, 1001].map((type) => ({ type, npay: 1 })) });
  expect(bought()).toEqual([true, true, true]);
  p.push('13.39', { info: [{ type: 1001, npay: 1 }] });
  // Type 1 is dropped because it was left out, 1001 is dropped and told anew, and 8 is in neither
  // group and stays.
  expect(bought()).toEqual([false, true, true]);
});

test('points come as resources of fixed numbers, whatever their rows say', () => {
  const p = start(player);
  const pass = new Pass(1, W.WT_DAYSCORE);
  p.push('13.40', { infos: NUMBERS.map((resid) => ({ resid, value: 500 + resid })) });
  expect(pass.score).toBe(518);
  const points = [W.WT_WARSCORE, W.WT_DW_WINTIME, W.WT_ZHANLI1, W.WT_ZHANLI2, W.WT_XIANSHI_ZL_POINT, W.WT_JIANGLI];
  // Both lists must keep the same order, as they are compared place by place.
  expect(points.map((wealth) => GlobalData.CoinRes.GetValue(wealth))).toEqual(NUMBERS.slice(1).map((resid) => 500 + resid));
});

test('a level may open on the day that is its place', () => {
  const p = start(player);
  // It is day 2, so the third level stays shut.
  const pass = new Pass(DAYS, () => 2, { cyclic: false, placed: true });
  p.push('13.39', { info: [{ type: DAYS }] });
  expect(pass.levels.map((level) => [level.con, pass.claimable(level)])).toEqual([
    [1, true],
    [2, true],
    [3, false],
  ]);
});
