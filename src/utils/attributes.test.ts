/*
 * Attribute lists are written here as texts of `kind_value` joined by bars: `list` reads one, the
 * code under test folds or changes it, and `text` writes it back for comparison, order included.
 * The first tests work on bare lists. The later ones sample table rows, build cards and read their
 * summed attributes and score, so they also cover the path from rows, levels and bound functions
 * to a hero's final values.
 */
import { beforeEach, expect, test } from 'vitest';
import '#stand/rows/heroes';
import { TblCard, TblMonster, TblQuanju, TplCardAttr, TplCardLev, TplCardStar, TplCardStarTask } from '#gen/tables';
import { sample } from '#stand/pack';
import { forgetAll } from '../frame/once.ts';
import { EntityCard } from '../logic/entity/EntityCard.ts';
import { EntityCardMgr } from '../logic/entity/EntityCardMgr.ts';
import type { AttrPair } from '../tables/rows.ts';
import { AttrKind } from './AttrKind.ts';
import { AttrUtils } from './AttrUtils.ts';

const list = (text: string) => AttrKind.GetStrToPair(text);
const text = (attrs: readonly AttrPair[]) => attrs.map((a) => `${a.type}_${a.value}`).join('|');
beforeEach(forgetAll);

test('equal kinds are added, and nobody else who holds the entries sees it', () => {
  // The copy is shallow, so both lists hold the same entry object. Adding must put a new entry in
  // its place: writing 16 into the old one would change `shared` as well.
  const shared = list('2_1');
  const mine = [...shared];
  AttrKind.AddAttrsByArray(mine, list('3_4|2_10|3_0|2_5|3_1'));
  expect([text(mine), text(shared)]).toEqual(['2_16|3_5', '2_1']);
  // Parsing to a sum also sorts by kind: 100 + 30 makes `2_130`, which follows `1_50`. The text
  // `0` stands for an empty list.
  expect([text(AttrKind.GetAttrStrToArray('2_100|1_50|2_30')), text(list('0'))]).toEqual(['1_50|2_130', '']);
});

// Percentages count in ten-thousandths, so 1000 is 10%. In the first case kind 5 makes 1100 of
// 1000, then kind 9 makes 1210 of that; added together they would give only 1200. Kind 54 is
// multiplied by the level: 20 x 0.1 adds 2 to the speed. Kind 55 is the share of kind 56 that
// counts, held at 100% even when 20000 is given.
test.each([
  ['base percentages come before extra ones', '1_1000|5_1000|9_1000', {}, '1_1210'],
  ['entries of the same kind count together', '1_1000|1_1000|5_500|5_500', {}, '1_2200'],
  ['they stay on demand', '1_1000|5_1000', { remove: false }, '1_1100|5_1000'],
  ['one without its kind goes unused', '2_7|5_1000', {}, '2_7'],
  ['a level raises speed', '4_100|54_1000', { level: 20 }, '4_102'],
  ['without a level it waits', '4_100|54_1000', {}, '4_100|54_1000'],
  ['kinds that nothing lets count are nothing', '56_100|57_100', { final: true }, ''],
  ['half of them', '55_5000|56_100', { final: true }, '56_50'],
  ['never more than all', '55_20000|56_100', { final: true }, '56_100'],
])('folding: %s', (_, attrs, how, folded) => {
  expect(text(AttrKind.GetPercentAbiIntoFinal(list(attrs), how))).toBe(folded);
});

// Each case starts from `2_3|1_5|1_4`, where kind 1 stands twice to show which entry is hit.
// Adding -7 makes -2 of the first one, or 0 where the sum may not fall below nothing. The factor 2
// makes 8 of the last one, and a factor without a partner is appended as it is.
test.each<[string, (target: AttrPair[]) => unknown, string]>([
  ['a text adds to the first of a kind', (t) => AttrKind.AddMoreAttrs(t, '9_1|1_-7|5_2'), '2_3|1_-2|1_4|5_2|9_1'],
  ['or does so down to nothing', (t) => AttrKind.AddHugerAttrs(t, '1_-7'), '2_3|1_0|1_4'],
  ['factors take the last of a kind', (t) => AttrKind.MultiplyAttrArray(t, list('1_2|7_6')), '2_3|1_5|1_8|7_6'],
  [
    'ornaments add theirs',
    (t) =>
      AttrKind.AddAttrsByArray1(
        t,
        [2, 8].map((attrtype) => ({ attrtype, attrvalue: 1 })),
      ),
    '2_4|1_5|1_4|8_1',
  ],
  ['a sum of its own leaves it alone', (t) => AttrKind.AddAttrsByArray(t, list('2_1'), true), '2_3|1_5|1_4'],
  ['the last kind of an order comes first', (t) => AttrKind.SortAttrsWithParmArr(t, [3, 1]), '1_5|1_4|2_3'],
])('changing a list: %s', (_, change, changed) => {
  const target = list('2_3|1_5|1_4');
  // What the call gives back is ignored: the change has to show in `target` itself.
  change(target);
  expect(text(target)).toBe(changed);
});

