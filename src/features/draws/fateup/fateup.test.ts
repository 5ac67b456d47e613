import { expect, test } from 'vitest';
import { events } from '#stand/events';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../gear/divination/index.ts';
import './fateup.stand.ts';
import { MgrLieMingUp } from './MgrLieMingUp.ts';

test('whoever comes back from divining finds what he has spent on it, and what that counts for', () => {
  const p = play(MgrLieMingUp.getMe, events);
  p.open();
  expect([p.ui.labCost.text, p.ui.afterCoin.text]).toEqual(['0', '0']);
  p.push('3.66', { oacost: 2000 });
  p.step(20);
  // With the sampled 8000, 2000 * 8000 / 10,000 gives 1600.
  expect([p.ui.labCost.text, p.ui.afterCoin.text]).toEqual(['2000', '1600']);
});
