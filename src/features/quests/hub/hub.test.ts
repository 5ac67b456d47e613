/*
 * Checks what the hub shows for an open and for a closed trial, and that a tap on the open one
 * turns on the window registered for it. Player level, stars and red dot are set from outside, and
 * the cells are read after each change.
 */
import { expect, test, vi } from 'vitest';
import { TplFuncOpen, TplTraining } from '#gen/tables';
import { CRedDot, FunctionID, WealthDefine } from '#kit';
import { stand } from '#stand/feature';
import { figure } from '#stand/models';
import { sample } from '#stand/pack';
import { fake, play } from '#test/play';
import '../../home/gate/index.ts';
import { ManagerTraining } from './ManagerTraining.ts';

figure(102400, { name: '黄忠', size: 1 });
sample(TplFuncOpen, { funcID: 12, dwOpenLevel: 2 }, { funcID: 34, dwOpenLevel: 9, daysOpen: 9999, maxStar: 8 });
// The closed trial has rank 1 and therefore stands in cell 0, though its row comes second.
sample(TplTraining, { id: 1, rank: 2, sysID: 12, sysName: '日常副本', rwdPrev: '' }, { id: 2, rank: 1, sysID: 34, rwdPrev: '' });

test('a trial opens its window and wears its dot; a closed one says all that it waits for', () => {
  const p = play(
    ManagerTraining.getMe,
    stand(() => ({ state: {} })),
  );
  const TurnOn = vi.fn();
  const cell = (n: number) => p.ui.listSys.cell(n)?.ui;
  const why = () => [cell(0)?.lev, cell(0)?.star, cell(0)?.day].flatMap((line) => (line?.shown() ? line.text : []));
  fake('s_CardBagMgr', { maxStar: 5 });
  p.mgr.registerSysMan(FunctionID.FID_RiChangIns, { TurnOn }, 'RedEm_Fuben6');
  // Function 12 needs level 2, so the hub itself stays shut until the player gets there.
  expect(p.open()).toBe(false);
  p.player.set(WealthDefine.WT_DENGJI, 2);
  p.settle();
  p.open();
  CRedDot.STip(p, 'RedEm_Fuben6', true);
  expect(cell(1)?.labName.text).toBe('日常副本');
  // The server must be past day 9999, so the text names day 10000.
  expect([why(), cell(1)?.imgTip.visible, cell(1)?.boxWhy.visible]).toEqual([
    ['9级解锁', '需要8星英雄开启', '开服第10000天开启'],
    true,
    false,
  ]);
  p.player.set(WealthDefine.WT_DENGJI, 9);
  p.settle();
  expect(why()).toEqual(['需要8星英雄开启', '开服第10000天开启']);
  p.tap(p.ui.listSys.cell(1));
  expect(TurnOn).toHaveBeenCalledOnce();
});
