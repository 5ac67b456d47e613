/*
 * Checks that a dot sums up the claims of several senders on one key, and that binding it to
 * another key cuts it off from the first. Senders are bare objects, told apart by identity alone.
 */
import { beforeEach, expect, test } from 'vitest';
import { resetAll } from '#test/reset';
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
  // Without a text the count stays, so "2" outlives two calls. Mail's withdrawal writes "0" but
  // leaves the dot lit, as shop still claims it.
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
  CRedDot.DBind(dot, 0);
  // Shop still claims 1, so a dot that followed it would be lit here; binding to 0 has released
  // it.
  CRedDot.STip(mail, 1, false);
  expect(dot.visible).toBe(false);
});
