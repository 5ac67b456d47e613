/*
 * Follows one player through the first free round, from drawing a set to owning its ten heroes.
 * The same button draws at first and opens the set once it is known, which is why btn1 is tapped
 * again and again.
 */
import { expect, test } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { CRedDot, EntityCardMgr, GlobalData, stageMgr } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { freeSummon } from './free.stand.ts';
import { FreeSet, MgrSummonFree } from './MgrSummonFree.ts';

test('a set is drawn, looked at and taken once the stage is reached; then the next round begins', () => {
  const p = play(MgrSummonFree.getMe, freeSummon);
  const set = FreeSet.getMe();
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.step(1000);
    p.tap(node);
    p.step(1000);
  };
  p.open();
  expect([p.ui.rounds.text, CRedDot.hasSender(p.mgr, 'RedEm_MZhaohuan3')]).toEqual(['第1轮 / 共5轮', true]);
  tap(p.ui.btn1);
  expect([set.isOpen, p.ui.Card1.visible, p.ui.Card2.visible]).toEqual([false, true, false]);
  tap(p.ui.btn1);
  expect([set.ui.listItems.array.length, set.ui.btnGet.disabled]).toEqual([10, true]);
  set.TurnOff();
  GlobalData.NowStageId = 61;
  tap(p.ui.btn1);
  tap(set.ui.btnGet);
  // A refusal must neither close the screen nor hand out heroes.
  p.push('3.136', { thecode: 1 });
  p.settle();
  expect([p.mgr.isOpen, EntityCardMgr.getMe().Cards.length]).toEqual([true, 0]);
  // The question was opened with a wait of 5, so six seconds pass before its button is tapped.
  p.step(6000);
  tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  expect([p.mgr.isOpen, set.isOpen, EntityCardMgr.getMe().Cards.length, p.mgr.m_CurRounds]).toEqual([false, false, 10, 2]);
});
