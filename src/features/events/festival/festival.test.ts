import { expect, test } from 'vitest';
import '#stand/rows/index';
import { events } from '#stand/events';
import { play } from '#test/play';
import { festival } from '../hubs/index.ts';
import './festival.stand.ts';
import { ManagerFestival } from './ManagerFestival.ts';
import { ManagerSignDay } from './ManagerSignDay.ts';
import './index.ts';

test('days are claimed one by one, and the prize for all of them', () => {
  const p = play(festival, events);
  const panel = ManagerFestival.getMe();
  p.open(() => p.mgr.OpenType(11, 143));
  p.step(500);
  const { ui } = panel;
  const waits = () => [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6].filter(({ ui: k }) => k.tip.visible).length;
  expect([waits(), ui.btnGet.disabled]).toEqual([6, false]);
  p.tap(ui.box1);
  p.tap(ui.btnGet);
  expect([waits(), ui.btnGet.disabled, ui.btnGet.label]).toEqual([5, true, '已领取']);
});
test('all packs are cheaper together, for who has bought none', () => {
  const p = play(festival, events);
  p.open(() => p.mgr.OpenType(11, 140));
  p.step(500);
  const { ui } = ManagerSignDay.getMe();
  expect([ui.listItem.array.length, ui.btnAll.disabled]).toEqual([3, false]);
  p.push('28.15', { packinfo: { rechargeindex: 9562, boughttimes: 1 } });
  expect(ui.btnAll.disabled).toBe(true);
});
