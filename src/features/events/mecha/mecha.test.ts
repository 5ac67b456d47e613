import { expect, test } from 'vitest';
import { CRedDot, DAY } from '#kit';
import '#stand/rows/index';
import { achievements } from '#stand/achievements';
import { Deed, deeds } from '#stand/deeds';
import { fake, play } from '#test/play';
import { ManagerRobotWar } from './ManagerRobotWar.ts';
import './index.ts';
import { mecha } from './mecha.stand.ts';

test('a day is done when all its tasks are; the next one waits for its reward', () => {
  const p = play(ManagerRobotWar.getMe, mecha);
  const { me } = p.player;
  const waits = () => CRedDot.tipType('RedEm_RobotVQ');
  const tell = () => {
    p.push('2.156', { nowday: 2, sign: p.state.sign, leftsec: DAY });
    p.settle();
  };
  const got = () => me.of(achievements).got;
  fake('s_DayTask', {
    GetCJInfo: (nIndex: number) => ({ nIndex, nVal: 99, nLog: Number(got().has(nIndex)) }),
  });
  me.of(deeds).did(Deed.Quick, 9);
  me.of(deeds).did(Deed.Recruit, 9);
  tell();
  p.open();
  expect([p.ui.listItems.selectedIndex, waits()]).toEqual([0, true]);
  p.tap(p.ui.btnSign);
  expect(p.lines.at(-1)).toBe('请先领取当日全部任务奖励');
  p.ui.listItems.selectedIndex = 1;
  tell();
  p.tap(p.ui.listtask.cell(0)?.ui.btnGet);
  expect(p.lines.at(-1)).toBe('请先领取前一天的奖励');
  p.ui.listItems.selectedIndex = 0;
  // Claimed tasks move to the end of the list, so the first cell holds another task each time.
  for (const _ of [1, 2, 3]) {
    tell();
    p.tap(p.ui.listtask.cell(0)?.ui.btnGet);
  }
  tell();
  p.tap(p.ui.btnSign);
  tell();
  // Sign 2 is the bit of day 1. The dot stays, because day 2 is now open and its tasks are ready.
  expect([p.state.sign, p.ui.btnSign.disabled, waits()]).toEqual([2, true, true]);
  p.push('2.156', { nowday: 1, sign: p.state.sign, leftsec: DAY });
  p.settle();
  expect(waits()).toBe(false); // the second day is still to come
  // Nothing left ends a countdown that still had a day to go; the step gives the timer time to
  // notice.
  p.push('2.156', { nowday: 2, sign: p.state.sign, leftsec: 0 });
  p.step(1000);
  expect([p.mgr.isOpen, waits()]).toEqual([false, false]);
});
