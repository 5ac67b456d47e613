import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, LayGotItm, raise, WealthDefine } from '#kit';
import { fake, play } from '#test/play';
import { logins } from './login.stand.ts';
import { MgrTotLogonPrize } from './MgrTotLogonPrize.ts';

test('each day brings something once; a round that is done stays until midnight, then the next one begins', () => {
  const p = play(MgrTotLogonPrize.getMe, logins);
  p.player.set(WealthDefine.WT_DENGJI, 20);
  // Six midnights bring the player to day 7 with nothing claimed.
  for (let day = 2; day <= 7; day++) p.nextDay();
  const first = () => p.ui.listDays.cell(0)?.ui.btnDone;
  const look = () => [first()?.label, p.ui.listDays.array.filter(({ got }) => got).length, CRedDot.tipType('RedEm_RKLogin_T1')];
  p.open();
  expect(look()).toEqual(['领取', 0, true]);
  // Each claimed day moves to the end, so cell 0 is the next open day every time.
  for (let day = 1; day <= 7; day++) p.tap(first());
  expect(look()).toEqual(['已领取', 7, false]);
  p.nextDay();
  p.settle();
  p.open();
  expect([look(), p.ui.listDays.array.filter(({ can }) => can).length]).toEqual([['领取', 0, true], 1]);
  expect(CRedDot.tipType('RedEm_RKLogin_T2')).toBe(true);
  p.tap(p.ui.tabAddLogin.items[1]);
  expect(CRedDot.tipType('RedEm_RKLogin_T2')).toBe(false);
});
test('who comes after more than the seven days, and has looked at what is sold, is not called there again by his last claim', () => {
  const p = play(MgrTotLogonPrize.getMe, logins);
  p.player.set(WealthDefine.WT_DENGJI, 20);
  // This is day 10, which the window caps at 7. Looking at the paid tab remembers round 1, day 7,
  // and the finished round still shows as that until midnight, so the offer dot stays out.
  p.nextDay(9);
  p.settle();
  p.open();
  p.tap(p.ui.tabAddLogin.items[1]);
  p.tap(p.ui.tabAddLogin.items[0]);
  for (let day = 1; day <= 7; day++) p.tap(p.ui.listDays.cell(0)?.ui.btnDone);
  expect(['RedEm_RKLogin_T1', 'RedEm_RKLogin_T2'].map((dot) => CRedDot.tipType(dot as 'RedEm_RKLogin_T1'))).toEqual([false, false]);
});
test('who is below the level of the paid packs reads which one they take', () => {
  const p = play(MgrTotLogonPrize.getMe, logins);
  // Level 12 is below the 15 that the sample sets for paid packs.
  p.player.set(WealthDefine.WT_DENGJI, 12);
  p.settle();
  p.open();
  p.tap(p.ui.tabAddLogin.items[1]);
  expect([p.ui.labNeed.text, p.ui.listDays.cell(0)?.ui.day.text]).toEqual(['15级后可购买', '第1天　2倍超值']);
});
test('the window shows itself once a day to who has come far enough', () => {
  const p = play(MgrTotLogonPrize.getMe, logins);
  // Closes the window again after each try, so that the next result does not come from an earlier
  // opening.
  const shows = (taskid: number) => {
    p.push('9.1', { infos: [{ id: 1, taskid, tasktype: 1 }] });
    p.settle();
    const { isOpen } = p.mgr;
    p.mgr.TurnOff();
    return isOpen;
  };
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.settle();
  // Task 5 only equals the limit, 6 is beyond it, and 7 comes on a day that has had its opening.
  expect([shows(5), shows(6), shows(7)]).toEqual([false, true, false]);
  p.nextDay();
  // A covered window waits and opens once the layer above is gone.
  LayGotItm.getMe().OpenLay([{ id: 1, cnt: 1 }]);
  expect(shows(8)).toBe(false);
  LayGotItm.getMe().TurnOff();
  p.step(1000);
  expect(p.mgr.isOpen).toBe(true);
});
test('who reaches its level in a fight sees the window at home', () => {
  const p = play(MgrTotLogonPrize.getMe, logins);
  // The task is far enough, but the level is not yet, so nothing opens here.
  p.push('9.1', { infos: [{ id: 1, taskid: 6, tasktype: 1 }] });
  fake('s_HandleFight', { CurFightLay: {} as never });
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.settle();
  expect(p.mgr.isOpen).toBe(false);
  fake('s_HandleFight', {});
  // Coming home tries again, since the window has not yet shown itself at this level.
  raise('HomeReady');
  p.settle();
  expect(p.mgr.isOpen).toBe(true);
});
