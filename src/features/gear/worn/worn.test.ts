import { expect, test } from 'vitest';
import { AttrUtils, EntityCardMgr, EquipDefine, GlobalData, ItemEm, net } from '#kit';
import { player } from '#stand/player';
import { GEAR } from '#stand/rows/gear';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { HeroBase } from '../../heroes/heroes/HeroBase.ts';
import '../../heroes/heroes/index.ts';
import { MgrHeroLay } from '../../heroes/heroes/MgrHeroLay.ts';
import './index.ts';
import { LayEquipChange } from './LayEquipChange.ts';
import { MgrHeroEquip } from './MgrHeroEquip.ts';

const ATTACK = 2;
const { EquipPos_WuQi: index } = EquipDefine;
/**
 * Quality rises with the position here, while the window is expected to list the best first: with
 * three swords in the bag, cell 0 is swords[2] and cell 1 is swords[1].
 */
const swords = [0, 2, 4].map((quality) => GEAR[quality]![index]!);

test('a hero wears what is best for a place, is stronger by it, and has it still after a reload', () => {
  const p = play(LayEquipChange.getMe, player);
  p.player.recruit(heroId(1009, 4), { lev: 30 });
  for (const id of swords) p.player.give({ id, cnt: 1 });
  p.settle();
  const hero = EntityCardMgr.getMe().Cards.at(-1)!;
  const gear = MgrHeroEquip.getMe();
  const worn = () => gear.getEquip(hero.OnlyID, index)?.dwBaseId;
  const attack = () => AttrUtils.getFinalAttr('hero', hero.OnlyID).find(({ type }) => type === ATTACK)?.value ?? 0;
  // Opens the window with what is worn at that moment, so that a second choice is a swap.
  // ChkRDEquip is expected to stay true while a better sword is left in the bag.
  const choose = (n: number) => {
    p.open(() => p.mgr.open({ index, equip: gear.getEquip(hero.OnlyID, index) }));
    p.tap(p.ui.listEquip.cell(n)?.ui.btnuse);
    p.step(400);
    return [worn(), p.mgr.isOpen, gear.ChkRDEquip(hero)];
  };
  fake('MgrHeroLay', { currID: hero.OnlyID, card: hero, refresh: () => {} });
  const bare = attack();
  expect([gear.ChkRDEquip(hero), choose(1)]).toEqual([true, [swords[1], false, true]]);
  const armed = attack();
  expect(armed).toBeGreaterThan(bare);
  // The array is evaluated from left to right, so attack() is read after the swap.
  expect([choose(0), attack() > armed]).toEqual([[swords[2], false, false], true]);

  const piece = gear.getEquip(hero.OnlyID, index)!;
  expect([gear.GetOidByEquip(piece.i64Id), gear.GetHeroEquips(hero.OnlyID)?.length]).toEqual([hero.OnlyID, 1]);
  // The piece was fetched before this; the hero must still have it afterwards, and the window is
  // then opened with that earlier object.
  p.enter();
  p.step();
  expect(worn()).toBe(swords[2]);
  p.open(() => p.mgr.open({ index, equip: piece }));
  p.tap(p.ui.boxEquip.ui.btndrop);
  expect([worn(), attack(), p.ui.boxEquip.visible]).toEqual([undefined, bare, false]);
});
test('a piece is worn by one hero, in whatever order the server tells it', () => {
  const p = play(LayEquipChange.getMe, player);
  for (const base of [1009, 1002]) p.player.recruit(heroId(base, 4), { lev: 30 });
  p.player.give({ id: swords[0]!, cnt: 1 });
  const [before = 0, after = 0] = p.player.heroes.map(({ cardonlyid }) => cardonlyid!);
  const [theitem] = p.player.bag.items().values();
  const id = theitem!.i64ItemID;
  const gear = MgrHeroEquip.getMe();
  p.player.worn.wear(before, id);
  p.settle();
  // None of these messages names the first hero: the piece vanishes, is there again, and is worn
  // by the second. The last one alone has to end the first hero's claim to it.
  p.push('3.28', { delitemonlyid: id });
  p.push('3.28', { theitem: theitem! });
  p.push('3.19', { nErrorCode: 0, roleIndex: after, btPos: index, i64WearId: id });
  p.step();
  expect([gear.getEquip(before, index), gear.getEquip(after, index)?.i64Id, gear.GetOidByEquip(id)]).toEqual([undefined, id, after]);
});
test('a request that nothing has answered dresses nobody later', () => {
  const p = play(MgrHeroLay.getMe, player);
  for (const base of [1009, 1002]) p.player.recruit(heroId(base, 4), { lev: 30 });
  p.player.give({ id: swords[0]!, cnt: 1 });
  p.settle();
  const gear = MgrHeroEquip.getMe();
  const [one = 0, other = 0] = EntityCardMgr.getMe().Cards.map(({ OnlyID }) => OnlyID);
  const wear = (hero: number) => {
    gear.wearAll(hero, GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi));
    p.step(2000);
  };
  const { write } = net;
  // The request goes nowhere, and writing is restored before the long wait. Were it still pending
  // later, its pieces could land on the first hero after dropAll, or be missing for the second.
  net.write = () => {};
  wear(one);
  net.write = write;
  p.step(10_000);
  wear(one);
  gear.dropAll(one, gear.GetHeroEquips(one)!);
  p.step(2000);
  wear(other);
  expect([one, other].map((hero) => gear.getEquip(hero, index)?.dwBaseId)).toEqual([undefined, swords[0]]);
});
test('on a slow link the buttons that have heroes dressed and undressed wait, and neither turns into the other under the finger', () => {
  const p = play(MgrHeroLay.getMe, player);
  for (const base of [1009, 1002]) p.player.recruit(heroId(base, 4), { lev: 30 });
  p.player.give({ id: swords[0]!, cnt: 1 });
  p.settle();
  const [one, other] = EntityCardMgr.getMe().Cards;
  p.open(() => p.mgr.ShowCardLay(one));
  p.step(1000);
  const { btnEquip, btnDropAll } = HeroBase.getMe().ui;
  // A button counts as usable when it is both visible and enabled, so a hidden one and a waiting
  // one look alike here.
  const buttons = () => [btnEquip.visible && !btnEquip.disabled, btnDropAll.visible && !btnDropAll.disabled];
  const slowly = (button: typeof btnEquip) => {
    p.slowly(() => {
      p.tap(button);
      for (const hero of [other, one]) {
        p.mgr.ShowCardLay(hero); // the other one would take the same pieces
        p.step(400);
        expect(buttons()).toEqual([false, false]);
      }
    });
    p.step(1000);
    return buttons();
  };
  // The calls run in order: the second can tap btnDropAll because the first has left the hero
  // dressed.
  expect([slowly(btnEquip), slowly(btnDropAll)]).toEqual([
    [false, true],
    [true, false],
  ]);
});
