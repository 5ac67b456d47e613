/*
 * Checks the line-up conditions by themselves, and then the dungeon's screens against the server
 * side from dungeon.stand.ts. The screen tests start with play, write progress straight into the
 * server's state where they need it, and call sync so that the client learns of it. They then tap
 * real buttons and let time pass with step, because maps slide and lands load over time. What they
 * compare is the state on both sides and what the cells hold.
 */
import { expect, test, vi } from 'vitest';
import { TblGem, TblGemStar, TblIns } from '#gen/tables';
import { CRedDot, device, type FightResult, LayJieSuan2, LineUpEditor, row, rows } from '#kit';
import { fights } from '#stand/fights';
import { map } from '#stand/land';
import { lineUps } from '#stand/lineups';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { type FilesByPath, TestDevice } from '#test/device';
import { fake, play } from '#test/play';
import '../../battles/battle/index.ts';
import { gemDungeon } from './dungeon.stand.ts';
import { field } from './index.ts';
import { LayGemChallenge } from './LayGemChallenge.ts';
import { LayGemDayReward } from './LayGemDayReward.ts';
import { MgrGemIns } from './MgrGemIns.ts';
import { starsOf, suits } from './stages.ts';

/**
 * The two heroes differ in camp, job and stars, so each condition below counts one of them at
 * most, apart from the one that asks for nothing.
 */
const SHU = { Camp: 1, job: 1, Star: 5 };
const HEALER = { Camp: 0, job: 3, Star: 13 };
// The numbers are con1, con1Parm and con1Type. For the healers, 9 means job 9 - 6 = 3, which one
// hero has; type 1 asks for at most 0, so it fails. Type 7 has no comparison and counts as not
// met.
test.each([
  ['of Shu, whom the table calls 0', 0, 1, 2, true],
  ['of Wei, whom it calls 1', 1, 1, 0, true],
  ['healers at most', 9, 0, 1, false],
  ['thirteen stars at least', 13, 1, 2, true],
  ['nothing is asked', 14, 9, 0, true],
  ['an unknown comparison', 0, 1, 7, false],
])('a condition counts the heroes: %s', (_, con1, con1Parm, con1Type, met) => {
  expect(suits({ con1, con1Parm, con1Type }, [SHU, HEALER])).toBe(met);
});

test('a chapter is played through, its three kinds of rewards are claimed, and a defeat has the hub be quiet', () => {
  const p = play(MgrGemIns.getMe, gemDungeon);
  const rewards = LayGemDayReward.getMe();
  // Counts the rewards in the tab on show that wait to be claimed.
  const dots = () => rewards.ui.listRwd.array.filter(({ got, can }) => can && !got).length;
  fake('s_ShopMgr', {});
  for (const sign of [2001, 2004, 1003]) p.player.recruit(heroId(sign, 5), { lev: 60 });
  p.player.me.of(fights).won = true;
  p.player.me.of(lineUps).arrange();
  p.settle();
  expect([p.mgr.curIns, p.mgr.CurStarCnt]).toEqual([1, 0]);
  p.open();
  const stage = rows(TblGem)[0]!;
  p.open(() => LayGemChallenge.getMe().open({ tpl: stage, done: 0, open: true }));
  p.tap(LayGemChallenge.getMe().ui.btnCha);
  p.step(500);
  const editor = LineUpEditor.getMe();
  p.tap(editor.ui.btnAuto);
  p.tap(editor.ui.btnSave);
  expect([p.mgr.curIns, p.state.firsts, starsOf({ done: p.state.done.get(1)! }) > 0]).toEqual([2, 1, true]);
  // The result window's class is not exported, so the spy on the inherited OpenLay is the way to
  // get hold of it: contexts[0] is the object of the first call. It must be in place before the
  // fight is ended.
  const won = vi.spyOn(LayJieSuan2.prototype, 'OpenLay');
  field().CheckPlayEnd();
  p.settle();
  p.step(20_000); // it stays until he leaves it
  p.tap((won.mock.contexts[0] as LayJieSuan2).ui.btnDone);
  p.step(1000);
  expect(p.mgr.isOpen).toBe(true);

  // Gives chapter 1 all its stars on the server: six stages with three make 18, and stage 7 is
  // next.
  for (const { index } of rows(TblGem, { chapter: 1 })) p.state.done.set(index, 2 ** 31 + 7);
  p.sync();
  expect([p.mgr.curIns, p.mgr.CurStarCnt]).toEqual([7, 18]);
  p.open(() => rewards.Open(p.mgr, 0));
  for (const tab of [0, 1, 2]) {
    rewards.ui.tabRwd.selectedIndex = tab;
    // Taken before the claim, so that the difference shows that exactly one reward went. At 18
    // stars three star rewards are waiting, and the first cell holds the lowest, at 6.
    const waiting = dots();
    p.step(500);
    p.tap(rewards.ui.listRwd.cell(0)?.ui.btn);
    expect([tab, waiting - dots()]).toEqual([tab, 1]);
  }
  // Chapter 1 is the bit 1 << 1, hence 2.
  expect(p.state).toMatchObject({ chapters: 2, stars: [rows(TblGemStar)[0]!.index] });
  expect(p.state.daily).not.toBe(0);
  const calls = () => CRedDot.hasSender(p.mgr, 'RedEm_BaoshiIns');
  const before = calls();
  // The star rewards at 12 and 18 are still unclaimed, so the dot would stay on; only the defeat
  // turns it off.
  field().FightRet({ thecode: 0, win: false, items: [] } as unknown as FightResult, row(TblIns, stage.insID)!);
  expect([before, calls()]).toEqual([true, false]);
});

