/*
 * Taps three things in turn in the picker and checks which stay chosen and what the player is
 * told.
 */
import { expect, test } from 'vitest';
import { EntityItem, ItemPicker } from '#kit';
import { player } from '#stand/player';
import { start } from '#test/play';

// With most 1 each tap clears the choice first, so 3 remains; with 2 the third tap only brings the
// toast.
test.each([
  [1, [3], []],
  [2, [1, 2], ['选择数量已达上限']],
])('of %i to be chosen: the next takes the place of one alone, else the player is told that it is enough', (most, kept, told) => {
  const p = start(player);
  const picker = ItemPicker.getMe();
  const items = [1, 2, 3].map((id) => new EntityItem(701001, 1, id));
  picker.open({ offer: () => items, chosen: [], most, done: () => {} });
  p.step(600);
  for (const n of [0, 1, 2]) p.tap(picker.ui.listCost.cell(n));
  expect({ kept: picker.chosen.map(({ i64Id }) => i64Id), told: p.lines }).toEqual({ kept, told });
});
