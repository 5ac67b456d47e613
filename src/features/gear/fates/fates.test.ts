import { expect, test } from 'vitest';
import { TblShiYong } from '#gen/tables';
import { EntityCardMgr, HeroTab, hiredHeroes, stageMgr } from '#kit';
import { sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../heroes/heroes/index.ts';
import { MgrHeroLay } from '../../heroes/heroes/MgrHeroLay.ts';
import './index.ts';
import { placeFor, qualityOf, ranked } from '../fateStones.ts';
import { FatePage } from './FatePage.ts';
import { addStones, fates } from './fates.stand.ts';
import { LayMGEatChoose } from './LayMGEatChoose.ts';
import { ManagerFateLibrary, TipMGBag } from './lists.ts';
import { MgrMingGeEquip } from './MgrMingGeEquip.ts';
import { TipMingGe } from './TipMingGe.ts';
import { TipsFateEquip } from './TipsFateEquip.ts';

/** Lent heroes, one of them with a stone. */
for (const [index, mingge] of [
  [1, '0'],
  [2, '610001_10'],
] as const)
  sample(TblShiYong, { index, cardId: heroId(1001, 6), sycLv: 100, mingge });
/**
 * DRAGON and TIGER are of different types; DUST only gives experience, and MOON goes into the
 * places of immortals.
 */
const [DRAGON, TIGER, SEVEN, DUST, MOON] = [610001, 610002, 610010, 610011, 610012];

/** A hero of six stars, and some stones in the bag. */
function fated(...stones: number[]) {
  const p = play(MgrMingGeEquip.getMe, fates);
  p.player.recruit(heroId(1001, 6), { lev: 100 });
  const made = addStones(p.player.me, ...stones.map((baseId) => ({ baseId })));
  p.sync();
  p.settle();
  // A function, so that each use reads the present card. The recruited hero is the last one in the
  // list.
  const hero = () => EntityCardMgr.getMe().Cards.at(-1)!;
  const ids = made.map(({ onlyId }) => onlyId);
  return Object.assign(p, { hero, ids, worn: () => hero().Fates.map(({ baseId, cellIndex }) => [baseId, cellIndex]) });
}

test('a stone of the bag goes to the first place that takes it, and makes its hero stronger; another one takes its place', () => {
  const p = fated(DRAGON, DRAGON);
  const tip = TipMingGe.getMe();
  const page = FatePage.getMe();
  const before = p.hero().Cp;
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.tap(node);
    p.step(500);
  };
  // The ids of the first worn stone and the first in the bag; a swap has to turn the pair round.
  const stones = () => [p.hero().Fates[0]?.onlyId, p.mgr.BagInfo[0]?.onlyId];
  p.open(() => MgrHeroLay.getMe().OpenCardTabByOid(p.hero().OnlyID, HeroTab.Fate));
  p.step(500);
  tap(page.ui.listBag.cell(0));
  tap(tip.ui.btnTakeOn);
  expect([p.worn(), p.mgr.BagInfo.length, p.hero().Cp > before]).toEqual([[[DRAGON, 0]], 1, true]);
  p.open(() => TipMGBag.getMe().TurnOn());
  expect(
    TipMGBag.getMe()
      .ui.listBag.cells.slice(0, 2)
      .map(({ ui }) => ui.imgisEquip.visible),
  ).toEqual([true, false]);
  TipMGBag.getMe().TurnOff();
  p.step(500);
  tap(page.ui.listBag.cell(0));
  expect(tip.ui.btnTakeOn.visible).toBe(false); // he has one of its type
  tip.TurnOff();
  p.step(500);
  const [first, second] = stones();
  // Both stones are of one kind, so this swap works just because the stone in the changed place is
  // not counted as a clash.
  tap(page.ui.box1);
  tap(tip.ui.btnChange);
  tap(TipsFateEquip.getMe().ui.listEquip.cell(0)?.ui.use);
  expect(stones()).toEqual([second, first]);
  tap(page.ui.box1);
  tap(tip.ui.btnDevour);
  expect(LayMGEatChoose.getMe().target?.onlyId).toBe(second);
  LayMGEatChoose.getMe().TurnOff();
  p.step(500);
  tap(page.ui.box1);
  tap(tip.ui.btnTakeOff);
  expect([p.worn(), p.mgr.BagInfo.length]).toEqual([[], 2]);
  tap(page.ui.listBag.cell(0));
  tap(tip.ui.btnTakeOn);
  // He leaves while wearing one of the two stones, and both have to be in the bag afterwards.
  p.player.dismiss([p.hero().OnlyID]); // what he wears stays
  p.sync();
  p.settle();
  expect(p.mgr.BagInfo.length).toBe(2);
});
test('stones count for copies of a hero, too, and for one who is lent', () => {
  const p = fated();
  const hero = p.hero();
  // Sets the stones on the server's hero directly and gives the power of the hero and of his hired
  // copy.
  const power = (stones: number) => {
    const fates = Array.from({ length: stones }, (_, cellIndex) => ({ baseId: DRAGON, level: 10, cellIndex }));
    p.player.grow(p.player.heroes[0]!, { fates });
    p.settle();
    const [copy] = hiredHeroes();
    return [hero.Cp, copy!.Cp];
  };
  const [bare] = power(0);
  const [strong] = power(1);
  // The copy has to be as strong as the hero himself, and a stone has to make a difference at all.
  expect([power(1), strong! > bare!]).toEqual([[strong, strong], true]);
  const lent = (tblindex: number) => {
    p.push('3.194', { updatecards: [{ tblindex, onlyid: 77 }] });
    return EntityCardMgr.getMe().getCard(77)!.Cp;
  };
  // Both lent heroes are alike but for the stone of the second, so the gap between them has to
  // equal what the same stone gives the player's own hero.
  expect(lent(2) - lent(1)).toBe(strong! - bare!);
});
// DUST enters the bag first but is of lower quality, so an unsorted list would fail.
test('the best stones of the bag come first, whatever came into it first', () => {
  const qualities = ranked(fated(DUST, DRAGON).mgr.BagInfo).map(qualityOf);
  expect(qualities[0]).toBeGreaterThan(qualities[1]!);
});
// Each case gives the stone, what the hero wears as pairs of kind and place, and the expected
// place. He has six stars: with 610013 in place 4, MOON would need place 5, which takes seven, so
// it goes nowhere. A TIGER in place 6 bars another one from all places.
test.each([
  ['an ordinary one', TIGER, [], 0],
  ['beside others', TIGER, [[DRAGON, 0]], 1],
  ['beside one of its type', TIGER, [[TIGER, 6]], undefined],
  [
    'with all open places full',
    TIGER,
    [
      [DRAGON, 0],
      [610003, 1],
      [610004, 2],
      [610005, 3],
      [610006, 6],
    ],
    undefined,
  ],
  ['of immortals', MOON, [], 4],
  ['of immortals beside a second one, whose place takes more stars', MOON, [[610013, 4]], undefined],
  ['only to be devoured', DUST, [], undefined],
])('where a stone goes: %s', (_, baseId, worn, place) => {
  const p = fated();
  const hero = p.hero();
  // Written straight to the client's card, past the server, so the case tests placeFor alone.
  hero.Fates = worn.map(([id = 0, cellIndex = 0], n) => ({ baseId: id, level: 1, expVal: 0, onlyId: n + 1, cellIndex }));
  expect(placeFor({ baseId, level: 1 }, hero)).toBe(place);
});
test('the library tells of stones at their highest level, also of those that have but one', () => {
  const p = fated();
  const library = ManagerFateLibrary.getMe();
  p.open(() => library.TurnOn());
  const levels = new Map(library.ui.FateList.array.map(({ stone }) => [stone.baseId, stone.level]));
  expect([levels.get(DRAGON), levels.get(DUST)]).toEqual([10, 1]);
});
// The three DUST stones bring 500 each, and 1500 lifts DRAGON to level 2 but not to 3. The window
// has to announce that level before the meal, and the server has to arrive at the same one.
test('a stone devours what was chosen, and rises as far as was announced', () => {
  const p = fated(DRAGON, SEVEN, DUST, TIGER, DUST, DUST);
  const eat = LayMGEatChoose.getMe();
  p.open(() => eat.open(p.ids[0]!));
  // The eater itself is missing, and the stones that only give experience come first.
  expect(eat.ui.listBag.array.map(({ stone }) => stone.baseId)).toEqual([DUST, DUST, DUST, TIGER, SEVEN]);
  p.tap(eat.ui.radio1);
  p.cut(() => {}); // what he has chosen stays chosen
  expect([eat.ui.labLev2.text, eat.ui.listBag.cells.map(({ ui }) => ui.select.visible)]).toEqual(['2级', [true, true, true, false, false]]);
  p.tap(eat.ui.btnDevour);
  p.step(500);
  expect(p.mgr.BagInfo.map(({ baseId, level, expVal }) => [baseId, level, expVal])).toEqual([
    [DRAGON, 2, 1500],
    [SEVEN, 1, 0],
    [TIGER, 1, 0],
  ]);
  // The box is still ticked, but the eaten stones are no longer chosen, so there is nothing to
  // devour.
  expect(eat.ui.btnDevour.disabled).toBe(true);
  // The first stone is now TIGER. It has never been raised, so the question that opens is the one
  // about quality, and the bag keeps its three stones until it is answered.
  p.tap(eat.ui.listBag.cell(0));
  p.tap(eat.ui.btnDevour);
  expect([p.mgr.BagInfo.length, stageMgr.GetOpenedLay('tongyongquerenkuang1') !== undefined]).toEqual([3, true]); // a precious one
});
