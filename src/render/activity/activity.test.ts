import { expect, test } from 'vitest';
import { TplActivityMain, TplActivitySub, TplRmb } from '#gen/tables';
import { kaifuzhuUI, ShakeOnceUI } from '#gen/ui';
import { CRedDot, once, WealthDefine } from '#kit';
import { events, openEvents } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { play } from '#test/play';
import { LayGotItm } from '../dialogs/LayGotItm.ts';
import { RankWindow } from '../people/RankWindow.ts';
import { entryOf } from './ActEntry.ts';
import type { ActWindow } from './ActWindow.ts';
import { ManagerActFrame, MgrSingleActBase } from './ManagerActFrame.ts';
import { ManagerActivity } from './ManagerActivity.ts';
import { tradesOf } from './trades.ts';

sample(
  TplActivityMain,
  { mainID: 900, type: 77, rankID: 2, name: '主' },
  { mainID: 901, type: 77, hook: 900, rankID: 1 },
  { mainID: 902, type: 77, hook: 900, rankID: 5 },
  { mainID: 903, type: 77, rankID: 1, name: '旁' },
  { mainID: 950, type: 78, openDay: 2 },
  { mainID: 951, type: 78, startT: '2023-11-15-6-13' },
);
sample(
  TplActivitySub,
  ...[1, 2, 3].map((subID) => ({ id: subID, mainID: 950, subID, limitCnt: 3, param3: 2, param1: 10, rwd0: '701001:1' })),
);
sample(TplRmb, { id: 5, limitCnt: 3 }, { id: 6, limitCnt: -1 });
openEvents({ 901: {}, 902: {}, 903: {}, 950: { days: 0.04 }, 951: { days: 0.04 } });

const Window = once(() => new ManagerActFrame(kaifuzhuUI, { big: [77], dot: 'RedEm_Limit' }));
class Single extends MgrSingleActBase<object> {
  static getMe = once(() => new Single(ShakeOnceUI, { big: [78], dot: 'RedEm_HB1' }));
  drawn = 0;
  override DrawUI() {
    this.drawn++;
  }
}

test('events that belong to another one stand on its tab, in the order of their rows', () => {
  const p = play(Window, events);
  p.open();
  expect(p.ui.listTab.array.map((t) => t.tpl.name)).toEqual(['旁', '主']);
  p.push('28.20', {
    mainid: 77,
    infos: [
      { subid: 902, isopen: true, hasdot: true },
      { subid: 12345, isopen: true },
    ],
  });
  expect(p.ui.listTab.array.map((t) => [t.tpl.name, t.dot])).toEqual([['主', true]]);
});

test('a window that opens again has its tabs before the server tells them anew', () => {
  const p = play(Window, events);
  p.open();
  p.mgr.TurnOff();
  p.slowly(() => p.open());
  expect(p.ui.listTab.selectedIndex).toBe(0);
});

test('what is withheld while somebody plays is gone at once, with its dot, and comes back', () => {
  const afterOthers = () => ManagerActivity.getMe() && Window(); // as in the whole game
  const p = play(afterOthers, events);
  const listed = () => {
    const lit = CRedDot.tipType('RedEm_Limit');
    p.slowly(() => p.open());
    const names = p.ui.listTab.array.map(({ tpl }) => tpl.name);
    p.settle();
    return [names, lit];
  };
  p.open();
  p.push('28.20', { mainid: 77, infos: [902, 903].map((subid) => ({ subid, isopen: true, hasdot: subid === 902 })) });
  p.push('28.122', { blockids: [900] });
  expect([p.mgr.isOpen, listed()]).toEqual([false, [['旁'], false]]);
  p.push('28.122', {});
  expect(listed()[0]).toEqual(['旁', '主']);
});

test('what the server calls for after it has listed the events keeps its dot until the player looks', () => {
  const p = play(Window, events);
  const isLit = () => CRedDot.tipType('RedEm_Limit');
  p.open();
  p.mgr.TurnOff();
  p.push('28.10', { dottype: 1, values: [77] });
  p.player.set(WealthDefine.WT_DENGJI, 2);
  p.settle();
  p.mgr.setActTip(903, false);
  p.push('28.122', { blockids: [950] }); // that is another window's
  const before = isLit();
  p.open();
  expect([before, isLit()]).toEqual([true, false]);
});

test('a window of one event has no dot while that is withheld', () => {
  const p = play(() => ManagerActivity.getMe() && Single.getMe(), events);
  p.open();
  const lit = [[], [950, 951], []].map((blockids) => {
    p.push('28.122', { blockids });
    p.push('28.10', { dottype: 1, values: [78] });
    return CRedDot.tipType('RedEm_HB1');
  });
  expect(lit).toEqual([true, false, true]);
});

test('a page stands among the events; a window that has lost its last tab closes', () => {
  const p = play(Window, events);
  const page = Single.getMe();
  const open = { is: true };
  p.mgr.addPages({ name: '页', btnRes: '', rankID: 0, panel: () => page, offered: () => open.is });
  p.open(() => p.mgr.openTab((tab) => tab.name === '页'));
  expect([p.ui.listTab.array.map((t) => t.tpl.name), page.isOpen]).toEqual([['页', '旁', '主'], true]);
  open.is = false;
  p.push('28.20', { mainid: 77, infos: [] });
  expect([p.mgr.isOpen, page.isOpen, p.lines]).toEqual([false, false, ['已结束']]);
});

