/*
 * Checks that the ranking window takes the player's own place from the event's detail when the
 * board itself comes back empty.
 */
import { expect, test } from 'vitest';
import { RankWindow } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { MgrYYChoseAc } from './MgrYYChoseAc.ts';
import { yinyang } from './yinyang.stand.ts';

test('whom the board does not list any more is told his place all the same, and what it wins', () => {
  const p = play(MgrYYChoseAc.getMe, yinyang);
  p.open();
  p.step(500);
  // Place 30 lies in the tier from 11 to 50, whose prizes are the 10 and 200 expected below.
  p.push('28.22', { mainid: 38, subid: 3804, rank: 30 });
  p.tap(p.ui.btnRank);
  p.step(500);
  p.push('16.2', { _type: 29, retmsgValid: true, info: [] });
  const { ui } = RankWindow.getMe();
  expect([ui.labMyRank.text, ui.listMyRwd.array.map((item) => (item as { cnt: number }).cnt)]).toEqual(['30', [10, 200]]);
});
