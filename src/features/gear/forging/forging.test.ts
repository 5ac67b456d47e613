/*
 * Drives the forge as a player would: taps buttons, lets time pass with `step`, then compares
 * piece levels, what is left in the bag and what the window shows. Apart from the star table,
 * which calls `levelStars` directly, the tests start from `smithy`, which equips the first hero,
 * opens the window and hands back readers for his pieces. Data has to be given and settled before
 * the window draws, so tests that add heroes later call `settle` and `Redraw` again. The last test
 * leaves the main window for the two that handle one piece from the bag.
 */
import { expect, test, vi } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { type EntityCard, EntityCardMgr, type EntityItem, GlobalData, ItemPicker, LayReturns, stageMgr } from '#kit';
import { GEAR } from '#stand/rows/gear';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../system/role/index.ts';
import '../worn/index.ts';
import './index.ts';
import { levelStars } from '../levelStars.ts';
import { MgrHeroEquip } from '../worn/MgrHeroEquip.ts';
import { forge } from './forging.stand.ts';
import { LayMakeEquip } from './LayMakeEquip.ts';
import { MgrShenbing, TipEquipInten } from './single.ts';

const IRON = 400101;
const DIVINE = 160001;
/**
 * The first two entries are worn in slots 0 and 1. `levels` relies on that, since it reads the
 * piece at position n of `worn` from slot n.
 */
const [SWORD = 0, COAT = 0] = GEAR[2]!;

/** A hero who wears some pieces, and a bag with what the forge takes. */
function smithy(worn: readonly number[], more: readonly number[] = []) {
  const p = play(LayMakeEquip.getMe, forge);
  if (!p.player.heroes.length) p.player.recruit(heroId(1009, 4), { lev: 30 });
  p.player.give({ id: IRON, cnt: 5 }, { res: 1, cnt: 100000 }, ...[...worn, ...more].map((id) => ({ id, cnt: 1 })));
  const hero = p.player.heroes[0]!.cardonlyid!;
  // Finds the first piece of each kind, so `worn` cannot name the same kind twice; a second one
  // goes in `more` and stays in the bag as a spare.
  const ids = worn.map((id) => [...p.player.bag.items().values()].find((i) => i.dwBaseID === id)!.i64ItemID);
  p.player.worn.wear(hero, ...ids);
  p.settle();
  // By default every hero the player owns counts as placed and nobody assists. Tests about who is
  // listed replace this fake.
  fake('s_FormationMgr', { GetHerosInType: () => EntityCardMgr.getMe().Cards, GetAssistsInType: () => [] });
  p.open();
  // Rolls made with Math.random come out as 0, so the results do not differ from run to run.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const at = (slot: number) => MgrHeroEquip.getMe().getEquip(EntityCardMgr.getMe().Cards[0]!.OnlyID, slot) as EntityItem;
  return { ...p, at, levels: () => worn.map((_, slot) => [at(slot).swlev, at(slot).swhislev]) };
}

