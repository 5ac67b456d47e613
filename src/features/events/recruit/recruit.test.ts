import { expect, test } from 'vitest';
import '#stand/rows/index';
import { LayGotItm } from '#kit';
import { play } from '#test/play';
import { limitedEvents } from '../hubs/index.ts';
import { MgrDianJiang } from './MgrDianJiang.ts';
import './index.ts';
import { recruit } from './recruit.stand.ts';

test('draws bring the hero nearer and climb the ladder', () => {
  const p = play(limitedEvents, recruit);
  const panel = MgrDianJiang.getMe();
  // The first draw is free and the ten cost one token each, so 12 are enough.
  p.player.give({ id: 207_015, cnt: 12 });
  p.open(() => p.mgr.OpenType(2, 14));
  p.step(500);
  const { ui } = panel;
  // Strips the tags and the hero's name, which begins at the bracket, so that only the count is
  // compared.
  const seen = () => [ui.btnOne.label, String(ui.htmlTip.html).replace(/<[^>]*>|【.*/g, ''), ui.labPro.text, ui.imgTip.visible];
  expect(seen()).toEqual(['免费', '剩余：50次必得', '0/5', false]);
  for (const button of [ui.btnOne, ui.btnTen]) {
    p.tap(button);
    p.step(500);
    LayGotItm.getMe().TurnOff();
    p.step(500);
  }
  // 1 + 10 draws leave 50 - 11 = 39. The first step is not claimed yet, so the ladder still shows
  // 5 as its goal.
  expect(seen()).toEqual(['点将一次', '剩余：39次必得', '11/5', true]);
  // all heroes are counted together; whom the player looked at last is there again
  p.tap(ui.tabPool.items[1]);
  expect(seen()).toEqual(['点将一次', '剩余：39次必得', '11/5', true]);
  p.mgr.TurnOff();
  p.open(() => p.mgr.OpenType(2, 14));
  p.step(500);
  expect(ui.tabPool.selectedIndex).toBe(1);
});
