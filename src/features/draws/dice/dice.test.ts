import { expect, test, vi } from 'vitest';
import { CRedDot, ManagerCardTableRwd, net } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../system/role/index.ts';
import '../../welfare/rows/index.ts';
import { DiceTasks } from './DiceTasks.ts';
import { dice } from './dice.stand.ts';
import './index.ts';
import { MgrShake } from './MgrShake.ts';

const DIE = 430_008;
function board(count: number) {
  const OpenLay = vi.fn();
  const p = play(MgrShake.getMe, dice);
  // Reads the eighteen boxes by name and gives the numbers of those whose mark is visible.
  const marked = () => Array.from({ length: 18 }, (_, n) => n).filter((n) => p.ui[`Box${n}` as 'Box0'].ui.SelectBox1.visible);
  fake('LayGotEasy', { OpenLay });
  p.player.give({ id: DIE, cnt: count });
  p.open();
  p.step(500);
  return { ...p, OpenLay, marked };
}

test('the light stops on what a roll has won, all of it is marked, and then shown; without dice nothing is', () => {
  const p = board(1);
  p.tap(p.ui.Btn_ten);
  expect([p.OpenLay.mock.calls.length, p.mgr.show.runs]).toEqual([0, true]);
  for (let n = 0; n < 250; n++) p.step();
  const [[won]] = p.OpenLay.mock.calls as [[unknown[]]];
  // A cell holds a single prize, so the number of things won must equal the number of marked
  // boxes.
  expect([won.length, p.marked().length]).toEqual([won.length, won.length]);
  p.tap(p.ui.Btn_ten);
  expect([p.OpenLay.mock.calls.length, p.lines.at(-1)]).toEqual([1, expect.stringContaining('不足')]);
});

test('a roll whose answer was lost with the link shows what it has brought; one that never arrived shows nothing', () => {
  const p = board(2);
  const { write, receive } = net;
  const back = () => {
    p.enter();
    p.push('2.47');
  };
  // The request is dropped on its way out, so the server never rolls and the die stays with the
  // player.
  net.write = () => {};
  p.tap(p.ui.Btn_ten);
  net.write = write;
  back();
  expect(p.OpenLay).not.toHaveBeenCalled();
  // Here the server does roll and takes the die, but its answer is dropped. That is why one of two
  // dice is left and the winnings appear after coming back.
  net.receive = () => {};
  p.tap(p.ui.Btn_ten);
  net.receive = receive;
  back();
  expect([p.OpenLay.mock.calls.length, p.player.count(DIE)]).toEqual([1, 1]);
});

test('the dot calls for a die, a task or a reward; rewards and tasks are claimed', () => {
  const p = board(3);
  const dots = () => (['RedEm_Shake', 'RedEm_JIFENN', 'RedEm_Dice'] as const).map((type) => CRedDot.tipType(type));
  expect(dots()).toEqual([true, false, false]);
  for (const _ of [1, 2, 3]) {
    p.tap(p.ui.Btn_ten);
    for (let n = 0; n < 250; n++) p.step();
  }
  p.sync();
  // Three rolls score at least 3 × 10 = 30, which is the first goal of the ladder, so its dot is
  // lit whatever the points were.
  expect([p.player.count(DIE), dots()]).toEqual([0, [true, true, false]]);
  p.tap(p.ui.ProBox);
  p.step(400);
  const ladder = ManagerCardTableRwd.getMe();
  p.tap(ladder.ui.listRwd.cell(0));
  p.sync();
  expect(dots()).toEqual([false, false, false]);
  // One of the tasks asks for logins on two days, so the change of day is what completes it.
  p.nextDay();
  expect(ladder.isOpen).toBe(false);
  p.open();
  p.step(400);
  expect(dots()).toEqual([true, false, true]);
  p.tap(p.ui.BtnShop);
  p.step(400);
  p.tap(DiceTasks.getMe().ui.listTask.cell(0)?.ui.btnGet);
  expect(p.player.count(DIE)).toBe(3);
});
