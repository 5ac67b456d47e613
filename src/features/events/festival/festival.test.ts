import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import { TblReward } from '#gen/tables';
import { DAY, ManagerActivity } from '#kit';
import { events } from '#stand/events';
import { sample } from '#stand/pack';
import { play } from '#test/play';
import { festival, secondFestival } from '../hubs/index.ts';
import './festival.stand.ts';
import { ManagerFestival } from './ManagerFestival.ts';
import { ManagerFestZhanLing } from './ManagerFestZhanLing.ts';
import { ManagerSignDay } from './ManagerSignDay.ts';
import './index.ts';

test('days are claimed one by one, and the prize for all of them', () => {
  const p = play(festival, events);
  // Seven days on it is the eighth, so the prize can be claimed as well as the seven days in the
  // list.
  p.nextDay(7);
  p.open(() => p.mgr.OpenType(11, 143));
  p.step(500);
  const { ui } = ManagerFestival.getMe();
  const waits = () => ui.listDays.array.filter(({ can, got }) => can && !got).length;
  expect([waits(), ui.btnGet.disabled]).toEqual([7, false]);
  for (const day of ui.listDays.array.keys()) p.tap(ui.listDays.cell(day)); // each is in sight once it is the next one
  p.tap(ui.btnGet);
  expect([waits(), ui.btnGet.disabled, ui.btnGet.label]).toEqual([0, true, '已领取']);
});
test('all packs are cheaper together, for who has bought none', () => {
  const p = play(festival, events);
  p.open(() => p.mgr.OpenType(11, 140));
  p.step(500);
  const { ui } = ManagerSignDay.getMe();
  p.buy(9564); // all of them, and once more
  p.settle();
  // The bundle may be bought twice, so one purchase leaves its button enabled, and the three
  // single packs stay in the list.
  expect([ui.listItem.array.length, ui.btnAll.disabled]).toEqual([3, false]);
  // Now the second single pack counts as bought. The bundle is shut for that reason and not sold
  // out, so its label is still the price.
  p.push('28.15', { packinfo: { rechargeindex: 9562, boughttimes: 1 } });
  expect([ui.btnAll.disabled, ui.btnAll.label]).toEqual([true, '￥128']);
});
test('the tab of the pass has its dot in both windows, whatever the server lists', () => {
  sample(TblReward, { index: 11_001, type: 11, order: 1, con: 0, free: '701002_5' });
  const p = play(festival, events);
  // The time is in milliseconds: 2000 * DAY / 1000 is two days in seconds, so two levels of the
  // pass are open.
  vi.spyOn(ManagerActivity.getMe(), 'getOATime').mockReturnValue(2000 * DAY);
  // The list names type 8, while the pass is of type 11.
  p.push('13.39', { info: [{ type: 8 }] }); // nobody has bought or claimed anything of this one
  const dotted = (window: typeof p.mgr | ReturnType<typeof secondFestival>) => {
    window.TurnOn();
    p.step(500);
    p.settle();
    return window.ui.listTab.array.filter(({ dot }) => dot).map(({ tpl }) => tpl.name);
  };
  // Goes back to the first window at the end, since the dot has to hold there after the other one
  // was shown.
  for (const window of [p.mgr, secondFestival(), p.mgr]) expect(dotted(window)).toContain('节日战令');
  p.open(() => p.mgr.OpenType(11, 142));
  p.step(500);
  // The table would leave 8 - 2 = 6 days by the mocked time; the 23 hours more show that the time
  // left comes from the entry's details.
  expect(ManagerFestZhanLing.getMe().ui.labTime.text).toBe('6天23小时'); // it ends with its event, as the server tells
});
