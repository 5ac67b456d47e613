import { expect, test } from 'vitest';
import { stepShare } from './chests.ts';

test.each([
  [50, 1 / 6],
  [200, 2 / 3],
  [300, 5 / 6],
  [500, 1],
])('of three goals, %i fills that much of the bar', (value, share) => {
  expect(stepShare(value, [100, 200, 400])).toBeCloseTo(share);
});