test('whoever turns to another chapter and back finds all its stages, and may tap them', () => {
  device.loader = new TestDevice({ 'tile/maps/gem_1.json': map('gem_1'), 'tile/maps/gem_2.json': map('gem_2') }).loader;
  const p = play(MgrGemIns.getMe, gemDungeon);
  // With twelve stages passed the screen opens at chapter 3. Going to 2 and then to 1 uses both
  // maps in turn, so the last one shown is a map that held another chapter before.
  for (const { index } of [...rows(TblGem, { chapter: 1 }), ...rows(TblGem, { chapter: 2 })]) p.state.done.set(index, 2 ** 31 + 7);
  p.sync();
  p.open();
  for (const chapter of [2, 1]) {
    p.tap(p.ui.listSelect.cell(chapter - 1)?.ui.btnChapter);
    // Longer than the slide of 300, so the old map is hidden by now and visibility tells which of
    // the two is in front.
    p.step(500);
  }
  const land = p.ui.boxMap1.visible ? p.ui.map1 : p.ui.map2;
  // Markers are put on the land in the order of the stages, so the last one is stage 6.
  p.tap(land.itemLayer.children.findLast((node) => 'dataSource' in node));
  expect(LayGemChallenge.getMe().m_Data?.tpl).toMatchObject({ index: 6 });
});
test('a chapter whose land did not load at first has its stages as soon as it does', () => {
  const files: FilesByPath = {};
  device.loader = new TestDevice(files).loader;
  const p = play(MgrGemIns.getMe, gemDungeon);
  p.open();
  p.step(1000);
  // The loader holds this same object, so the file can be found from here on, though the first
  // attempt went without it.
  files['tile/maps/gem_1.json'] = map('gem_1');
  p.mgr.TurnOff();
  p.open();
  for (let n = 0; n < 9; n++) p.step(500);
  const land = p.ui.boxMap1.visible ? p.ui.map1 : p.ui.map2;
  p.tap(land.itemLayer.children.find((node) => 'dataSource' in node));
  expect(LayGemChallenge.getMe().isOpen).toBe(true);
});
test('the chapters are there from the one that the player is in', () => {
  const p = play(MgrGemIns.getMe, gemDungeon);
  // 42 stages are seven full chapters, so stage 43 is next and chapter 8 is chosen. Cells count
  // from 0, hence cell 7.
  for (const { index } of rows(TblGem)) if (index <= 42) p.state.done.set(index, 2 ** 31 + 7);
  p.sync();
  p.open();
  expect(p.ui.listSelect.cell(7)?.dataSource).toMatchObject({ chapter: 8, chosen: true });
});
