// What a player has raised is never used up unasked: every button that chooses for him spares it, and where there is nothing else a
// question comes first.
import { expect, test } from 'vitest';
import { TblItem, TblRuneAttr } from '#gen/tables';
import {
  EntityCardMgr,
  GlobalData,
  GlobalRef,
  HeroPicker,
  HeroTab,
  ItemEm,
  ItemPicker,
  LayReturns,
  layers,
  rows,
  send,
  WealthDefine,
} from '#kit';
import { GEAR } from '#stand/rows/gear';
import { heroId } from '#stand/rows/heroes';
import { Button } from '../src/engine/controls.ts';
import type { Node } from '../src/engine/node.ts';
import { addStones, fates } from '../src/features/gear/fates/fates.stand.ts';
import { LayMGEatChoose } from '../src/features/gear/fates/LayMGEatChoose.ts';
import { MgrShenbing } from '../src/features/gear/forging/single.ts';
import { LayEquipResolve } from '../src/features/gear/resolve/LayEquipResolve.ts';
import { LayBookMerage } from '../src/features/gear/runes/LayBookMerage.ts';
import { RuneFeeding } from '../src/features/gear/runes/RuneFeeding.ts';
import { addRune, runes } from '../src/features/gear/runes/runes.stand.ts';
import { MgrHeroFly } from '../src/features/heroes/ascension/MgrHeroFly.ts';
import { MgrBeast } from '../src/features/heroes/beasts/MgrBeast.ts';
import { HeroStar } from '../src/features/heroes/heroes/HeroStar.ts';
import { MgrHeroXianJi } from '../src/features/heroes/palace/MgrHeroXianJi.ts';
import { MgrPalaceGradeStar } from '../src/features/heroes/palace/MgrPalaceGradeStar.ts';
import { MgrYZShengJie } from '../src/features/lords/seals/MgrYZShengJie.ts';
import { Ask } from '../src/features/lords/seals/seals.ts';
import { comer, letIn } from './game.ts';

type Client = ReturnType<typeof comer>;
/** What is to be tapped is looked up once all has been drawn. */
type Tap = (find: () => Node | undefined) => void;
/**
 * One button that uses things up, described so that choose can run them all alike. begin and add
 * work on the player's record before the client enters; go works on the open windows afterwards.
 * What add returns must be the same kind of id that left lists, because choose looks for the one
 * in the other.
 */
interface Way {
  /** What it is done to. */
  begin?(client: Client): void;
  /** One of what it uses up; gives its id. */
  add(client: Client, raised: boolean): unknown;
  /** Those that are still there. */
  left(client: Client): readonly unknown[];
  /** Has the button choose, and confirms. */
  go(client: Client, tap: Tap): void;
}
const [CAO, LU] = [1009, 4001];
const [ESSENCE, SEAL, JADE, WEAPON] = [400108, 270001, 48, 160001];
/**
 * The first row of quality 1 and of quality 2. The stone of quality 2 does the devouring, so it
 * must differ from the ones that are counted.
 */
const [STONE = 0, OTHER_STONE = 0] = [1, 2].map((quality) => rows(TblItem, { type: ItemEm.ItemEm_MingGe, quality })[0]?.id);
const [SWORD = 0] = GEAR[2]!;
/**
 * Two different runes of the same quality: one is used up, the other is the one that is fed.
 */
const [RUNE = 0, OTHER_RUNE = 0] = rows(TblRuneAttr, { quality: 2, isExp: 0 }).map(({ id }) => id);
const TREASURE = rows(TblItem, { subType: ItemEm.ItemEm_Sub_Lingbao }).find(
  ({ type, quality }) => type === ItemEm.ItemEm_Wuqi && quality < 4,
)!.id;

/**
 * The first hero is the one that begin recruits and that is worked on, so he does not count among
 * those used up.
 */
const heroes = ({ player }: Client) => player.heroes.slice(1).map(({ cardonlyid }) => cardonlyid);
/**
 * Makes a recruiter for heroes of one kind. The new one is read from the end of the list, and a
 * raised one differs just by level and insqua.
 */
const hero =
  (sign: number, star: number): Way['add'] =>
  ({ player }, raised) => {
    player.recruit(heroId(sign, star), raised ? { lev: 60, insqua: 1 } : {});
    return player.heroes.at(-1)!.cardonlyid;
  };
