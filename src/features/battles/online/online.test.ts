/*
 * Plays the online-reward panel against its simulated server. One test lets the time run and
 * claims a step twice; the other pushes status messages by hand and reads what the manager makes
 * of them.
 */
import { expect, test } from 'vitest';
import { TblOnline, TplCoin } from '#gen/tables';
import { WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { fake, play } from '#test/play';
import { MgrOnlineRwd } from './MgrOnlineRwd.ts';
import './index.ts';
import { onlineServer } from './online.stand.ts';

sample(TplCoin, { id: 1, item: 701001, wealth: WealthDefine.WT_JINBI });

test('rewards come by and by, and are given once', () => {
  fake('SItemTips', { showTips: () => {} });
  const p = play(MgrOnlineRwd.getMe, onlineServer);
  p.open();
  const steps = () => p.ui.listRwd.cells.slice(0, 3).map(({ ui: k }) => [k.stage.text, k.LEDborder.visible]);
  expect(steps()).toEqual([
    ['00:01:00', false],
    ['5分钟', false],
    ['10分钟', false],
  ]);
  p.tap(p.ui.listRwd.cell(0));
  expect(p.player.amount(WealthDefine.WT_JINBI)).toBe(0);
  // The second step is due after 300 seconds, and with 238 left its label reads 00:03:58.
  for (let s = 0; s < 61; s++) p.step(1000);
  expect(steps().slice(0, 2)).toEqual([
    ['可领取', true],
    ['00:03:58', false],
  ]);
  // Tapped twice on purpose: the amount has to stay at 5000.
  p.tap(p.ui.listRwd.cell(0));
  p.tap(p.ui.listRwd.cell(0));
  expect([p.player.amount(WealthDefine.WT_JINBI), steps()[0], p.mgr.canShow()]).toEqual([5000, ['已领取', false], true]);
  // Here the 2 comes out as the tip for TAKEN, not as the second step.
  p.push('28.45', { prizeindex: 2 });
  expect(p.lines).toEqual(['奖励已领取']);
});
test('a server without periods has one list for every day', () => {
  sample(TblOnline, { id: 1, time: 60, rwd: '701001_5' }, { id: 2, time: 300, rwd: '701001_9' });
  const p = play(MgrOnlineRwd.getMe, onlineServer);
  // Read as bits: 2 is binary 10, step 1 taken; 6 is 110, steps 1 and 2 taken, which leaves
  // nothing to show.
  p.push('28.44', { onlinesec: 400, prizegotdata: 2 });
  expect(p.mgr.getrwdList().gotArr).toEqual([1]);
  p.push('28.44', { onlinesec: 400, prizegotdata: 6 });
  expect(p.mgr.canShow()).toBe(false);
  p.push('28.44', { onlinesec: 400, period: 99 }); // which has nothing to give
  expect(p.mgr.canShow()).toBe(false);
});
