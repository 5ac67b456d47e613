import { expect, test } from 'vitest';
import { AttrUtils, CRedDot, EntityCardMgr, GlobalRef, HeroPicker } from '#kit';
import { HEROES, heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../heroes/deputies/index.ts';
import '../../heroes/heroes/index.ts';
import '../lord/index.ts';
import { crystal } from '../../summoning/crystal/crystal.stand.ts';
import './index.ts';
import { MgrCardStore } from '../../heroes/heroes/MgrCardStore.ts';
import { bondServer } from './bonds.stand.ts';
import { Finished } from './bonds.ts';
import { JibanAttrPreview } from './JibanAttrPreview.ts';
import { JibanManager } from './JibanManager.ts';

const FIRST = 10001;
/** Heroes of the first kind of bond. */
const [one, other] = HEROES.filter((_, n) => n % 3 === 0).map(({ sign }) => heroId(sign, 5));
/**
 * Counts attributes, not their values: first those for the lord, then those for a hero under him.
 * `pre` spares the hero from having to be in a formation.
 */
const sums = () => [AttrUtils.getExtAttr('lord', FIRST).length, AttrUtils.getExtAttr('hero', 1, { lordID: FIRST, pre: true }).length];
function begin(heroes = [one!, other!]) {
  const p = play(JibanManager.getMe, bondServer);
  // A stage this far on keeps the main line from closing any place.
  fake('Hunt', { stage: 99 });
  for (const id of heroes) p.player.recruit(id);
  p.sync();
  p.settle();
  p.open();
  return {
    ...p,
    /** Chooses the first who is offered. */
    choose() {
      p.step(600);
      p.tap(HeroPicker.getMe().ui.listCard.cell(0));
      // Read before the choice is confirmed, while the picker still describes the hero.
      const told = HeroPicker.getMe().ui.labDesc.text;
      p.tap(HeroPicker.getMe().ui.btnSure);
      p.step(600);
      return told;
    },
  };
}

test('a hero at his side makes the lord stronger, and all who fight under him; then he is needed there', () => {
  const p = begin();
  expect([
    CRedDot.tipType('LeadroleJiban'),
    p.ui.listLeft.cell(0)?.ui.add.visible,
    p.ui.listRight.cell(0)?.ui.lock.visible,
    sums(),
  ]).toEqual([true, true, true, [0, 0]]);
  p.tap(p.ui.listRight.cell(0));
  // Position 1 of kind 0 asks for level 5 × 1 + 10 × 0 = 5 and grade 1 + 0 = 1.
  expect(p.lines.at(-1)).toBe('需要主公达到1阶5级');
  p.tap(p.ui.listLeft.cell(0));
  expect(p.choose()).toMatch(/^主公：.+\+\d+　全队：.+\+\d+%\n6星　主公：.+\+\d+/);
  const bound = EntityCardMgr.getMe().Cards.find(({ OnlyID }) => p.mgr.isLeaderJiban(OnlyID))!;
  // A row holds one attribute for the lord and two for the heroes, hence 1 and 2. The hero can't
  // be dismissed while he is bound, and the dot goes out because no open place is free.
  expect([
    sums(),
    p.ui.lstHeroAttrAdd.array.length,
    p.ui.listLeft.cell(0)?.ui.labName.text,
    bound.DisMiss() !== 0,
    CRedDot.tipType('LeadroleJiban'),
  ]).toEqual([[1, 2], 2, bound.Name, true, false]);
  // Giving him up as material is refused by the server too, not just by the client.
  expect(p.player.useUp([{ camp: 101, star: 5, count: 1 }], { Parm1OnlyId: [], Parm2OnlyId: [bound.OnlyID], Parm2Item: [] })).not.toBe(0);
  GlobalRef.SelectJibanPanel?.reqTakeoffAll(bound.OnlyID);
  p.settle();
  expect([sums(), bound.DisMiss()]).toEqual([[0, 0], 0]);
  // All heroes go into the crystal, so whoever the picker puts first is surely held by it.
  for (const { OnlyID: hero } of EntityCardMgr.getMe().Cards) p.player.me.of(crystal).slots.set(hero, { hero, old: 1, free: 0 });
  p.tap(p.ui.listLeft.cell(0));
  p.choose();
  expect(sums()).toEqual([1, 2]); // whom the crystal raises is free for it
  const isFinished = () => [4, 5].map((pos) => Finished.getMe().places.has(`0 ${pos}`));
  const finished = (...places: number[]) => {
    // The id carries the kind and the count carries the position.
    p.push('3.251', { infos: places.map((itemcount) => ({ itemid: 0, itemcount })) });
    return isFinished();
  };
  // The second message names position 5 alone, so 4 must be gone: the set is replaced, not added
  // to.
  expect([finished(4, 5), finished(5)]).toEqual([
    [true, true],
    [false, true],
  ]);
});

test('his bond tells what more stars would give, from his own on; another takes his place, and is found from the list of heroes', () => {
  // The last hero of the first kind has rows from 5 to 15 stars, long enough that the row for 11
  // has to be scrolled to.
  const { sign } = HEROES.findLast((_, n) => n % 3 === 0)!;
  const p = begin([heroId(sign, 11), one!]);
  const tip = JibanAttrPreview.getMe();
  const bound = () => p.ui.listLeft.cell(0)?.ui.labName.text;
  const look = () => {
    p.tap(p.ui.listLeft.cell(0));
    p.step(600);
  };
  look();
  p.choose();
  look();
  const row = tip.ui.listAttr.cells.find(({ dataSource }) => dataSource?.star === 11);
  // The lower edge of his row must lie within the list, which shows that it was scrolled far
  // enough.
  expect([row?.ui.imgAct.visible, row!.y + row!.height <= tip.ui.listAttr.height]).toEqual([true, true]);
  expect(tip.ui.listAttr.array.map(({ star }) => star)).toEqual([5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15]);
  const before = bound();
  p.tap(tip.ui.btnChange);
  p.choose();
  // The second card is the hero who was not chosen at first, and now the one left to choose.
  const [, after] = EntityCardMgr.getMe().Cards;
  expect([before === after!.Name, bound()]).toEqual([false, after!.Name]);

  const { s_CardFMgr, s_LordFrame } = GlobalRef;
  const heroes = MgrCardStore.getMe();
  p.open(() => heroes.TurnOn());
  p.step(600);
  // A tap on the bound hero in the list of heroes leads to his bond instead of his own page.
  p.tap(heroes.ui.listItems.cells.find(({ dataSource }) => dataSource === after)?.ui.icon);
  p.step(600);
  // The heroes' window has left the stage while the lords' window is in front.
  expect([bound(), s_CardFMgr!.view!.stage]).toEqual([after!.Name, undefined]);
  look();
  p.tap(tip.ui.btnRemove);
  expect(sums()).toEqual([0, 0]);
  s_LordFrame!.TurnOff();
  expect(s_CardFMgr!.view!.stage).toBeDefined(); // where he came from
});