/** What raises him is what he wears. */
const wearer =
  (sign: number, star: number): Way['add'] =>
  (client, raised) => {
    const { player } = client;
    // Recruited plain even when raised is asked for, so that the sword alone has to protect him.
    const id = hero(sign, star)(client, false) as number;
    if (raised) player.worn.wear(id, things(SWORD).add(client, true));
    return id;
  };
/**
 * The add and left of things in the bag. Both go by the same base id, so a ware that begin gives
 * under another id stays out of the count.
 */
const things = (id: number) => ({
  add({ player }: Client, raised: boolean) {
    player.give({ id, cnt: 1 });
    // Several with this base id may lie there; the last is the one just given.
    const item = [...player.bag.items().values()].findLast(({ dwBaseID }) => dwBaseID === id)!;
    // The gemstone is set on the treasure alone; other things count as raised by their
    // histopintenlev.
    player.change(item.i64ItemID, raised ? { histopintenlev: 5, gemstoneID: id === TREASURE ? 5 : 0 } : {});
    return item.i64ItemID;
  },
  left: ({ player }: Client) =>
    [...player.bag.items().values()].filter(({ dwBaseID }) => dwBaseID === id).map(({ i64ItemID }) => i64ItemID),
});
const rune: Pick<Way, 'add' | 'left'> = {
  // Changes the record that lies in the bag itself, so the client receives the raised values when
  // it enters.
  add({ player: { me } }, raised) {
    const [made] = addRune(me, RUNE);
    if (raised) Object.assign(made!, { lev: 3, exp: 5000 });
    return made!.onlyid;
  },
  left: ({ player: { me } }) => me.of(runes).bag.flatMap(({ baseid, onlyid }) => (baseid === RUNE ? onlyid : [])),
};
const himself = ({ player }: Client) => player.heroes[0]!.cardonlyid;
/**
 * The finders are functions because the picker opens through an earlier tap; its buttons are
 * looked up only when their turn comes.
 */
const fromPicker = (tap: Tap) => {
  tap(() => ItemPicker.getMe().ui.btnAuto);
  tap(() => ItemPicker.getMe().ui.btnSure);
};