test('lists show attack first, in whole numbers, and score counts all', () => {
  // Kinds 5 and 999 are there to be dropped from the shown list, and 10.5 to be rounded up to 11.
  const attrs = list('4_1|3_1|1_10.5|2_1|999_7|5_3');
  expect(text(AttrKind.GetRoundAttr(attrs))).toBe('2_1|1_11|3_1|4_1');
  expect([AttrKind.GetAttrShowStr(5, 1550), AttrKind.GetAttrShowDesc(1, 20, '+')]).toEqual(['15.5%', '生命+20']);
  expect(AttrKind.GetFightScoreByAttrArray(attrs)).toBe(13);
});

test("a hero's attributes come from all who give him some", () => {
  EntityCardMgr.getMe().AddCard(new EntityCard({ cardonlyid: 7, cardid: 1, lev: 10 }));
  AttrUtils.bindFuncBase('hero', () => list('1_1000|4_100|5_1000|9_1000'));
  // The 700 for hero 7 joins after the base percentages, so the 20% from both functions raises
  // only the 1000. `fmt` shows that the context reaches the bound function.
  AttrUtils.bindFuncExt('hero', (id, context) => list(`1_${id}00|5_1000|54_1000|2_${context?.fmt ?? 0}`));
  // (1000 + 20%) + 700, then + 10%; speed + 10 levels of 0.1
  expect(text(AttrUtils.getFinalAttr('hero', 7, false, { fmt: 3 }))).toBe('1_2090|2_3|4_101|9_1000|54_1000');
  // By default the summed kind 5 stays in the list, at its end. Without a context the function
  // gives `2_0`, and an entry of nothing does not appear.
  expect(text(AttrUtils.getFinalAttr('hero', 7))).toBe('1_2090|4_101|9_1000|54_1000|5_2000');
});

test('a hero grows with levels, grades, stars and tasks; he scores the same wherever he is shown', () => {
  sample(TblCard, { id: 9, sign: 9, starUp: 2, attrs: '1_100|4_40', starFixed: '1_100000|4_200000' });
  sample(TplCardAttr, { id: 9, attrs: '1_10|4_1' });
  sample(TplCardStar, { id: 9, task: '11|12|13' });
  // Each finished task adds a quarter to the growth by levels and its own number to the fixed
  // part.
  sample(TplCardStarTask, ...[11, 12, 13].map((id) => ({ id, attr: '1_25000', fixAttr: `1_${id}` })));
  sample(TblQuanju, { id: 110, value: 200000 }, { id: 111, value: 100000 }, { id: 114, value: 300000 }, { id: 118, value: 500000 });
  sample(TplCardLev, { id: 500, totalCost: '8_3|1_70' });
  // Bits 0 and 2 are set, so tasks 11 and 13 are done and 12 is not: hence the 1.5 and the 11 + 13
  // below.
  const info = { cardonlyid: 7, cardid: 9, lev: 500, insqua: 2, task: 0b101 };
  // The second card has no id of its own and never enters the manager, yet must come to the same
  // values.
  const [mine, shown] = [new EntityCard(info), new EntityCard({ ...info, cardonlyid: 0 })];
  EntityCardMgr.getMe().AddCard(mine);
  // 100 + 11 + 13, levels 10 x 500 x 2² x 1.5, grades 2 x 3, stars 2 x 5; speed grows for 450 levels: 40 + 450 x 2
  expect([text(mine.Attrs), text(shown.Attrs), mine.Cp, shown.Cp]).toEqual(['1_30140|4_940', '1_30140|4_940', 4894, 4894]);
  expect(mine.StarCost).toBe(70);
});

test('a monster is what his row says, whatever features give to heroes', () => {
  sample(TblMonster, { id: 1000009, level: 12, attrs: '1_500|2_30' });
  // Were this counted, the monster would show `2_1030`.
  AttrUtils.bindFuncExt('shownHero', () => list('2_1000'));
  // No level is given, so the 12 can only come from the row.
  const monster = new EntityCard({ cardid: 1000009 });
  expect([text(monster.Attrs), monster.Lev, monster.Cp]).toEqual(['1_500|2_30', 12, 80]);
});