test('a piece is strengthened at its price; a reset gives that back and leaves what was reached', () => {
  const p = smithy([SWORD]);
  p.tap(p.ui.btnUp);
  p.step(500);
  // The first level costs one iron, 5 to 4. The pair is the present level, then the highest
  // reached.
  expect([p.levels(), p.player.count(IRON)]).toEqual([[[1, 1]], 4]);
  expect(p.ui.boxEqInfo.ui.name.text).toBe(`${p.at(0).baseInfo?.name}+1`);
  p.tap(p.ui.btnReset1);
  p.step(500);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(500);
  // The iron is back at 5 and the level at 0, while the highest level stays at 1.
  expect([p.levels(), p.player.count(IRON)]).toEqual([[[0, 1]], 5]);
});
// Ten stars as digits: 0 is hidden, a dash is gray, and 1 to 3 name the skin. At +3 of +8 three
// are lit, five gray and two hidden. Past ten the next skin replaces stars from the left: +15 has
// five of the second over five of the first. The fourth ten uses the first skin again, so +33
// shows three of it before seven of the third.
test.each([
  [3, 8, '111-----00'],
  [10, 10, '1111111111'],
  [15, 15, '2222211111'],
  [33, 33, '1113333333'],
  [40, 40, '1111111111'],
])('at +%i of +%i the stars tell both', (level, highest, stars) => {
  // A skin that is not in the table gives undefined, which `join` leaves out; the string is then
  // too short and the test fails.
  const shown = levelStars(level, highest).map(({ star: { visible, gray, skin } }) =>
    !visible ? '0' : gray ? '-' : { 'img_star1.png': '1', 'img_star3.png': '2', 'img_star4.png': '3' }[skin],
  );
  expect(shown.join('')).toBe(stars);
});
test('deputies and those who assist come to the forge, too, and whoever is brought there', () => {
  const p = smithy([SWORD]);
  const names = () => p.ui.listHero.array.map(({ hero }) => hero.OnlyID);
  expect(p.ui.btnHeroSwitch.visible).toBe(false);
  p.player.recruit(heroId(1002, 5), { lev: 30 });
  p.settle();
  const [master, deputy] = EntityCardMgr.getMe().Cards as [EntityCard, EntityCard];
  // Only the master is placed now, so the deputy can be reached through `sisCards` alone, which is
  // what the switch button goes by.
  fake('s_FormationMgr', { GetHerosInType: () => [master], GetAssistsInType: () => [] });
  vi.spyOn(master, 'sisCards', 'get').mockReturnValue([{ itemid: deputy.OnlyID, itemcount: 1 }] as never);
  p.mgr.Redraw();
  p.tap(p.ui.btnHeroSwitch);
  expect([names(), p.mgr.CardOid]).toEqual([[deputy.OnlyID], deputy.OnlyID]);
  p.step(500);
  p.tap(p.ui.btnHeroSwitch);
  expect(names()).toEqual([master.OnlyID]);
  p.mgr.openFor(deputy.OnlyID);
  // `openFor` puts the deputy first in the list and selects him, though he is neither placed nor
  // assisting.
  expect([names(), p.mgr.CardOid]).toEqual([[deputy.OnlyID, master.OnlyID], deputy.OnlyID]);
  fake('s_FormationMgr', { GetHerosInType: () => [master], GetAssistsInType: () => [deputy] });
  p.mgr.Redraw();
  expect(names()).toEqual([master.OnlyID, deputy.OnlyID]);
});
test('each visit begins with whoever has something to do, and an arrow leads to him when he is out of sight', () => {
  const p = smithy([SWORD]);
  // Six more make seven heroes, too many to be in sight at once. Only the first wears a piece, so
  // he alone has something to do.
  for (const sign of [1002, 1008, 1009, 2008, 2009, 3008]) p.player.recruit(heroId(sign, 5), { lev: 30 });
  p.settle();
  p.mgr.Redraw();
  p.step(500);
  const { listHero, tipleft, arrR, arrL } = p.ui;
  const smith = p.mgr.CardOid;
  p.tap(arrR);
  p.step(500);
  expect([tipleft.visible, arrL.visible, arrR.visible]).toEqual([true, true, false]);
  // Index 6 is the last of the seven, which can be tapped once the arrow has scrolled the list.
  p.tap(listHero.cell(6));
  expect(p.mgr.CardOid).not.toBe(smith);
  p.mgr.TurnOff();
  p.open();
  expect(p.mgr.CardOid).toBe(smith);
});
test('the quick way raises the lowest piece as long as the material reaches', () => {
  const p = smithy([SWORD, COAT]);
  p.tap(p.ui.btnQuickUp);
  p.step(500);
  expect(p.levels()[0]).toEqual([0, 0]); // he is asked first
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  p.push('3.180', { thecode: 1, optype: 1 }); // a piece does not break through meanwhile
  // Twenty steps of 200 make four seconds, enough for the run to end by itself.
  for (let n = 0; n < 20; n++) p.step(200);
  // The levels go to the sword, the coat, then the sword again, since the lowest piece is next.
  // These three take four of the five iron, and the one left does not reach for another. The
  // button is free again afterwards.
  expect([p.levels(), p.player.count(IRON), p.ui.btnQuickUp.disabled]).toEqual([
    [
      [2, 2],
      [1, 1],
    ],
    1,
    false,
  ]);
});
test('the quick way goes on with one piece, though its steps are quicker than a second tap', () => {
  const p = smithy([SWORD]);
  // Called directly, so no question comes up first. Forty steps of 16 are 640 milliseconds, in
  // which two levels have to fit.
  p.mgr.quickUp();
  for (let n = 0; n < 40; n++) p.step(16);
  expect(p.levels()).toEqual([[2, 2]]);
});
test('the quick way is for the hero whom the player agreed to: it ends where he turns to the next', () => {
  const p = smithy([SWORD], [SWORD]);
  p.player.recruit(heroId(2008, 4), { lev: 30 });
  const spare = [...p.player.bag.items().values()].find(({ dwBaseID }) => dwBaseID === SWORD)!;
  p.player.worn.wear(p.player.heroes.at(-1)!.cardonlyid!, spare.i64ItemID);
  p.settle();
  p.mgr.Redraw();
  p.mgr.quickUp();
  // Long enough for the first level and too short for the second, so that the tap on the other
  // hero falls in the middle of the run.
  p.step(50);
  p.tap(p.ui.listHero.cell(1));
  for (let n = 0; n < 20; n++) p.step(200);
  const levels = EntityCardMgr.getMe().Cards.map(({ OnlyID }) => MgrHeroEquip.getMe().getEquip(OnlyID, 0)?.swlev);
  // The first hero keeps the one level he got, the second hero's sword stays at 0, and the button
  // is usable again.
  expect([levels, p.ui.btnQuickUp.disabled]).toEqual([[1, 0], false]);
});
test('a divine weapon devours what was chosen for it, and nothing that has been confirmed by nobody', () => {
  const p = smithy([DIVINE], Array(12).fill(SWORD));
  const picker = ItemPicker.getMe();
  // Opens the picker, marks the first entry and leaves by the given button, so that both ways out
  // differ in nothing else.
  const choose = (button: 'btnSure' | 'btnCancel') => {
    p.tap(p.ui.btnfixsoul);
    p.step(500);
    p.tap(picker.ui.listCost.cell(0));
    p.tap(picker.ui[button]);
    p.step(500);
  };
  p.tap(p.ui.tabChange.items[1]);
  choose('btnCancel');
  expect(p.ui.btnbreak.disabled).toBe(true);
  choose('btnSure');
  expect(p.ui.SoulAttr.cell(0)?.ui.markAttr.text).toBe('+13');
  p.tap(p.ui.btnbreak);
  p.step(500);
  // One sword adds 60 to `nparm`; 11 of the 12 remain and the choice is empty again.
  expect([p.at(0).nparm, p.player.count(SWORD), p.ui.labSNum.text]).toEqual([60, 11, '0件']);
  p.tap(p.ui.btnfixsoul);
  p.step(500);
  p.tap(picker.ui.btnAuto);
  p.tap(picker.ui.btnSure);
  // Eleven swords are left, but the automatic choice stops at ten.
  expect(p.ui.labSNum.text).toBe('10件');
  p.mgr.TurnOff();
  p.open();
  p.tap(p.ui.tabChange.items[1]);
  // Closing without devouring forgets the choice.
  expect([p.ui.labSNum.text, p.ui.btnbreak.disabled]).toEqual(['0件', true]);
});
test('of a stack it devours as many as were chosen', () => {
  const p = smithy([DIVINE]);
  p.player.give({ id: GEAR[0]![0]!, cnt: 12 });
  p.settle();
  p.tap(p.ui.tabChange.items[1]);
  p.tap(p.ui.btnfixsoul);
  p.step(500);
  const picker = ItemPicker.getMe();
  p.tap(picker.ui.btnAuto);
  // The automatic choice takes ten, as above, and this tap takes one of them back.
  p.tap(picker.ui.listCost.cell(0));
  p.tap(picker.ui.btnSure);
  p.step(500);
  p.slowly(() => {
    p.tap(p.ui.btnbreak);
    expect([p.ui.labSNum.text, p.ui.btnbreak.disabled]).toEqual(['0件', true]);
  });
  p.step(500);
  // Nine of the twelve are gone, not the whole stack.
  expect(p.player.count(GEAR[0]![0]!)).toBe(3);
});
test('what was chosen for one weapon is not for that of the next hero', () => {
  const p = smithy([DIVINE], [DIVINE, SWORD]);
  p.player.recruit(heroId(2008, 4), { lev: 30 });
  const spare = [...p.player.bag.items().values()].find(({ dwBaseID }) => dwBaseID === DIVINE)!;
  p.player.worn.wear(p.player.heroes.at(-1)!.cardonlyid!, spare.i64ItemID);
  p.settle();
  p.mgr.Redraw();
  const heroes = p.ui.listHero.array.map(({ hero }) => hero.OnlyID);
  p.tap(p.ui.tabChange.items[1]);
  p.tap(p.ui.btnfixsoul);
  p.step(500);
  p.tap(ItemPicker.getMe().ui.btnAuto);
  p.tap(ItemPicker.getMe().ui.btnSure);
  p.step(500);
  const chosen = heroes.map((_, nth) => {
    // The first hero is tapped again before the second, so the choice must outlast a tap on its
    // own hero and yet not show for the other.
    p.tap(p.ui.listHero.cell(nth));
    return [p.ui.labSNum.text, p.ui.btnbreak.disabled];
  });
  expect(chosen).toEqual([
    ['1件', false],
    ['0件', true],
  ]);
});
test('a piece in the bag rises and devours in windows of its own', () => {
  const p = smithy([], [SWORD, COAT, DIVINE]);
  const inten = TipEquipInten.getMe();
  const soul = MgrShenbing.getMe();
  // Looks the piece up anew at each call, so that the levels compared are those the bag holds at
  // that moment.
  const piece = (id: number) => GlobalData.GetBag.getItemByBaseId(id)!;
  p.open(() => inten.open(piece(COAT)));
  p.tap(inten.ui.btnIntens);
  expect([piece(COAT).swlev, inten.ui.labHisLev.text]).toEqual([1, '+1']);
  inten.TurnOff();
  p.open(() => soul.open(piece(DIVINE)));
  p.tap(soul.ui.btnfixsoul);
  p.step(500);
  p.tap(ItemPicker.getMe().ui.btnAuto);
  p.tap(ItemPicker.getMe().ui.btnSure);
  p.step(500);
  p.tap(soul.ui.btnbreak);
  // The 60 is the worth of one sword, as in the main window, and the bag has no sword left.
  expect([piece(DIVINE).nparm, GlobalData.GetBag.getItemByBaseId(SWORD)]).toEqual([60, undefined]);
});
