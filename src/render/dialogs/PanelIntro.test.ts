/*
 * Opens help texts one after another in the same panel and measures that the panel fits each.
 */
import { expect, test } from 'vitest';
import { player } from '#stand/player';
import '#stand/rows/index';
import { play } from '#test/play';
import { PanelIntro } from './PanelIntro.ts';

test('a help text has the room that it needs, whatever was read before', () => {
  const p = play(PanelIntro.getMe, player);
  // The first text comes back after another, so a size left over from that one would show.
  for (const id of [
    '1、消耗骰子进行摇骰，前进到的格子可获得对应奖励。2、每次摇…',
    '1、消耗命运钥匙探宝，每日首次单抽免费。2、抽中奖池奖励可按…',
    '1、消耗骰子进行摇骰，前进到的格子可获得对应奖励。2、每次摇…',
  ] as const) {
    p.open(() => p.mgr.showDesc(id));
    const { pIntro, htmlCotent } = p.ui;
    const ground = p.mgr.view!.children[0]!;
    // 32 is the edge of 16 above and below.
    expect([pIntro.height, htmlCotent.height]).toEqual([htmlCotent.textHeight + 32, htmlCotent.textHeight]);
    expect(ground.y + ground.height - pIntro.y - pIntro.height).toBeCloseTo(28);
    p.mgr.TurnOff();
  }
});
