/*
 * Checks which camps heroes of chaos are counted into, and when their own tab shows in the bar.
 */
import { expect, test } from 'vitest';
import { fake } from '#test/play';
import { Tab } from '../../engine/controls.ts';
import { Stage } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { campTabs, countCamps } from './camps.ts';

test.each([
  ['the camp that has most', [0, 1, 1, 6], [0, 1, 1, 1]],
  ['the stronger of two', [0, 0, 1, 1, 6, 6], [0, 0, 1, 1, 1, 1]],
  ['the last two decide', [0, 1, 2, 3, 4, 6], [0, 1, 2, 3, 4, 4]],
  ['those that lack, where each has one', [0, 1, 2, 3, 4, 6, 6], [0, 1, 2, 3, 4, 5]],
  ['nobody', [6], [4]],
])('heroes of chaos join %s', (_, camps, counted) => {
  // Where each camp has one, seven heroes lack only camp 5: the first of chaos takes it, and the
  // second finds no camp left and is dropped from the result.
  expect(countCamps(camps.map((camp, pos) => ({ camp, pos }))).map(({ camp }) => camp)).toEqual(counted);
});

test('the camp of chaos is there at the next look, once it has a part in the game', () => {
  let level = 45;
  fake('s_FOpen', { FunOK: () => level > 45 });
  const stage = new Stage();
  const bar = set(new Tab(), { labels: ['全部', '魏', '蜀', '吴', '群', '神', '魔', '混沌'] });
  campTabs(bar, () => {});
  const looks = [45, 50].map((now) => {
    level = now;
    // Leaving the stage and coming back fires display again, which is when the tab asks anew.
    bar.remove();
    stage.add(bar);
    return bar.items.filter(({ visible }) => visible).length;
  });
  expect(looks).toEqual([7, 8]);
});
