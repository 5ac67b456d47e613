/*
 * Plays the windows of limited-time and new-server events against a simulated server and compares
 * the tabs, dots and rows a player would see. A test enters with a player of a given level and two
 * heroes, opens a window, then taps, pays, pushes messages or moves the clock. What the player
 * gets on the server side reaches the windows through a sync or a push, so these come before the
 * expectations. The last test opens two windows in turn, because both show the same panel for
 * their ladders.
 */
import { expect, test } from 'vitest';
import { ActionID, CRedDot, GameAction, leadTo, WealthDefine } from '#kit';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import type { ActTab } from '../../../render/activity/ManagerActFrame.ts';
import { limited } from './hubs.stand.ts';
import { limitedEvents, newServer } from './index.ts';
import { ManagerUpStarReturn } from './ManagerUpStarReturn.ts';

/** Tabs in sight; those with a dot end in "!". */
const tabs = (list: { array: readonly ActTab[] }) => list.array.map(({ tpl, dot }) => tpl.name + (dot ? '!' : ''));
/**
 * Level 25 is above the 20 that 升星有礼 asks for; a test passes less to have that tab withheld. The
 * heroes of 5 and 6 stars reach its first two goals. The sync comes last, so that it carries both
 * the level and the stars.
 */
function enter(level = 25) {
  const p = play(limitedEvents, limited);
  p.player.set(WealthDefine.WT_DENGJI, level);
  for (const star of [5, 6]) p.player.recruit(heroId(2009, star));
  p.sync();
  return p;
}

test('goals are claimed as often as they allow, or lead to where they are reached; the dots follow', () => {
  const p = enter();
  const went: number[] = [];
  GameAction.add({ [ActionID.Heroes]: () => went.push(ActionID.Heroes) });
  p.open();
  const { ui } = ManagerUpStarReturn.getMe();
  // Looks the button up at each call, since the rows change places as goals are claimed.
  const go = (row: number) => ui.listRwd.cell(row)?.ui.go;
  const rows = () => ui.listRwd.cells.slice(0, 3).map(({ ui: k }) => `${k.labPro.text} ${k.go.label}`);
  expect([tabs(p.ui.listTab), ui.labTickAct.text, rows()]).toEqual([
    ['升星有礼!', '限时累充', '培养礼包'],
    '剩余 6天23小时',
    ['已领取：0/3 领取', '进度：1/1 领取', '进度：0/1 前往'],
  ]);
  // The third row asks for 7 stars, which no hero has, so its button leads to the heroes.
  p.tap(go(2));
  // Three taps use up the goal for 5 stars, which allows three claims. It then leaves the top row
  // to the goal for 6, which the fourth tap claims, so the goals for 7, 8 and 9 are left in front.
  for (const row of [0, 0, 0, 0]) p.tap(go(row));
  expect([went, rows(), tabs(p.ui.listTab), CRedDot.tipType('RedEm_Limit')]).toEqual([
    [ActionID.Heroes],
    ['进度：0/1 前往', '进度：0/1 前往', '进度：0/1 前往'],
    ['升星有礼', '限时累充', '培养礼包'],
    false,
  ]);
});

test('what is paid on one tab lights the goals of another at once', () => {
  const p = enter();
  p.open(() => p.mgr.openTab((tab) => tab.name === '培养礼包'));
  p.player.pay(30);
  p.push('28.15', { packinfo: { rechargeindex: 1, boughttimes: 1 } });
  p.settle();
  expect(tabs(p.ui.listTab)).toEqual(['升星有礼!', '限时累充!', '培养礼包']);
});

test('the tab of an event that has ended meanwhile goes as it is chosen', () => {
  const p = enter();
  // The ladder lasts 3 days. This stops a minute short of its end, and the two minutes stepped
  // below lead past it while its tab is still in the list.
  p.step(3 * 86_400_000 - 60_000);
  p.nextDay(0);
  p.open();
  const before = tabs(p.ui.listTab);
  p.step(120_000);
  p.tap(p.ui.listTab.cell(1));
  p.settle();
  expect([before, tabs(p.ui.listTab)]).toEqual([
    ['升星有礼!', '限时累充', '培养礼包'],
    ['升星有礼!', '培养礼包'],
  ]);
});

test('tabs come with the level and go with their event; what is withheld closes the window', () => {
  const p = enter(10);
  // At level 10 the tab asked for is withheld, so the window opens with the others and a message
  // says so.
  p.open(() => p.mgr.OpenType(2, 18));
  expect([tabs(p.ui.listTab), p.lines]).toEqual([['限时累充', '培养礼包'], ['活动未开启']]);
  p.player.set(WealthDefine.WT_DENGJI, 25);
  p.step();
  p.tap(p.ui.listTab.cell(0));
  expect([tabs(p.ui.listTab), ManagerUpStarReturn.getMe().isOpen]).toEqual([['升星有礼!', '限时累充', '培养礼包'], true]);
  p.step(3 * 86_400_000);
  p.nextDay();
  expect([p.mgr.isOpen, ManagerUpStarReturn.getMe().isOpen]).toEqual([false, false]);
  p.open();
  expect(tabs(p.ui.listTab)).toEqual(['升星有礼!', '培养礼包']);
  // Blocking big type 2 takes away all the tabs this window has, so it closes and cannot be opened
  // again.
  p.push('28.122', { blocktypes: [2] });
  expect([p.mgr.isOpen, p.open()]).toEqual([false, false]);
});

test('a panel serves each window that has its tab', () => {
  const p = enter();
  const other = newServer();
  p.player.pay(30);
  p.sync();
  p.open(() => p.mgr.OpenType(2, 4));
  const rows = () => p.mgr.ui.boxContent.children.length;
  expect([rows(), CRedDot.tipType('RedEm_Kaifuhuodong')]).toEqual([1, true]);
  p.open(() => other.TurnOn());
  // The ladder panel has moved: it left the first box empty and now fills that of the other
  // window.
  expect([p.mgr.isOpen, rows(), other.ui.boxContent.children.length, tabs(other.ui.listTab)]).toEqual([false, 0, 1, ['超值累充!']]);
  other.TurnOff();
  p.open(() => p.mgr.OpenType(2, 4));
  // Through leadTo the first window comes back once the other is closed, and has to get the panel
  // back as well. Opened directly, as above, the other window just closed it.
  p.open(() => leadTo(() => other.TurnOn()));
  const led = rows();
  other.TurnOff();
  p.step(500);
  expect([led, p.mgr.isOpen, rows()]).toEqual([0, true, 1]);
});
