import { expect, test, vi } from 'vitest';
import { device, GameArguments, PlatformInterface } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { MgrHDAddToDesk } from './MgrHDAddToDesk.ts';
import { MgrHDFellow } from './MgrHDFellow.ts';
import { MgrHDVipService } from './MgrHDVipService.ts';
import { perks } from './perks.stand.ts';

/**
 * Keeps the last state told for each icon, so it has to be set up before the messages that switch
 * them.
 */
const icons = () => {
  const shown = new Map<number, boolean>();
  fake('s_HDEntry', { SetButtonStateMainLay: (id: number, on: boolean) => void shown.set(id, on) });
  return shown;
};
test('a shortcut on the desktop is made first, then it pays, for the favourites as well', () => {
  // Debug offers every perk, whatever flags the platform has.
  GameArguments.args.debug = 'true';
  const shown = icons();
  const p = play(MgrHDAddToDesk.getMe, perks);
  const channel = PlatformInterface.getMe();
  const AddDest = vi.spyOn(channel, 'AddDest');
  p.open();
  p.tap(p.ui.btnOper);
  // The first tap only asks for the shortcut: nothing is claimed and the window stays open.
  expect([AddDest.mock.calls.length, p.state.got, p.mgr.isOpen]).toEqual([1, [], true]);
  channel.Added2Desk = true;
  p.mgr.Redraw();
  p.tap(p.ui.btnOper);
  p.step(100);
  // Icons 50 and 51 share reward 1, so one claim removes both; 49 has a reward of its own and
  // stays.
  expect({ got: p.state.got, open: p.mgr.isOpen, favourites: shown.get(50), desk: shown.get(51), follow: shown.get(49) }).toEqual({
    got: [1],
    open: false,
    desk: false,
    favourites: false,
    follow: true,
  });
});
// A condition of 0 is left out, not met: in the third case a viplv of 0 must not reveal the
// contact to everybody.
test.each([
  ['paid enough today', { nMoney: 5000, nDayMoney: 1000 }, { amount: 100, viplv: 9 }, '12345'],
  ['neither paid nor of rank', { nMoney: 5000, nDayMoney: 10 }, { amount: 100, viplv: 9 }, 'xxxxxxxxxx'],
  ['only money counts', { nMoney: 5000, nDayMoney: 10 }, { amount: 100, viplv: 0 }, 'xxxxxxxxxx'],
  ['no condition', { nMoney: 5000, nDayMoney: 0 }, { amount: 0, viplv: 0 }, '12345'],
])('the contact of the service: %s', async (_, paid, conditions, seen) => {
  const shown = icons();
  const p = play(MgrHDVipService.getMe, perks);
  const answer = { errCode: 0, data: { qq: '0', wx: '12345', historyRmb: 500, lv: 1, goods: '0', ...conditions } };
  device.request = async () => JSON.stringify(answer);
  p.push('2.47');
  await vi.waitFor(() => expect(shown.has(47)).toBe(true));
  // The icon may have been told before the answer was worked through; this lets pending work
  // finish. It is still off, as no payments are known yet.
  await new Promise(setImmediate);
  expect(shown.get(47)).toBe(false);
  // An nMoney of 5000 just meets the historyRmb of 500 at ten to the unit.
  p.push('9.10', paid);
  p.open();
  p.tap(p.ui.btnGet);
  expect([shown.get(47), p.ui.labQQ.text]).toEqual([true, seen]);
  // An answer with an error code withdraws the service, while a request that throws would leave
  // it.
  device.request = async () => '{"errCode":1}';
  p.push('2.47');
  await vi.waitFor(() => expect(shown.get(47)).toBe(false));
});

test.each([
  [{}, false, ''],
  [{ followCode: 'account.png' }, true, 'ui/common/account.png'],
])('a host that sets %j shows the account to follow: %s', (args, shown, file) => {
  GameArguments.args = args;
  const p = play(MgrHDFellow.getMe, perks);
  p.open();
  expect([p.ui.boxCode.visible, p.ui.imgBg.skin]).toEqual([shown, file]);
});
