/*
 * Plays the MgrInsDay window as a player would: it taps its buttons, pushes server messages and
 * steps the clock, then reads labels, sent commands and the told state. start() gives the tests a
 * player who wins his fights, and each test then sets the day's counts or the level it needs. The
 * first test runs one account through a whole day, so its steps build on each other and can't be
 * reordered. The other two check quick repeated taps and the levels of the tabs.
 */
import { expect, test, vi } from 'vitest';
import { CRedDot, clock, GlobalRef, TipBox, WealthDefine } from '#kit';
import { fights } from '#stand/fights';
import { lineUps } from '#stand/lineups';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import '../../battles/battle/index.ts';
import '../../battles/results/index.ts';
import '../../events/counting/counting.stand.ts';
import '../../events/counting/index.ts';
import '../../system/role/index.ts';
import './index.ts';
import { instances } from './instances.stand.ts';
import { MgrInsDay } from './MgrInsDay.ts';

const KINDS = [1, 2, 3, 4, 5, 6, 7, 8, 9];
/**
 * Won is set beforehand, so that a fight ends in victory whatever the line-up is worth. Level 25
 * lies above the 20 that the third tab asks for.
 */
function start() {
  const p = play(MgrInsDay.getMe, instances);
  for (const sign of [1003, 2001, 3001, 4001, 2003]) p.player.recruit(heroId(sign, 9), { lev: 60 });
  p.player.me.of(lineUps).arrange();
  p.player.set(WealthDefine.WT_DENGJI, 25);
  p.player.give({ wealth: WealthDefine.WT_YB, cnt: 1000 });
  p.player.me.of(fights).won = true;
  p.sync();
  p.open();
  return p;
}
test('a won difficulty is swept, first for nothing, then for money', () => {
  const p = start();
  const ask = vi.spyOn(TipBox, 'STip');
  // Reads the first two cells: the button's label where the button shows, else the text of what is
  // still required.
  const buttons = () => p.ui.listIns.cells.slice(0, 2).map(({ ui: k }) => (k.btnChlg.visible ? k.btnChlg.label : k.reqCP.text));
  expect([buttons(), p.ui.btnFree.disabled, CRedDot.tipType('RedEm_Fuben6')]).toEqual([['挑战', '未解锁'], true, true]);
  p.tap(p.ui.listIns.cell(0)?.ui.btnChlg);
  // Gives the fight up to 600 steps of 200 ms, two minutes of game time, and stops as soon as the
  // result window is open.
  for (let n = 0; n < 600 && !GlobalRef.LayJieSuan2?.isOpen; n++) p.step(200);
  expect(GlobalRef.LayJieSuan2?.isOpen).toBe(true);
  GlobalRef.LayJieSuan2?.TurnOff();
  p.open();
  expect([buttons()[0], p.ui.htmlTime.html]).toMatchObject(['扫荡', expect.anything()]);
  p.tap(p.ui.btnFree);
  expect([p.mgr.isOpen, p.state.told[0]]).toMatchObject([false, { nLevel: 1, nFree: 2, nBuy: 0 }]);
  p.player.welcome(8);
  p.sync();
  p.step(1000);
  p.open();
  p.tap(p.ui.btnAuto);
  p.state.enter(KINDS[0]!, 1, 1); // before he agrees, an earlier one is counted
  p.sync();
  // The second argument of the last question is what runs when the player agrees.
  ask.mock.lastCall?.[1]?.();
  p.settle();
  expect(p.state.told[0]?.nBuy).toBeGreaterThan(1);
  p.step(1000);
  p.open();
  p.tap(p.ui.listIns.cell(0)?.ui.btnChlg);
  expect(p.lines.at(-1)).toBe('今日次数已用完');
  p.push('13.50', { info: [{ type: 23 }] }); // all is cheaper today
  p.push('7.17', { datas: KINDS.map((nType) => ({ nType, nLevel: 3, nFree: 2 })) });
  p.settle();
  p.tap(p.ui.listIns.cell(2)?.ui.btnChlg);
  expect(ask.mock.lastCall?.[0]).toBe('是否花费63元宝扫荡一次？');
  // Taken before the meal is pushed, to be compared with the dot after it.
  const dots = [CRedDot.tipType('RedEm_Fuben6')];
  fake('p_Baozi', { getGamePlayTime: () => 9 });
  p.push('28.153', {});
  p.step(100);
  expect([...dots, CRedDot.tipType('RedEm_Fuben6')]).toEqual([false, true]); // a meal has brought more
  p.nextDay();
  p.settle();
  expect(p.state.told[0]).toMatchObject({ nFree: 0, nBuy: 0 });
});

test('two difficulties that are tapped at once take the last free attempt, and no money', () => {
  const p = start();
  p.push('7.17', { datas: KINDS.map((nType) => ({ nType, nLevel: 2, nFree: 1 })) });
  p.player.welcome(8);
  p.sync();
  p.sent();
  const [first, second] = p.ui.listIns.cells.map(({ ui: k }) => k.btnChlg);
  first?.tap?.({} as never); // the answers are still on their way
  clock.step(400);
  second?.tap?.({} as never);
  p.ui.btnFree.tap?.({} as never);
  // toMatchObject also compares the length of an array, so a second command from the other two
  // taps would fail here.
  expect(p.sent()).toMatchObject([['7.18', { nLevel: 1 }]]);
});

test('each kind opens at its level', () => {
  const p = start();
  fake('s_SomeMgr', { GetVCnt: () => 0 });
  // Level 16 is enough for the second tab but short of the third, so the last tap leaves index 1
  // selected.
  p.player.set(WealthDefine.WT_DENGJI, 16);
  p.settle();
  p.tap(p.ui.tabIns.cell(1));
  expect(p.ui.tabIns.selectedIndex).toBe(1);
  p.tap(p.ui.tabIns.cell(2));
  expect([p.ui.tabIns.selectedIndex, p.lines.at(-1)]).toEqual([1, '20级开启']);
});
