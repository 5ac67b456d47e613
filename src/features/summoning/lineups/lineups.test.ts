import { expect, test } from 'vitest';
import '#stand/rows/index';
import { play } from '#test/play';
import { LayRecomHero } from './index.ts';
import './lineups.stand.ts';

test('the list that an event asked for is gone with the window; each line-up is as high as its words', () => {
  const p = play(LayRecomHero.getMe, () => ({ state: {} })),
    shown = () => p.ui.listRecomm.array.length;
  p.open(() => p.mgr.OpenLay(2));
  expect([shown(), p.ui.imgNull.visible]).toEqual([0, true]);
  p.mgr.TurnOff();
  p.open();
  const [long, short] = [0, 1].map((n) => p.ui.listRecomm.cell(n)!);
  expect([shown(), long!.height > short!.height]).toEqual([3, true]);
});
