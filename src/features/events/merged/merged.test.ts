/*
 * Plays the events of merged servers through their hub: the goals for points, the return for a
 * top-up and the present. One payment at the start serves both of the first two, and the next day
 * shows that the top-up is counted by the day.
 */
import { expect, test } from 'vitest';
import '#stand/rows/index';
import { play } from '#test/play';
import { mergedServers } from '../hubs/index.ts';
import { ManagerHefuReward } from './ManagerHefuReward.ts';
import { MgrHFTarAC } from './MgrHFTarAC.ts';
import { MgrMerageSvrHuikui } from './MgrMerageSvrHuikui.ts';
import './index.ts';
import { merged } from './merged.stand.ts';

test('goals are shown one after the other; the day after it was claimed, a top-up counts anew', () => {
  const p = play(mergedServers, merged);
  const target = MgrHFTarAC.getMe();
  const back = MgrMerageSvrHuikui.getMe();
  // Without any deeds the points come from the payment alone: 35, enough for the first goal but
  // not for the second.
  p.player.pay(35);
  p.sync();
  p.open(() => p.mgr.OpenType(3, 50));
  expect(target.ui.labJifen.text).toBe('35/30');
  p.tap(target.ui.lisgRwd.cell(0)?.ui.btnGet);
  expect(target.ui.labJifen.text).toBe('35/100');
  p.push('28.22', { mainid: 3, subid: target.act.tpl.mainID }); // which tells no line
  expect(target.ui.labJifen.text.split('/')[0]).toBe('35');
  p.open(() => p.mgr.OpenType(3, 56));
  p.tap(back.ui.btnGet);
  expect([back.ui.btnGet.label, back.ui.labRmb.text]).toEqual(['已领取', '已累计充值：10/10元']);
  // The claim and the sum paid belong to the day before, so the button leads to paying again.
  p.nextDay();
  p.open(() => p.mgr.OpenType(3, 56));
  expect([back.ui.btnGet.label, back.ui.labRmb.text]).toEqual(['前往充值', '已累计充值：0/10元']);
  p.open(() => p.mgr.OpenType(3, 55));
  p.tap(ManagerHefuReward.getMe().ui.btnGet);
  expect(ManagerHefuReward.getMe().ui.btnGet.label).toBe('已领取');
});
