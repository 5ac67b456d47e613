import { expect, test, vi } from 'vitest';
import { CardUtils, EntityCardMgr, GlobalData, ToLev } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../worn/index.ts';
import './index.ts';
import { artifacts } from './artifacts.stand.ts';
import { FindLbGodWeapon, have, SLOT, wornBy } from './artifacts.ts';
import { LayGodWeapon, LayGodWeaponInten, LayGodWeaponReburn } from './LayGodWeapon.ts';
import { LayGodWeaponList } from './LayGodWeaponList.ts';
import { MgrGodWeaponEquip } from './MgrGodWeaponEquip.ts';
import { TipsFairyRelist } from './TipsFairyRelist.ts';

const [SWORD, BOW, SPIRIT] = [400201, 400202, 400111];

test('an artifact is worn, rises, becomes another with its level, and falls back for what it took', () => {
  const p = play(LayGodWeaponList.getMe, artifacts);
  const tip = LayGodWeapon.getMe();
  const inten = LayGodWeaponInten.getMe();
  const reburn = LayGodWeaponReburn.getMe();
  p.player.recruit(heroId(1001, 7), { lev: 120 });
  // The 15 spirit items pay for two steps, 5 and then 10, and the 50 of currency 2 for one reset.
  // The second sword stays in the bag to the end.
  p.player.give({ id: SWORD, cnt: 1 }, { id: SWORD, cnt: 1 }, { id: SPIRIT, cnt: 15 }, { res: 2, cnt: 50 });
  p.settle();
  const hero = EntityCardMgr.getMe().Cards.at(-1)!;
  const worn = () => wornBy(hero.OnlyID)!;
  const bare = hero.Cp;
  // The windows take the shown hero from here; without `currID` requests would name hero 0.
  fake('MgrHeroLay', { currID: hero.OnlyID, card: hero, refresh: () => {} });
  fake('s_FormationMgr', { IsInFormationType: () => true });
  // The hint is on while he wears none and one lies idle; below, it must be gone once he wears
  // one, though the other sword is still idle.
  expect(CardUtils.getMe().ChkRD(hero)).toBe(true);
  p.open(() => p.mgr.OpenLay({}));
  p.tap(p.ui.listBag.cell(0)?.ui.btnOper);
  const armed = hero.Cp;
  expect([worn().equipInfo?.index, armed > bare, CardUtils.getMe().ChkRD(hero)]).toEqual([SLOT, true, false]);

  // Opens the tip of the worn artifact afresh and taps one of its buttons. The piece is looked up
  // on each call, since its kind and level change between the calls.
  const press = (button: 'btnIntens' | 'btnRedo' | 'btnRedo3') => {
    p.step(500);
    p.open(() => tip.Open(worn(), true, false));
    p.step(500);
    expect(tip.ui.labEff.text).toBe(FindLbGodWeapon(worn().dwBaseId)!.desc); // he has not learnt what lights its effects
    p.tap(tip.ui[button]);
    p.step(500);
  };
  press('btnIntens');
  p.tap(inten.ui.btnIntens);
  p.step(500);
  p.tap(inten.ui.btnIntens);
  p.step(500);
  // Two steps have used up 5 + 10 items, and the hero's power must have risen above what the bare
  // artifact gave.
  expect([worn().param1, p.player.count(SPIRIT), hero.Cp > armed]).toEqual([2, 0, true]);
  p.open(() => p.mgr.OpenLay({}));
  expect(p.ui.boxEquip.dataSource?.equip.param1).toBe(2);
  p.mgr.TurnOff();
  p.tap(inten.ui.btnIntens); // nothing is left to pay with
  // The level stays at 2, and the player is told so in a single line.
  expect([worn().param1, p.lines.length]).toEqual([2, 1]);
  inten.TurnOff();

  p.open(() => p.mgr.OpenLay({}));
  press('btnRedo3');
  const turn = TipsFairyRelist.getMe();
  // The cell is found by its id and not by its place, so the order of the candidates does not
  // matter.
  p.tap(turn.ui.listFairy.cells.find((cell) => cell.dataSource?.item.dwBaseId === BOW));
  p.cut(() => p.tap(turn.ui.btnDone));
  p.step(500);
  expect([turn.isOpen, turn.ui.btnDone.gray, turn.ui.listFairy.array.some(({ item }) => item.dwBaseId === SWORD)]).toEqual([
    true,
    true, // it is not to become what it is
    true,
  ]);
  turn.TurnOff();
  // The level outlives the change, and the list, open since before it, must show the new name by
  // itself.
  expect([worn().dwBaseId, worn().param1, p.ui.boxEquip.ui.name.text]).toEqual([
    BOW,
    2,
    expect.stringContaining(FindLbGodWeapon(BOW)!.name),
  ]);
  press('btnRedo');
  // The reset window is opened a second time right after confirming, to see that it closes once
  // the level turns out to be 0.
  p.slowly(() => {
    p.tap(reburn.ui.btnConfirm);
    p.step(300);
    tip.Open(worn(), true, false);
    p.tap(tip.ui.btnRedo);
  });
  expect(reburn.isOpen).toBe(true);
  p.settle();
  expect(reburn.isOpen).toBe(false); // there is nothing left to take back
  // The refund is the full 15. The worn piece is a bow by now, so `have` takes the sword for an
  // ordinary item and counts the one left in the bag.
  expect([worn().param1, p.player.count(SPIRIT), have(SWORD, worn())]).toEqual([0, 15, 1]);
});
test('what resolved artifacts have given is shown', () => {
  const OpenLay = vi.fn();
  const p = play(MgrGodWeaponEquip.getMe, artifacts);
  fake('LayGotEasy', { OpenLay });
  // The message names its fields `id` and `cnt`, while the window is expected to receive `itemid`
  // and `itemcount`.
  p.push('2.105', { thecode: 0, gotitems: [{ id: SPIRIT, cnt: 7 }] });
  p.step();
  expect(OpenLay.mock.calls[0]?.[0]).toMatchObject([{ itemid: SPIRIT, itemcount: 7 }]);
});
test('one that lies in the bag rises level by level, each at its own price', () => {
  const p = play(LayGodWeaponInten.getMe, artifacts);
  p.player.give({ id: SWORD, cnt: 1 }, { id: SPIRIT, cnt: 15 });
  p.settle();
  p.open(() => p.mgr.open(GlobalData.GetBag.getItemByBaseId(SWORD)!));
  // At level 0 the step costs 5. After one tap the same window must show the 10 of level 1 and
  // point to level 2.
  expect(p.ui.listCost.dataSource).toMatchObject([{ cost: 5 }]);
  p.tap(p.ui.btnIntens);
  expect([p.ui.listCost.dataSource, p.ui.listAttrs.array[0]]).toMatchObject([[{ cost: 10 }], { next: ToLev(2) }]);
});