const WAYS: Record<string, Way> = {
  升星: {
    begin: ({ player }) => player.recruit(heroId(CAO, 3)),
    add: hero(CAO, 3),
    left: heroes,
    // Opens the star page of the first hero, lets the picker fill one place by itself and
    // confirms. The picker's choice is what the test is after, so nothing is chosen by hand.
    go(client, tap) {
      GlobalRef.MgrHeroLay?.OpenCardTabByOid(himself(client), HeroTab.Star);
      tap(() => HeroStar.getMe().ui.listCardStar.cell(1));
      tap(() => HeroPicker.getMe().ui.btnAuto);
      tap(() => HeroPicker.getMe().ui.btnSure);
      tap(() => HeroStar.getMe().ui.btnUpStar);
    },
  },
  王宫升星: {
    begin: ({ player }) => player.recruit(heroId(CAO, 3), { lev: 90 }),
    add: wearer(CAO, 3),
    left: heroes,
    go(_, tap) {
      MgrPalaceGradeStar.getMe().TurnOn();
      tap(() => MgrPalaceGradeStar.getMe().ui.listCardStar.cell(2));
      tap(() => HeroPicker.getMe().ui.btnAuto);
      tap(() => HeroPicker.getMe().ui.btnSure);
      tap(() => MgrPalaceGradeStar.getMe().ui.btnDone);
    },
  },
  飞升: {
    // The hero to ascend is recruited first, which makes him heroes[0] for himself(), and he gets
    // his essence, so that the heroes added later are all that decides.
    begin({ player }) {
      player.recruit(heroId(LU, 11), { lev: 200, insqua: 10 });
      player.give({ id: ESSENCE, cnt: 100 });
    },
    add: hero(LU, 5),
    left: heroes,
    go(client, tap) {
      GlobalRef.MgrHeroLay?.OpenCardTabByOid(himself(client), HeroTab.Star);
      tap(() => MgrHeroFly.getMe().ui.btnDone);
    },
  },
  献祭: {
    begin: ({ player }) => player.recruit(heroId(CAO, 5)),
    add: hero(CAO, 3),
    left: heroes,
    go(_, tap) {
      MgrHeroXianJi.getMe().TurnOn();
      tap(() => MgrHeroXianJi.getMe().ui.btnAuto);
      tap(() => MgrHeroXianJi.getMe().ui.btnDone);
    },
  },
  符文合成: {
    ...rune,
    go(_, tap) {
      LayBookMerage.getMe().TurnOn();
      for (const _ of [1, 2, 3]) tap(() => LayBookMerage.getMe().ui.btnDecrease);
      tap(() => LayBookMerage.getMe().ui.btnAuto);
      tap(() => LayBookMerage.getMe().ui.btnFruitCom);
    },
  },
  符文强化: {
    ...rune,
    // Added before the runes to be eaten, so it lies at bag[0], where go looks for it. Its base id
    // is another, so left does not count it.
    begin: ({ player: { me } }) => addRune(me, OTHER_RUNE),
    go({ player: { me } }, tap) {
      RuneFeeding.getMe().open(me.of(runes).bag[0]!.onlyid);
      tap(() => RuneFeeding.getMe().ui.btnAuto);
      tap(() => RuneFeeding.getMe().ui.btnInten);
    },
  },
  命格吞噬: {
    // Comes first for the same reason: go opens the window for bag[0], and left counts the other
    // stone alone.
    begin: ({ player: { me } }) => addStones(me, { baseId: OTHER_STONE }),
    add: ({ player: { me } }, raised) => addStones(me, { baseId: STONE, level: raised ? 5 : 1 })[0]!.onlyId,
    left: ({ player: { me } }) => me.of(fates).bag.flatMap(({ baseId, onlyId }) => (baseId === STONE ? onlyId : [])),
    go({ player: { me } }, tap) {
      LayMGEatChoose.getMe().open(me.of(fates).bag[0]!.onlyId);
      tap(() => LayMGEatChoose.getMe().ui.radio0);
      // Where all stones are raised the button stays disabled. One is then picked by hand, as
      // otherwise there would be nothing to devour and no question to wait for. The state can be
      // read here since tap steps the client after tapping.
      if (LayMGEatChoose.getMe().ui.btnDevour.disabled) tap(() => LayMGEatChoose.getMe().ui.listBag.cell(0)); // it chose none
      tap(() => LayMGEatChoose.getMe().ui.btnDevour);
    },
  },
  印章升阶: {
    begin: ({ player }) => player.give({ id: SEAL, cnt: 1 }, { res: JADE, cnt: 1000 }),
    add({ player }, raised) {
      player.give({ id: SEAL, cnt: 1 });
      // Object.assign gives back the seal itself, so one expression changes it and yields its oid.
      return Object.assign(player.seals.at(-1)!, { intenlev: raised ? 5 : 0 }).oid;
    },
    left: ({ player }) => player.seals.map(({ oid }) => oid).filter((oid) => oid !== 1), // that one is worn
    // settle is taken off the client and called bare, so it must not depend on this.
    go({ player, settle }, tap) {
      const { oid } = player.seals[0]!;
      send('3.191', { optype: Ask.Wear, parm1: oid, parm2: 0 });
      // The seal has to be worn before the window opens for it, so the answer is waited for.
      settle();
      MgrYZShengJie.getMe().open(oid);
      tap(() => MgrYZShengJie.getMe().ui.btnChoose);
      fromPicker(tap);
      tap(() => MgrYZShengJie.getMe().ui.btnConfirm);
    },
  },
  吞噬: {
    // The weapon to be strengthened has another base id than the swords, so the count of swords
    // shows what was used up.
    begin: ({ player }) => player.give({ id: WEAPON, cnt: 1 }),
    ...things(SWORD),
    go(_, tap) {
      // Looked up in the client's own bag, which works because go runs after the client has
      // entered.
      MgrShenbing.getMe().open(GlobalData.GetBag.getItemByBaseId(WEAPON)!);
      tap(() => MgrShenbing.getMe().ui.btnfixsoul);
      fromPicker(tap);
      tap(() => MgrShenbing.getMe().ui.btnbreak);
    },
  },
  分解: {
    ...things(TREASURE),
    go(_, tap) {
      LayEquipResolve.getMe().TurnOn();
      tap(() => LayEquipResolve.getMe().ui.btnAll);
      tap(() => LayEquipResolve.getMe().ui.btnFenJie);
    },
  },
};
/**
 * Among plain ones this makes one raised and three plain; otherwise four raised.
 */
const ENOUGH = 4;
const all = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(all)] : []);
/**
 * The last match in the tree, so of two buttons with the same label the one further back in the
 * list of floats is taken.
 */
const button = (label: string) => all(layers.float).findLast((node) => node instanceof Button && node.label === label && node.touchable);

