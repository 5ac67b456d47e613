/*
 * Plays the window of recommended line-ups against the sample rows. It checks how many entries
 * each way of opening lists, and how taps unfold and fold their descriptions.
 */
import { expect, test } from 'vitest';
import '#stand/rows/index';
import { play } from '#test/play';
import { LayRecomHero } from './LayRecomHero.ts';
import './index.ts';
import './lineups.stand.ts';

/** Higher than one line of a description. */
const LINE = 40;

test('the list that an event asked for is gone with the window; one line-up at a time tells all about itself', () => {
  const p = play(LayRecomHero.getMe, () => ({ state: {} }));
  const shown = () => p.ui.listRecomm.array.length;
  const box = (n: number) => p.ui.listRecomm.cell(n)!.ui;
  // A shortened description ends up with '...' in its text, so one without it counts as full.
  const full = () => [0, 1, 2].map((n) => !String(box(n).htmlDesc.html).includes('...'));
  p.open(() => p.mgr.OpenLay(2));
  expect([shown(), p.ui.imgNull.visible]).toEqual([0, true]);
  p.mgr.TurnOff();
  p.open();
  expect([shown(), full()]).toEqual([3, [false, false, false]]);
  // Each pair is the box to tap and which descriptions are full afterwards. The second tap also
  // folds the first box.
  for (const [n, now] of [
    [0, [true, false, false]],
    [1, [false, true, false]],
    [1, [false, false, false]],
  ] as const) {
    p.tap(box(n).imgClick);
    expect(full()).toEqual(now);
    expect(box(0).htmlDesc.height > LINE).toBe(now[0]); // what is too long for a line goes on below it
  }
  expect(box(0).listCard.array.map(({ main }) => main)).toEqual([true, false, false, false, false]);
});
