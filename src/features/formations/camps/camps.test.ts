import { expect, test } from 'vitest';
import '#stand/rows/index';
import { play } from '#test/play';
import './camps.stand.ts';
import { LayCampAbi } from './LayCampAbi.ts';

// In the first case four of camp 0 bring 4 × 3% and two of camp 1 bring 2 × 3%: 1200 + 600 = 1800
// for health and for attack.
test.each([
  ['the largest bonus of each camp counts', [0, 0, 0, 0, 1, 1], { 2: 1, 4: 1 }, [1800, 1800]],
  ['two camps can have the same one', [2, 2, 2, 3, 3, 3], { 3: 2 }, [1800, 1800]],
  ['who assists six of a camp takes nothing from them', [3, 3, 3, 3, 3, 3, 3], { 6: 1 }, [1800, 1800]],
  ['one hero of each camp brings that alone', [0, 1, 2, 3, 4, 5], { 6: 1 }, [2000, 2000]],
  ['few heroes bring nothing', [0, 1], {}, []],
])('%s', (_, camps, on, sum) => {
  const p = play(LayCampAbi.getMe, () => ({ state: {} }));
  const heroes = camps.map((camp, pos) => ({ camp, pos }));
  p.open(() => p.mgr.OpenLay(heroes));
  const { listSix, listFour, listTwo, listSum, tips } = p.ui;
  const active = [listSix, listFour, listTwo].flatMap(({ array }) => array).filter(({ count }) => count);
  // Keyed by `reqNum`, six of one camp and one of each camp both read as 6; the sums 1800 and 2000
  // tell them apart.
  expect(Object.fromEntries(active.map(({ tpl, count }) => [tpl.reqNum, count]))).toEqual(on);
  expect([listSum.array.map(({ value }) => value), tips.visible]).toEqual([sum, !sum.length]);
});
