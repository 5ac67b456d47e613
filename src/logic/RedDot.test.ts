/*
 * Binds `Image` controls to dots, makes and withdraws claims through the static methods of
 * `CRedDot`, and reads `visible` to see what the player would see. State behind static methods is
 * shared, so `resetAll` runs before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import type { RedName } from '#gen/reddots';
import { fake } from '#test/play';
import { resetAll } from '#test/reset';
import { FunctionID } from '../define/FunctionID.ts';
import { Image, Label } from '../engine/controls.ts';
import { CRedDot } from './RedDot.ts';

const [mail, shop] = [{}, {}];
beforeEach(resetAll);

test('a dot is lit while anybody claims it, and its label keeps the last count', () => {
  const dot = new Image();
  const count = new Label();
  const after = (sender: object, on: boolean, desc?: string) => {
    CRedDot.STip(sender, 'RedEm_Youjian5', on, desc);
    return `${dot.visible} ${count.text}`;
  };
  CRedDot.DBind(dot, 'RedEm_Youjian5', count);
  expect(dot.visible).toBe(false);
  // Shop still claims the dot when mail gives up, so it stays lit with mail's last count of 0 and
  // goes out with shop's claim.
  const seen = [after(mail, true, '2'), after(mail, true), after(shop, true), after(mail, false, '0'), after(shop, false)];
  expect(seen).toEqual(['true 2', 'true 2', 'true 2', 'true 0', 'false 0']);
  after(mail, true, '3');
  CRedDot.clearTip('RedEm_Youjian5');
  expect([dot.visible, count.text, after(shop, true)]).toEqual([false, '', 'true ']);
});
test('the dot of a cell that shows another row follows that row alone', () => {
  const dot = new Image();
  CRedDot.STip(mail, 1, true);
  CRedDot.DBind(dot, 1);
  expect(dot.visible).toBe(true);
  CRedDot.DBind(dot, 2);
  CRedDot.STip(shop, 1, true);
  expect(dot.visible).toBe(false);
  CRedDot.DBind(dot, 1);
  // Shop's claim on 1 still stands at the end, so it is the binding to 0 that keeps the dot dark.
  CRedDot.DBind(dot, 0);
  CRedDot.STip(mail, 1, false);
  expect(dot.visible).toBe(false);
});
test('a claim lights all that leads there, but for what is closed to the player', () => {
  const claims: RedName[] = ['RedEm_YZDKTAP', 'RedEm_YZTAP', 'RedEm_XQtongyu', 'RedEm_Lord'];
  const dots = claims.map((type) => {
    const dot = new Image();
    CRedDot.DBind(dot, type);
    return dot;
  });
  const lit = () => dots.map(({ visible }) => Number(visible)).join('');
  let open = true;
  fake('s_FOpen', { FunOK: (fun) => open || fun !== FunctionID.FID_YZ });
  CRedDot.STip(mail, 'RedEm_YZDKTAP', true);
  CRedDot.STip(shop, 'RedEm_XQtongyu', true);
  // Shop's withdrawal leaves this dot lit, because mail's claim on `RedEm_YZDKTAP` leads here too.
  CRedDot.STip(shop, 'RedEm_XQtongyu', false);
  expect(lit()).toBe('1111');
  open = false;
  CRedDot.unlocked();
  expect(lit()).toBe('1000');
  open = true;
  // Clearing the dot at the end of the way also puts out the claimed one where it began.
  CRedDot.clearTip('RedEm_Lord');
  expect(lit()).toBe('0000');
});
