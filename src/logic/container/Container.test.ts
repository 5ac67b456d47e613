/*
 * Fills a plain `Container` and a `ContBag` with the same three stacks and compares their counts,
 * then changes a bag to see that its cached groups are made anew. The clock is fixed at 100, the
 * very `endtime` of the third stack.
 */
import { expect, test } from 'vitest';
import { TblItem } from '#gen/tables';
import { sample } from '#stand/pack';
import { device } from '../../engine/device.ts';
import { EntityItem } from '../entity/EntityItem.ts';
import { serverTime } from '../serverTime.ts';
import { Container, ContBag, type Having } from './Container.ts';

const CAKE = 2504;
sample(TblItem, { id: CAKE, type: 2, expireTime: 60 });
device.now = () => 0;
serverTime.now = 100;
/** One free cake, 20 bound ones, and 300 that have just expired. */
function filled<C extends Container>(place: C) {
  const more = [{}, { btBinding: 1 }, { endtime: 100 }];
  place.fill([1, 20, 300].map((count, n) => Object.assign(new EntityItem(CAKE, count, n + 1), more[n])));
  return place;
}

// With 0, 0 the vault counts the free cake alone, while the bag ignores the binding and adds 1 +
// 20.
test.each<[Having, Having, number, number]>([
  [-1, 0, 21, 21],
  [0, 0, 1, 21],
  [1, 0, 20, 21],
  [-1, 1, 300, 300],
  [0, -1, 301, 321],
])('bound %i, expired %i: the vault counts %i, the bag %i', (bound, expired, inVault, inBag) => {
  expect([new Container(), new ContBag()].map((place) => filled(place).GetItemCnt(CAKE, bound, expired))).toEqual([inVault, inBag]);
});
test('answers follow every change', () => {
  const bag = filled(new ContBag(3));
  const seen = () => [bag.GetItemCnt(CAKE), bag.getItemsByType(2).length, bag.full];
  // The expired stack is not counted but still takes the third slot, so the bag is full.
  expect(seen()).toEqual([21, 2, true]);
  bag.put(new EntityItem(CAKE, 5, 1));
  expect(seen()).toEqual([25, 2, true]);
  bag.remove(2);
  expect(seen()).toEqual([5, 1, false]);
});
