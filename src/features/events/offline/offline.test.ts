/*
 * Checks who may open the platform's event and when its icon comes and goes. Each invitation
 * replaces the device's request with a prepared answer and pushes 2.47, which makes the window
 * ask.
 */
import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import { device, GlobalData } from '#kit';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import { OffLineHDTips } from './OffLineHDTips.ts';
import './index.ts';
import './offline.stand.ts';

test('only whom the platform invites may look, and only while it does', async () => {
  const SetButtonStateMainLay = vi.fn();
  fake('s_HDEntry', { SetButtonStateMainLay });
  const p = play(OffLineHDTips.getMe, player);
  const invite = async (more: object) => {
    const data = { lv: 1, opendays: 1, historyRmb: 499, opendate: 0, closedate: 2e9, ...more };
    device.request = async () => JSON.stringify({ data });
    p.push('2.47');
    // The query runs on after the push; this wait lets its answer be stored before CanOpen is
    // read.
    await new Promise(setImmediate);
    return p.mgr.CanOpen();
  };
  expect(p.mgr.CanOpen()).toBe(false);
  // 4990 counts as 499, which just meets the default invitation and misses the one that wants 500.
  p.push('9.10', { nMoney: 4990 });
  expect([await invite({}), await invite({ historyRmb: 500 }), await invite({ lv: 999 }), await invite({ closedate: 1e9 })]).toEqual([
    true,
    false,
    false,
    false,
  ]);
  const now = GlobalData.SvrSecs;
  // The first step of 61 seconds passes the opening, the second passes the closing, so the icon
  // goes on and then off by timer alone.
  await invite({ opendate: now + 60, closedate: now + 120 });
  const icon = () => {
    p.step(61_000);
    return SetButtonStateMainLay.mock.lastCall?.[1];
  };
  expect([icon(), icon()]).toEqual([true, false]);
  await invite({});
  // An empty answer can't be read, so the earlier invitation holds and the window still opens.
  device.request = async () => '';
  p.push('2.47');
  p.open();
  expect([p.ui.ListCost.array.length, p.ui.ListCost.cell(0)?.ui.listItem.cell(0)?.ui.nameCnt.text]).toEqual([10, '元宝*1000']);
});
