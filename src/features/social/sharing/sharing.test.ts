import { expect, test, vi } from 'vitest';
import { CRedDot, GameArguments, PlatformInterface } from '#kit';
import { testCommand } from '#stand/gm';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { MgrHDShare } from './MgrHDShare.ts';
import { MgrDailyShare, MgrWCRedPack, ShareTabs } from './ShareTabs.ts';
import { sharing } from './sharing.stand.ts';

/** Friends at these levels have accepted the player's invitation, and paid. */
function invited(...levels: number[]) {
  GameArguments.args.debug = 'true';
  const p = play(MgrHDShare.getMe, sharing);
  // A command that is not found is skipped by the `?.` without an error; a test would then fail
  // later for want of friends.
  for (const level of levels) testCommand('好友加入')?.run(String(level), p.player.me);
  p.sync();
  return p;
}

test('what friends bring is claimed, and the dot goes out with the last of it', () => {
  const p = invited(40);
  const OpenLay = vi.fn();
  fake('LayGotEasy', { OpenLay });
  p.open();
  expect([p.ui.yqcountLab.text, p.ui.playerName.text, CRedDot.tipType('RedEm_Fenxiang')]).toEqual([
    '1',
    p.state.friends[0]?.who.name,
    true,
  ]);
  p.tap(p.ui.btnDfree);
  for (const tab of [1, 2]) {
    p.tap(p.ui.tabFCType.items[tab]);
    p.tap(p.ui.listShareRwd.cell(0)?.ui.btnGet);
    p.step(500);
  }
  p.tap(p.ui.tabFCType.items[3]);
  p.slowly(() => {
    p.tap(p.ui.czflBtnGet);
    p.mgr.onChick(undefined, 0); // he shares before the answer is there
  });
  p.settle();
  // One friend pays in 300, so a single claim takes it all and leaves the button disabled.
  expect([OpenLay.mock.lastCall?.[0], p.ui.leijiCoinLab.text, p.ui.czflBtnGet.disabled]).toEqual([
    [{ id: 701002, cnt: 300 }],
    '300/50000',
    true,
  ]);
  expect(CRedDot.tipType('RedEm_Fenxiang')).toBe(false);
});
test('what the server does not call claimed any more can be claimed again; it may also tell the shares of the day alone', () => {
  const p = invited();
  // Claim 1 is replaced by claim 2 in the second push. The third has an empty prize list and only
  // the day's count, and must leave claim 2 standing.
  const got = [1, 2, 0].map((index) => {
    p.push('28.117', { prize: index ? [{ index, getprize: true }] : [], daynum: 3 });
    p.settle();
    return [1, 2].filter((id) => p.mgr.getPrizeState(id));
  });
  expect(got).toEqual([[1], [2], [2]]);
});
test('whoever has had all that friends may bring can still ask for more', () => {
  const p = invited();
  p.open();
  p.push('2.115', { totalgotyb: 50_000, ybcanget: 300 });
  p.tap(p.ui.tabFCType.items[3]);
  expect([p.ui.czflBtnGet.label, p.ui.czflBtnGet.disabled]).toEqual(['已上限', false]);
});
test('a share counts once the channel has done it, up to the day’s limit', () => {
  const p = invited();
  const page = MgrDailyShare.getMe();
  p.open(() => ShareTabs.getMe().TurnOn());
  // One failure and six successes: the failure must not count, and the sixth success meets the
  // limit, leaving 5 and no message.
  for (const retCode of [1, 0, 0, 0, 0, 0, 0]) {
    vi.spyOn(PlatformInterface.getMe(), 'shareGame').mockImplementation((_title, _content, then) => then?.({ retCode }));
    p.tap(page.ui.btnDone);
    p.step(1000);
  }
  expect([p.mgr.today, p.lines]).toEqual([5, []]);
});
test('each friend brings a red packet', () => {
  const p = invited(1, 1);
  const page = MgrWCRedPack.getMe();
  p.open(() => ShareTabs.getMe().TurnOn());
  p.tap(ShareTabs.getMe().ui.tabShare.items[3]);
  p.tap(page.ui.listHB.cell(0));
  // Two friends give two packets, so one is left after the first is opened.
  expect([page.ui.labHBStr.text, page.ui.listHB.array.length]).toEqual(['1/20', 1]);
});
