/*
 * Checks, line-up by line-up, which camp a hero of camp 6 is counted for, while heroes of camps 0
 * to 4 keep theirs.
 */
import { expect, test } from 'vitest';
import { countCamps } from './camps.ts';

test.each([
  ['the camp that has most', [0, 1, 1, 6], [0, 1, 1, 1]],
  ['the stronger of two', [0, 0, 1, 1, 6, 6], [0, 0, 1, 1, 1, 1]],
  ['the last two decide', [0, 1, 2, 3, 4, 6], [0, 1, 2, 3, 4, 4]],
  ['those that lack, where each has one', [0, 1, 2, 3, 4, 6, 6], [0, 1, 2, 3, 4, 5]],
  ['nobody', [6], [4]],
])('heroes of chaos join %s', (_, camps, counted) => {
  // The index becomes `pos`; only camps are compared, in the order returned, so the right camps in
  // another order fail too.
  expect(countCamps(camps.map((camp, pos) => ({ camp, pos }))).map(({ camp }) => camp)).toEqual(counted);
});
