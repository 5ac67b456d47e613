/*
 * Checks the manual and its bubble together, played against manualServer. The tables are amended
 * once before the tests, so that two pages and two achievements have known conditions; start()
 * then brings a player of a given level into the game, and each test goes on from there. The gate
 * and city modules are imported for their side effects alone. Level 5 is the default, at which the
 * manual opens while function 60 is still closed.
 */
import { beforeAll, expect, test } from 'vitest';
import { TblAch, TblShouCe, TplFuncOpen } from '#gen/tables';
import { ActionID, CRedDot, FlowTextUtils, GameAction, GlobalRef, mayEnter, WealthDefine } from '#kit';
import { amend, sample } from '#stand/pack';
import { fake, play } from '#test/play';
import '../gate/index.ts';
import '../city/index.ts';
import { BubbleShouce } from './BubbleShouce.ts';
import './index.ts';
import { MgrSysGuideMain } from './MgrSysGuideMain.ts';
import { manualServer } from './manual.stand.ts';

beforeAll(() => {
  amend(TplFuncOpen, { funcID: 137, dwOpenLevel: 5 }, { funcID: 58, funcName: '招募' });
  amend(TplFuncOpen, { funcID: 60, funcName: '竞技场', dwOpenLevel: 14, daysOpen: 2 });
  amend(TplFuncOpen, { funcID: 5, dwOpenLevel: 12 });
  sample(
    TblAch,
    { index: 101, type: 6, cnt4Cpl: 10, name: '等级达到10级', pointlock: 50 },
    { index: 301, type: 12, cnt4Cpl: 200000, name: '英雄&0&', gameactionID: ActionID.Heroes },
  );
  // An empty action is enough to give target 301 a way, and so a visible btnGo; its guide is 0.
  GameAction.add({ [ActionID.Heroes]: () => {} });
  // 101_7 is target 101 with guide 7. Sort -1 puts page 58 ahead of the open ones, and sort 0 puts
  // page 60 ahead of the closed ones.
  amend(TblShouCe, { funId: 60, type: 3, sort: 0, task: '301' }, { funId: 58, type: 1, sort: -1, task: '301|101_7' });
});
const start = (level = 5) => {
  const p = play(MgrSysGuideMain.getMe, manualServer);
  GlobalRef.s_FOpen?.FunOK(0);
  GlobalRef.s_HDEntry?.HideByOrder(p, true);
  GlobalRef.s_HDEntry?.HideByOrder(p, false);
  p.player.set(WealthDefine.WT_DENGJI, level);
  p.enter();
  p.settle();
  return p;
};

test('a function that has opened is pointed at once, and its page comes first', () => {
  const p = start();
  const bubble = BubbleShouce.getMe();
  expect(bubble.ui.htmltip.source).toContain('招募');
  p.tap(bubble.ui.btnBub);
  expect([bubble.isOpen, p.mgr.isOpen, p.ui.listItm.cells.slice(0, 2).map(({ ui: k }) => k.labItmName.text)]).toEqual([
    false,
    true,
    ['招募', '竞技场'],
  ]);
  p.mgr.TurnOff();
  p.settle();
  expect(bubble.isOpen).toBe(false);
});

test('of all that has opened, the last is news', () => {
  start(35);
  expect(BubbleShouce.getMe().ui.htmltip.source).toContain('坐骑');
});
test('nobody is pointed at a function to which he has found the way', () => {
  start();
  FlowTextUtils.silently(() => mayEnter(58)); // a tab only asks whether it is locked
  // Read now, by value, because the second mayEnter closes the bubble.
  const { isOpen } = BubbleShouce.getMe();
  mayEnter(58);
  expect([isOpen, BubbleShouce.getMe().isOpen]).toEqual([true, false]);
});

test('the manual fills when it opens to the player in play', () => {
  const p = start(4);
  expect([p.open(), p.mgr.tbshouce]).toEqual([false, []]);
  p.player.set(WealthDefine.WT_DENGJI, 5);
  p.settle();
  p.open();
  expect(p.ui.listItm.array).not.toEqual([]);
});

test('targets show how far the player is, and give their prize once', () => {
  const p = start();
  const target = (n: number) => p.ui.listTar.cell(n)?.ui;
  p.open();
  expect([target(0)?.labrate.text, target(0)?.btnGo.visible]).toEqual(['进度：0/20万', true]);
  p.player.set(WealthDefine.WT_DENGJI, 10);
  p.enter(); // a new login tells it all
  p.settle();
  // Target 101 asks for 10, so level 10 completes it, and it moves ahead of 301, which stood
  // first.
  expect([target(0)?.labrate.text, target(0)?.btnBuy.label, CRedDot.tipType('RedEm_SysGuide_WJ')]).toEqual(['进度：10/10', '领取', true]);
  p.tap(target(0)?.btnBuy);
  // Once its prize is taken it falls back behind 301, hence cell 1.
  expect([target(1)?.btnBuy.label, CRedDot.tipType('RedEm_SysGuide')]).toEqual(['已领取', false]);
});

test('a target that the client counts keeps its count when the server tells how far the player is', () => {
  fake('s_taskMap', {
    compArr2: (targets) => {
      for (const target of targets) if (target.achTarType === 12) Object.assign(target, { val: target.cnt4Cpl, canget: true });
      return targets;
    },
  });
  const p = start();
  p.open();
  // 5 of the 200000 that 301 asks for would undo canget if it replaced the count made by compArr2.
  p.push('9.45', { infos: [{ nIndex: 301, nVal: 5 }] });
  expect(p.ui.listTar.array[0]?.target).toMatchObject({ taskid: 301, canget: true });
});

test('a target of a closed function says what that waits for', () => {
  const p = start();
  p.open();
  p.tap(p.ui.tabSysGuide.items[3]);
  p.tap(p.ui.listTar.cell(0)?.ui.btnGo);
  // daysOpen 2 reads as day 3, since the text adds one; the level follows as it is.
  expect(p.lines).toEqual(['开服第3天，等级达到14级开启']);
});
