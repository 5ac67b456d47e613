import { expect, test } from 'vitest';
import type { zhoukaUI } from '#gen/ui';
import { CRedDot, GlobalData } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { WeekPassAct } from './WeekPassAct.ts';
import { WeekPasses } from './WeekPasses.ts';
import { weekPasses } from './weekpass.stand.ts';

const days = (ui: zhoukaUI) => [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6];

test('a pass brings something each day for a week, and then rests', () => {
  const p = play(WeekPassAct.getMe, weekPasses);
  // A box that shows both marks counts as got, since that one is asked first.
  const state = () => days(p.ui).map(({ ui: k }) => (k.imgGot.visible ? 'got' : k.tip.visible ? 'can' : '-'));
  p.open();
  expect([p.ui.btnGet.label, state().join(' ')]).toEqual(['￥30', '- - - - - - -']);
  p.buy(9860);
  expect([p.ui.btnGet.label, state().join(' '), CRedDot.tipType('RedEm_zhouka1')]).toEqual(['已购买', 'can - - - - - -', true]);
  p.tap(p.ui.box0);
  p.nextDay(7);
  p.open();
  expect(state().join(' ')).toBe('got can can can can can can');
  for (const box of days(p.ui).slice(1)) p.tap(box);
  expect({ waits: state().includes('can'), dot: CRedDot.tipType('RedEm_zhouka1') }).toEqual({ waits: false, dot: false });
});

test('a pass that was bought on the last day of its event is claimed to its end, and nothing more is for sale then', () => {
  const p = play(WeekPassAct.getMe, weekPasses);
  const offered = () => [p.mgr.opened, CRedDot.tipType('RedEm_zhouka1')];
  // The event runs for 14 days, so 13 days on is its last.
  p.nextDay(13);
  p.open();
  p.tap(p.ui.btnGet);
  p.buy(9860);
  expect(offered()).toEqual([true, true]);
  for (const day of [0, 1, 2, 3, 4, 5, 6]) {
    if (day) p.nextDay();
    expect(offered()).toEqual([true, true]);
    p.open();
    // From the second day on the event has no goods left, so the button must be disabled while the
    // days can still be claimed.
    if (day) p.push('28.20', { mainid: p.mgr.kind.big, infos: [] });
    p.tap(days(p.ui)[day]);
    expect(p.sent()).toContainEqual(['13.59', { type: 1, getday: day }]);
    p.tap(p.ui.tabPanel.items[1]);
    expect([p.ui.btnGet.disabled, p.ui.labTitle.text]).toEqual([day > 0, '符文周卡']);
    p.mgr.TurnOff();
  }
  expect(offered()).toEqual([false, false]);
});

test('after their events one window stays for the days that are left, and promises no goods that it does not know', () => {
  const p = play(WeekPasses.getMe, weekPasses);
  const windows = [...p.mgr.windows].slice(0, 3).map(([, get]) => get());
  // The purchase is dated now, so just the first day is due. `days` has one bit for each claimed
  // day: 0 for none, 0b1111111 for all seven.
  const told = (days: number) => p.push('13.60', { infos: [{ type: 1, begintime: Math.floor(GlobalData.SvrSecs), days }] });
  const sell = (...kinds: number[]) => p.push('28.4', { infos: kinds.map((mainid) => ({ mainid })) });
  const offered = () => windows.map((one) => one.opened);
  const shown = () => {
    const [first] = windows;
    p.open(() => first?.TurnOn());
    const { box0, listRwds } = WeekPassAct.getMe().ui;
    return { day: box0.ui.tip.visible, goods: [box0.ui.num.text, ...listRwds.array] };
  };
  sell(13, 14, 15);
  told(0);
  expect(offered()).toEqual([true, true, true]);
  sell();
  // With nothing sold, the bought pass alone keeps its window open.
  expect([offered(), shown()]).toEqual([[true, false, false], { day: true, goods: [''] }]);
  told(0b1111111);
  expect(offered()).toEqual([false, false, false]);
});