test.each([
  ['others keep its window open', Window, 77, [[902, 903], [902]], true],
  ['it was the last one there', Window, 77, [[902, 903], []], false],
  ['it had a window of its own', Single.getMe, 78, [[950], []], false],
] as const)('what an event has led to closes when it ends, but for what was won there: %s', (_, get, mainid, [before, after], stays) => {
  const p = play(get as () => ActWindow, events);
  const popup = RankWindow.getMe();
  const isSeen = (open: readonly number[]) => {
    p.push('28.20', { mainid, infos: open.map((subid) => ({ subid, isopen: true })) });
    return [popup.isOpen, p.mgr.isOpen];
  };
  p.open();
  popup.open({ entries: [], own: { rank: 0, val: 0 } });
  const first = isSeen(before);
  LayGotItm.getMe().OpenLay([{ id: 701001, cnt: 1 }]);
  expect([first, isSeen(after), LayGotItm.getMe().isOpen]).toEqual([[true, true], [false, stays], true]);
});

test('a tab that has led the player away shows its page the next time', () => {
  const p = play(Window, events);
  const page = Single.getMe();
  const leads = { away: true };
  page.detour = () => {
    if (leads.away) p.mgr.TurnOff();
    return leads.away;
  };
  p.mgr.addPages({ name: '页', btnRes: '', rankID: 0, panel: () => page });
  const open = () => p.open(() => p.mgr.openTab((tab) => tab.name === '页'));
  open();
  leads.away = false;
  open();
  page.detour = () => false;
  expect([p.mgr.isOpen, page.isOpen]).toEqual([true, true]);
});

test('whoever comes back to the window of an event is told anew how he stands', () => {
  const p = play(Single.getMe, events);
  p.open();
  RankWindow.getMe().open({ entries: [], own: { rank: 0, val: 0 } });
  p.sent();
  RankWindow.getMe().TurnOff();
  p.settle();
  expect(p.sent().map(([cmd]) => cmd)).toEqual(['28.11', '28.21']);
});

test.each([Window, Single.getMe])('a window that a link opens while it has no event says so, and closes', (get) => {
  const p = play<ActWindow, object>(
    get,
    stand(() => ({ state: {}, on: { '28.11': ({ mainid }, _, push) => push('28.20', { mainid, infos: [] }) } })),
  );
  p.open();
  p.settle();
  expect([p.mgr.isOpen, p.lines]).toEqual([false, ['活动未开启']]);
});

test('a single window shows the first event of its type, and closes when that is over', () => {
  const p = play(Single.getMe, events);
  p.open();
  p.push('28.22', { mainid: 78, subid: 951 });
  expect([p.mgr.act?.tpl.mainID, p.mgr.drawn]).toEqual([950, 1]);
  p.step(3600_000);
  p.settle();
  expect([p.mgr.isOpen, p.lines]).toEqual([false, ['已结束']]);
});

test('an event that is over asks once what is open, however often it is told', () => {
  const p = play(Single.getMe, events);
  const over = () => p.push('28.22', { mainid: 78, subid: 950, begintime: Math.floor(p.player.me.now) - 8 * 86_400, duretime: 7 });
  p.open();
  p.sent();
  for (const _ of [1, 2, 3]) over();
  p.step(2000);
  expect(p.sent().map(([cmd]) => cmd)).toEqual([]);
});

test('of what may be had several times the count speaks, a mark only of what is had once; in a shop it means that nothing is left', () => {
  play(ManagerActivity.getMe, events);
  const act = entryOf(950)!;
  act.take({
    mainid: 78,
    subid: 950,
    awardedBit: 5,
    infos: [1, 2, 3].map((subid) => ({ subid, nAwardedTime: [1, 3, 0][subid - 1] })),
  } as never);
  expect([act.goals(), act.goals(0, { whole: true })].map((goals) => goals.map(({ got, num }) => [got, num]))).toEqual([
    [
      [true, undefined],
      [false, undefined],
      [true, undefined],
    ],
    [
      [false, 3],
      [true, 3],
      [false, 3],
    ],
  ]);
  expect([tradesOf(act), tradesOf(act, { marks: true })].map((trades) => trades.map(({ bought }) => bought))).toEqual([
    [1, 3, 1],
    [3, 3, 3],
  ]);
});

test('packs are counted, and events begin by the server time', () => {
  const { push, mgr } = play(ManagerActivity.getMe, events);
  push('28.15', { packinfo: { rechargeindex: 6, boughttimes: 2 } });
  push('28.15', { packinfo: { rechargeindex: 5, boughttimes: 2 } });
  expect([5, 6, 7].map((pack) => mgr.getGiftChargeNum(pack))).toEqual([2, 0, 0]);
  expect(mgr.getOATime(951)).toBeCloseTo(20_000, -2);
});
