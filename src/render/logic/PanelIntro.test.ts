/*
 * Shows two help texts and then the first again in one panel; the frame must be 32 higher than the
 * current text each time.
 */
import { expect, test } from 'vitest';
import { player } from '#stand/player';
import '#stand/rows/index';
import { play } from '#test/play';
import { PanelIntro } from './PanelIntro.ts';

test('a help text has the room that it needs, whatever was read before', () => {
  const p = play(PanelIntro.getMe, player);
  for (const id of [200351, 200230, 200351] as const) {
    p.open(() => p.mgr.showDesc(id));
    const { pIntro, htmlCotent } = p.ui;
    expect([pIntro.height, htmlCotent.height]).toEqual([htmlCotent.textHeight + 32, htmlCotent.textHeight]);
    p.mgr.TurnOff();
  }
});
