import { expect, test } from 'vitest';
import { ActionID, CRedDot, GameAction, PlatformInterface, set, WealthDefine } from '#kit';
import { achievements } from '#stand/achievements';
import { Deed, deeds } from '#stand/deeds';
import { stand } from '#stand/feature';
import '#stand/rows/index';
import { play } from '#test/play';
import { MgrDailyTask } from './MgrDailyTask.ts';
import { targets } from './targets.stand.ts';

/**
 * The window needs both features. The targets are asked for without using the result, and the
 * state is that of achievements, which is why a test can read p.state.points.
 */
const all = stand((me) => {
  me.of(targets);
  return { state: me.of(achievements) };
});
/**
 * Each kind given is done three times. Level 9 is one short of the 10 at which achievements open,
 * and the last test relies on that.
 */
function start(...did: number[]) {
  const p = play(MgrDailyTask.getMe, all);
  /** What the buttons in sight say. */
  const rows = () =>
    p.ui.listTask.cells.map(({ ui: k }) => `${k.labDesc.text} ${k.labProgress.text} ${k.btnGet.visible ? k.btnGet.label : '-'}`);
  GameAction.add({ [ActionID.Campaign]: () => {} });
  p.player.set(WealthDefine.WT_DENGJI, 9);
  for (const kind of did) p.player.me.of(deeds).did(kind, 3);
  p.sync();
  p.open();
  return { ...p, rows };
}

test('targets are claimed, their points open a chest, and the next day all is fresh', () => {
  const p = start(Deed.Idle, Deed.Recruit);
  expect([p.rows().slice(0, 4), CRedDot.tipType('RedEm_DTask1')]).toEqual([
    ['登录游戏 1/1 领取', '领取挂机收益 3/3 领取', '招募英雄 1/1 领取', '快速战斗（15级起） 0/1 前往'],
    true,
  ]);
  // A claimed target leaves the top of the list, so tapping cell 0 three times claims three
  // different targets, worth 40 points together.
  for (let n = 0; n < 3; n++) p.tap(p.ui.listTask.cell(0)?.ui.btnGet);
  expect([p.ui.labProRwd.text, p.rows()[0], CRedDot.tipType('RedEm_DTask2')]).toEqual(['40', '快速战斗（15级起） 0/1 前往', true]);
  p.tap(p.ui.listRwd.cell(0)?.ui.btnRwd);
  // The second tap finds the chest already open and brings only the message, so the dot has to be
  // out afterwards.
  p.tap(p.ui.listRwd.cell(0)?.ui.btnRwd);
  expect([p.lines.at(-1), CRedDot.tipType('RedEm_DTask1')]).toEqual(['奖励已领取', false]);
  p.nextDay();
  p.settle();
  expect([p.rows()[0], p.ui.labProRwd.text]).toEqual(['登录游戏 1/1 领取', '0']);
  p.tap(p.ui.listTask.cell(0)?.ui.btnGet);
  // The message names no group: the counts and claims in the list fall back to nothing, while the
  // 10 points just earned remain.
  p.push('9.12', { infos: [] });
  expect([p.ui.listTask.array.some(({ val, got }) => val || got), p.ui.labProRwd.text]).toEqual([false, '10']); // what the server leaves out stays
});

test('a film claims a target once more, a few times a day', () => {
  const p = start(Deed.Idle);
  // Looks for the claimed target on every call, because its place in the list and its cell may
  // change between two steps.
  const last = () => p.ui.listTask.cell(p.ui.listTask.array.findIndex(({ got }) => got))?.ui;
  // The film counts as watched at once, since the platform's call is replaced by one that runs the
  // reward directly.
  set(PlatformInterface.getMe(), { CanShowAD: true, ShowPlatAD: (_: number, __: string, earned: () => void) => earned() });
  p.tap(p.ui.listTask.cell(0)?.ui.btnGet);
  // Claimed targets stand further down, so the list is scrolled to bring that one into a cell that
  // can be tapped.
  p.ui.listTask.scrollTo(99);
  p.step(500);
  p.tap(last()?.btnAD);
  expect([last()?.btnAD.visible, last()?.imgGet.visible, p.mgr.TaskLeftCnt]).toEqual([false, true, 2]);
});

test('achievements open at a level, and show the next step of each', () => {
  const p = start();
  p.tap(p.ui.tabTask.items[2]);
  expect([p.lines, p.ui.tabTask.selectedIndex, p.ui.tasktest.text]).toEqual([['等级达到10级开启'], 0, '每日目标']);
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.sync();
  p.tap(p.ui.tabTask.items[2]);
  expect([p.rows()[0], CRedDot.tipType('RedEm_DTask3')]).toEqual(['等级达到10级 10/10 领取', true]);
  p.tap(p.ui.listTask.cell(0)?.ui.btnGet);
  expect([p.rows()[0], p.state.points]).toEqual(['等级达到20级 20/20 领取', 10]);
  // Level 200 leaves the level no longer the obstacle. After two more claims the next step is held
  // back by achievement points, so its button names the lock and neither tip nor dot is lit.
  p.player.set(WealthDefine.WT_DENGJI, 200);
  p.sync();
  for (let n = 0; n < 2; n++) p.tap(p.ui.listTask.cell(0)?.ui.btnGet);
  const step = p.ui.listTask.cells.find(({ ui: k }) => k.labDesc.text.startsWith('等级达到'));
  p.tap(step?.ui.btnGet);
  expect([step?.ui.btnGet.label, p.lines.at(-1), step?.ui.imgTip.visible]).toEqual(['未解锁', '达到80成就点解锁', false]);
  expect(CRedDot.tipType('RedEm_DTask3')).toBe(false);
});
