/*
 * Checks the hero window with an empty offer: the picture for nobody must be visible, start below
 * the top edge and end no lower than where the count label begins.
 */
import { expect, test } from 'vitest';
import { player } from '#stand/player';
import '#stand/rows/index';
import { start } from '#test/play';
import { HeroPicker } from './HeroPicker.ts';

test('with nobody to choose, the window has room to say so', () => {
  const game = start((who) => ({ state: who.of(player) }));
  const picker = HeroPicker.getMe();
  game.enter();
  picker.pick(
    () => false,
    () => {},
    '选择一名英雄',
  );
  game.step(500);
  const { imgNull, labCnt } = picker.ui;
  expect([imgNull.visible, imgNull.y > 0, imgNull.y + imgNull.height <= labCnt.y]).toEqual([true, true, true]);
});
