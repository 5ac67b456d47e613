import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, WealthDefine } from '#kit';
import { play } from '#test/play';
import { MgrTotLogonPrize } from './index.ts';
import { logins } from './login.stand.ts';

test('each day brings something once', () => {
  const p = play(MgrTotLogonPrize.getMe, logins);
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.open();
  const first = () => p.ui.listDays.cell(0)?.ui.btnDone;
  expect([first()?.label, CRedDot.tipType('RedEm_RK1')]).toEqual(['领取', true]);
  for (let day = 1; day <= 7; day++) p.tap(first());
  expect([first()?.label, CRedDot.tipType('RedEm_RK1')]).toEqual(['已领取', false]);
});
