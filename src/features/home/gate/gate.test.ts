/*
 * Checks when MgrFunOpen counts a function as open, what it tells the player about a closed one,
 * and when it asks for the guide of one newly opened. The sample rows go into TplFuncOpen once,
 * before the tests; start() then builds the play around the manager and settles it. The tests
 * change level, stage, map or running guide from there, and read the answers and the lines shown.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { TplFuncOpen } from '#gen/tables';
import { DAY, GlobalData, InsMapType, MapSwitchUtils, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import './index.ts';
import { MgrFunOpen } from './MgrFunOpen.ts';

beforeAll(() =>
  sample(
    TplFuncOpen,
    ...[
      { funcID: 901 },
      { funcID: 902, dwOpenLevel: 10, idAfterOpen: 71 },
      { funcID: 903, daysOpen: 3, dwOpenLevel: 10 },
      { funcID: 904, openSoon: 1, dwOpenLevel: 10 },
      { funcID: 905, reqVip: 2 },
      { funcID: 906, worldLev: 50 },
      { funcID: 907, maxStar: 6 },
      { funcID: 908, needPass: 5 },
      { funcID: 909, dwOpenLevel: 10, idAfterOpen: 72 },
    ].map((f) => ({ funcName: '远征', ...f })),
  ),
);
const start = () => {
  const p = play(MgrFunOpen.getMe, player);
  // The server opened 2.5 days ago, so the row with daysOpen 3 is still shut and its toast names
  // day 4.
  p.push('2.13', { svropendate: GlobalData.SvrSecs - 2.5 * DAY });
  p.settle();
  return p;
};

test.each([
  ['nothing to wait for', 901, '', ''],
  ['a level', 902, '远征10级开启', '10级开启'],
  ['a day of the server, before the level', 903, '远征开服第4天开启', '10级开启'],
  ['not made yet', 904, '敬请期待', '10级开启'],
  ['a guest level', 905, '远征需要达到vip2开启', 'vip2开启'],
  ['a world level', 906, '远征需要世界等级达到50级开启', ''],
  ['a star', 907, /^远征需要拥有过6.*英雄开启$/, ''],
  ['a stage', 908, '远征5关后开启', '5关后开启'],
])('%s', (_, id, toast, lock) => {
  const p = start();
  const silent = id === 901;
  expect([p.mgr.FunOK(id), p.mgr.LayCanOpen(id, false), p.lines]).toEqual([silent, toast === '', []]);
  p.mgr.LayCanOpen(id);
  expect(p.lines.join()).toMatch(toast);
  // An empty string matches whatever was shown, so silence needs this check of its own.
  if (toast === '') expect(p.lines).toEqual([]);
  expect(p.mgr.OpenDesc(id)).toBe(lock);
});

test('what a new level opens shows itself once the player is at home and no other guide runs', () => {
  const AddGuide = vi.fn(() => true);
  const tutorial = { AddGuide, NowGuide: { IsSysGuide: false } as never };
  fake('s_YinDao', tutorial);
  const p = start();
  p.mgr.on.LoadingStage1Comp?.(undefined);
  MapSwitchUtils.handleMapChange({ mapActType: InsMapType.IMT_GuaJi });
  // Level 10 meets both 902 and 909, whose idAfterOpen are 71 and 72; the test ends with a single
  // call, for 72.
  p.player.set(WealthDefine.WT_DENGJI, 10);
  p.settle();
  expect([p.mgr.FunOK(902), AddGuide.mock.calls]).toEqual([true, []]);
  MapSwitchUtils.handleMapChange();
  p.step();
  MapSwitchUtils.handleMapChange({ mapActType: InsMapType.IMT_GuaJi });
  MapSwitchUtils.handleMapChange();
  p.step();
  expect(AddGuide.mock.calls).toEqual([]); // a lesson is not over yet
  Object.assign(tutorial, { NowGuide: undefined });
  p.mgr.ChkSysGuideAwaitting();
  expect(AddGuide.mock.calls).toEqual([[72]]);
});

test('nothing is open before the level is known, and a new stage asks everything anew', () => {
  const p = start();
  p.push('7.16', { curroundindex: 6 });
  p.settle();
  expect([p.mgr.FunOK(908), p.mgr.FunOK(0)]).toEqual([true, true]);
  // Row 901 has no condition, yet it closes without this flag, while id 0 stays open.
  p.mgr.m_bInited = false;
  expect([p.mgr.FunOK(901), p.mgr.FunOK(0)]).toEqual([false, true]);
});