/** Has the button choose among one raised thing and so many plain ones, or among raised ones alone. */
function choose(way: Way, plain: boolean) {
  const client = comer(true);
  client.player.set(WealthDefine.WT_DENGJI, 100);
  // Emptied so that the hero begin recruits becomes heroes[0], on which heroes and himself rely.
  client.player.heroes.splice(0);
  client.player.give({ res: 1, cnt: 10_000_000 });
  way.begin?.(client);
  // The first step lets the view appear before find looks for it; the second lets the tap take
  // effect before the caller reads what is left.
  const tap: Tap = (find) => {
    client.step(1000);
    client.tap(find());
    client.step(1000);
  };
  // With plain true the flags are true, false, false, false, so first is the raised one; with
  // plain false all four are true.
  const [first] = Array.from({ length: ENOUGH }, (_, n) => way.add(client, !plain || !n));
  // Everything has to be in the record by now, since the client takes it over on entering.
  letIn(client);
  const before = way.left(client).length;
  way.go(client, tap);
  // Read before the question is answered, as is the count after it. With four there and none used
  // up yet, unasked is 0; if one goes after the answer, gone is 1.
  const { isOpen: asked } = LayReturns.getMe();
  const unasked = before - way.left(client).length;
  if (asked) tap(() => LayReturns.getMe().ui.btnDone);
  return { asked, unasked, gone: before - way.left(client).length, spared: way.left(client).includes(first) };
}
test.each(Object.entries(WAYS))('%s takes plain ones; where all are raised, a question comes first', (_, way) => {
  const some = choose(way, true);
  // Something must go, or a button that does nothing would count as sparing the raised one.
  expect(some).toMatchObject({ spared: true, gone: expect.toSatisfy((n: number) => n > 0) });
  const all = choose(way, false);
  expect(all).toMatchObject({ asked: true, unasked: 0 });
});

test('whoever is taken back can take off all that he wears, also in places that he no longer has', () => {
  const client = comer();
  const { player } = client;
  player.recruit(heroId(1001, 9), { lev: 200, insqua: 10, selgm: 1, gmgradelev: 3, gmlv: 25 });
  const hero = player.heroes.at(-1)!;
  const gear = [110051, 111051, 112051, 113051, 400142, 400202].map(
    (id) => [...player.bag.items().values()].find(({ dwBaseID }) => dwBaseID === id)!.i64ItemID,
  );
  // What he wears lies in three places: gear, ornaments and amulets.
  const worn = () => player.worn.of(hero.cardonlyid).length + (hero.lsitms?.length ?? 0) + (hero.amulets?.length ?? 0);
  letIn(client);
  player.worn.wear(hero.cardonlyid, ...gear);
  const [ornament] = player.bag.stones;
  send('3.165', { optype: 0, cardonlyid: hero.cardonlyid, itms: [{ itemid: ornament!.onlyid!, itemcount: 0 }] });
  // The position in this slice, 0 or 1, is also the place that the rune goes to.
  for (const [pos, { onlyid }] of player.me.of(runes).bag.slice(0, 2).entries())
    send('3.60', { cardonlyid: hero.cardonlyid, amuletonlyid: onlyid, pos });
  client.settle();
  // Six pieces of gear, one ornament and two runes. Without this check, an outfit that was refused
  // would make the zero at the end meaningless.
  expect(worn()).toBe(9);
  send('3.130', { cardonlyid: hero.cardonlyid, rollbacktype: 0 });
  client.settle();
  const window = GlobalRef.MgrHeroLay!;
  // The window is opened anew for each of the twelve places, so that each box is read as it stands
  // after the removal before it.
  for (let n = 0; n < 12; n++) {
    window.OpenCardTabByOid(hero.cardonlyid, HeroTab.Base);
    client.step(1000);
    const { ui } = window;
    const place = ui[`boxEquip${n}` as 'boxEquip0'];
    const record = place.dataSource as { equip?: object; info?: object } | undefined;
    // Gear is recorded under equip and other things under info; a place with neither is empty.
    if (!record?.equip && !record?.info) continue;
    client.tap(place);
    client.step(1000);
    // Some places offer the exchange first; the button to take off is then looked for again after
    // that tap.
    if (!button('卸下')) client.tap(button('更换'));
    client.step(1000);
    client.tap(button('卸下'));
    client.step(1000);
  }
  expect(worn()).toBe(0);
  expect(MgrBeast.getMe().suits(EntityCardMgr.getMe().getCard(hero.cardonlyid)!)).toBe(true); // and have his beast begin anew
});
