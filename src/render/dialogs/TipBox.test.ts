/*
 * Opens the question boxes in a started game and taps them as a player would, with time moved on
 * by `step`. The tests check which answers ran and how often, when a box is open or gone, and how
 * boxes share the layers with each other and with what lies below.
 */
import { expect, test, vi } from 'vitest';
import { start } from '#test/play';
import { Button } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { listenAll } from '../../frame/hub.ts';
import { layers, stage } from '../windows/MgrStage.ts';
import { MessageBoxNext, MessageBoxTime } from './MessageBox.ts';
import { TipBox } from './TipBox.ts';

test('a question is answered once, however fast the player taps', () => {
  const { tap, step } = start(() => ({ state: {} }));
  const [yes, no] = [vi.fn(), vi.fn()];
  const box = TipBox.STip('解散公会？', yes, { cancel: no });
  const { btnConfirm, btnCancel } = box.ui;
  step(500);
  tap(btnConfirm);
  // The first tap has already closed the box to input, so the test's `tap` refuses the button as
  // covered. The counts below show that the answer ran once.
  expect(() => tap(btnConfirm)).toThrow('lies under');
  expect([yes.mock.calls.length, no.mock.calls.length, box.isOpen]).toEqual([1, 0, false]);
  step(500);
  expect([box.view?.destroyed, btnCancel.destroyed]).toEqual([true, true]);
});

test('however long a question is, its answers are in sight', () => {
  const { step } = start(() => ({ state: {} }));
  // Four characters repeated 300 times make a question of 1200.
  const { btnConfirm } = TipBox.STip('停机维护'.repeat(300)).ui;
  step(500);
  // Takes the lower edge of the button to stage coordinates; index 1 is its height on the stage.
  expect(btnConfirm.toStage(0, btnConfirm.height)[1]).toBeLessThan(stage.height);
});

test('the second half of a double tap on an answer does not fall on what lies below', () => {
  const { tap, doubleTap } = start(() => ({ state: {} }));
  // Fills the whole main layer, so a tap that gets through the box at any place would hit it.
  const below = set(layers.main.add(new Button()), { left: 0, right: 0, top: 0, bottom: 0, tap: vi.fn() });
  doubleTap(MessageBoxNext.showMsg('继续挑战？').ui.btnConfirm);
  expect(below.tap).not.toHaveBeenCalled();
  // The guard passes: a separate tap later does reach the button below.
  tap(below);
  expect(below.tap).toHaveBeenCalledOnce();
});

test('the player reads for a while before he may confirm, and boxes open above each other', () => {
  const { tap, step } = start(() => ({ state: {} }));
  const first = TipBox.STip('一');
  // Each `STip` makes a box of its own, so the first stays open beneath this one.
  const box = TipBox.STip('二', undefined, { wait: 5 });
  const { btnConfirm } = box.ui;
  step(500);
  expect([btnConfirm.disabled, btnConfirm.label, first.isOpen]).toEqual([true, '5秒', true]);
  // 500 and 8 times 490 make 4420 ms of the 5000, so the last second is still being counted.
  for (let n = 0; n < 8; n++) step(490);
  expect([btnConfirm.disabled, btnConfirm.label]).toEqual([true, '1秒']);
  // Another 1960 ms bring it to 6380, past the wait; the button is free and has its usual word
  // again.
  for (let n = 0; n < 4; n++) step(490);
  expect([btnConfirm.disabled, btnConfirm.label]).toEqual([false, '确定']);
  tap(btnConfirm);
  expect([first.isOpen, box.isOpen]).toEqual([true, false]);
});

test('what only tells stands above everything until its button is tapped', () => {
  const { tap, step } = start(() => ({ state: {} }));
  const box = TipBox.STip('帐号在别处登录', undefined, { only: true });
  step(500);
  // The layer holds the box and one thing more that comes with it; both are gone after the tap.
  expect([box.view?.parent === layers.alert, layers.alert.children.length]).toEqual([true, 2]);
  tap(box.ui.btnConfirm);
  step(500);
  expect(layers.alert.children).toEqual([]);
});

test('a box can have a third way out; a tap beside it takes none', () => {
  const { tap, step, finger } = start(() => ({ state: {} }));
  const answers = [vi.fn(), vi.fn(), vi.fn()] as const;
  tap(MessageBoxNext.showMsg('继续挑战？', ...answers).ui.btnNext);
  expect(answers.map((a) => a.mock.calls.length)).toEqual([0, 0, 1]);
  step(300);
  // The second message takes over the same box, so a single tap beside it is enough to empty the
  // layer.
  MessageBoxTime.showMsg('还剩一次', '1');
  const box = MessageBoxTime.showMsg('次数不足', '', answers[0], answers[1]);
  // The empty count gives the warning colour.
  expect(box.ui.labDesc.color).toBe('#c45050');
  finger.down(5, 700);
  finger.up();
  step();
  // The only answer counted is the earlier one of `btnNext`; the tap beside the box added none.
  expect([layers.tips.children, answers.map((a) => a.mock.calls.length)]).toEqual([[], [0, 0, 1]]);
});

test('what floats above the panels keeps away until the last tip is gone', () => {
  start(() => ({ state: {} }));
  const TipsShown = vi.fn();
  listenAll({ TipsShown });
  for (const box of [TipBox.STip('一'), TipBox.STip('二')]) box.TurnOff();
  // Two openings tell true twice. Closing the first tells true again, since the second is still
  // there; only closing that one tells false.
  expect(TipsShown.mock.calls.flat()).toEqual([true, true, true, false]);
});
