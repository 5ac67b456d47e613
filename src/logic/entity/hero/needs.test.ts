/*
 * Checks whether the heroes and items given cover a price. `priceOf` turns copies and camp groups
 * into needs, `covered` matches them with what is offered, and each row below states the verdict
 * expected.
 */
import { expect, test } from 'vitest';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { covered, priceOf } from './needs.ts';

const WEI = 0;
const YIN = 4;
const ANY = 101;
const YIN_YANG = 103;
const [wei, wei2, shu, yin] = [1008, 1009, 2008, 5001].map((sign) => ({ id: heroId(sign, 5) }));
const soul = { id: 410005 }; // stands for a hero of 魏
const of = (...groups: [camp: number, count: number][]) =>
  priceOf(
    [],
    groups.map(([camp, count]) => [camp, 5, count]),
  );

// In the second row WEI has one candidate and ANY three, so WEI is served first and takes `wei`;
// `shu` and `yin` are left for the two of ANY.
test.each([
  ['who is wanted by name is not counted for his camp as well', priceOf([{ id: heroId(1008, 5), cnt: 1 }], [[WEI, 5, 1]]), [wei], false],
  ['the group that takes anybody leaves the others to the choosy one', of([ANY, 2], [WEI, 1]), [wei, shu, yin], true],
  ['an item stands for a hero of its camp', of([WEI, 2]), [wei2, soul], true],
  ['other camps and stars do not count', of([YIN, 1]), [wei, { id: heroId(5001, 6) }], false],
  ['two camps make a group', of([YIN_YANG, 1]), [shu, yin], true],
])('%s', (_, needs, given, paid) => {
  expect(covered(needs, given as { id: number }[])).toBe(paid);
});
