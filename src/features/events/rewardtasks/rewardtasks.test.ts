/*
 * Plays one day of tasks, claims the level they pay for, then checks the next day and the end of
 * the event.
 */
import { expect, test } from 'vitest';
import { ActionID, CRedDot, GameAction } from '#kit';
import '#stand/rows/index';
import { Deed, deeds } from '#stand/deeds';
import { play } from '#test/play';
import { MgrKaoShang, MgrKaoShangshop } from './MgrKaoShang.ts';
import './index.ts';
import { rewardTasks } from './rewardtasks.stand.ts';

test('tasks bring tokens, tokens bring levels; the next day the tasks begin anew', () => {
  const p = play(MgrKaoShang.getMe, rewardTasks);
  const shop = MgrKaoShangshop.getMe();
  for (const way of [ActionID.Campaign, ActionID.FID_Chouka, ActionID.FID_JingjiChang, ActionID.FID_HaoYou])
    GameAction.add({ [way]: () => {} });
  const tasks = () => p.ui.listTask.cells.map(({ ui: k }) => k.btnDraw.label).join(' ');
  // Two quick fights meet the second task; the daily login already meets the first.
  p.player.me.of(deeds).did(Deed.Quick, 2);
  p.sync();
  p.open();
  expect([tasks(), p.ui.label1.text, p.ui.progress.text]).toEqual(['领取 领取 前往 前往 前往', '0', '0/30']);
  // A claimed task moves to the end, so the first cell is the next one to claim. The limits 1 and
  // 2 give 10 + 20 = 30 tokens, just enough for the first level.
  for (const _ of [1, 2]) {
    p.tap(p.ui.listTask.cell(0)?.ui.btnDraw);
    p.settle();
  }
  expect([tasks(), p.ui.label1.text, CRedDot.tipType('RedEm_KAOSHANG1')]).toEqual(['前往 前往 前往 已领取 已领取', '1', true]);
  p.tap(p.ui.BtnGift);
  p.step(600);
  p.tap(shop.ui.ListRwd.cell(0)?.ui.btnCharge);
  p.step(600);
  expect([CRedDot.tipType('RedEm_KAOSHANG1'), CRedDot.tipType('RedEm_KAOSHANG')]).toEqual([false, false]);
  p.nextDay();
  p.open();
  // Yesterday's fights no longer count, so only the login is met.
  expect(tasks()).toBe('领取 前往 前往 前往 前往');
  p.tap(p.ui.BtnGift);
  // An empty list for type 50 must close the task window and the shop above it.
  p.push('28.20', { mainid: 50, infos: [] });
  expect([p.mgr.isOpen, shop.isOpen, p.lines.at(-1)]).toEqual([false, false, '已结束']);
});
