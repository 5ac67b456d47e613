import { expect, test, vi } from 'vitest';
import { yuanzhengUI } from '#gen/ui';
import { ActionID, CRedDot, EntityCard, FullFormationDef, GlobalRef, LineUpEditor, stage, stageMgr, TipBox } from '#kit';
import { fights } from '#stand/fights';
import { FULL, lineUps } from '#stand/lineups';
import { campaign } from '#test/campaign';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { LayYZBufSel } from './buffs.ts';
import { HExpdTavernPanel, LayYZShop } from './counters.ts';
import { expedition, sampleExpedition } from './expedition.stand.ts';
import { LayYZRelive, LayYZRestore } from './health.ts';
import './index.ts';
import { LayYZChooseLv } from './LayYZChooseLv.ts';
import { LayYZStage } from './LayYZStage.ts';
import { MgrYZ } from './MgrYZ.ts';
import { YZTypeDef } from './stages.ts';

/**
 * Has to come to the number under which the stand keeps the expedition's crew, FULL + 1; otherwise
 * setCrew would change a line-up that '2.30' does not look at.
 */
const LINE_UP = FULL + FullFormationDef.FF_YuanZheng;
/**
 * Gives a player of level 60 whose run has begun at the first difficulty, with the map open and
 * the answers in. The run is the server's own object, so a test can change it in place, but must
 * push '2.29' for the map to see that.
 */
function onTheWay() {
  const b = campaign({ level: 60 });
  const map = MgrYZ.getMe();
  const { me } = b.state;
  const { run } = me.of(expedition);
  makeAll();
  // Must come before run.begin, which takes into the crew just those heroes who have reached the
  // required level at that moment.
  for (const hero of b.player.heroes) b.player.grow(hero, { lev: 40 });
  run.begin(1);
  map.TurnOn();
  b.settle();
  /** A place of the map; rows count from below. */
  const place = (row: number, pos: number) => {
    const { listStages } = map.ui;
    // The list runs from the top row down: with 11 layers, row 2 is cell 9 and row 11 is cell 0.
    const cell = listStages.cell((map.info?.Layers.length ?? 0) - row);
    return cell?.ui.listStages.cell(pos);
  };
  return { ...b, map, run, me, place };
}

// Places are centred in their row, and a step may shift by half a place at most. From the left one
// of two, at -0.5, the row of three at -1, 0 and 1 offers places 0 and 1. The last two cases try
// to skip a row and to move within one.
test('from a place the way leads to those beside it in the next row only', () => {
  const { map } = onTheWay();
  const rows = [1, 2, 3, 4].map((width) => ({ info: Array.from({ length: width }, () => ({ nType: 1, nState: 0, nParm: 0 })) }));
  // Stands the player at place left of a row by turning its other places to -1, as the server does
  // after a move, and gives the positions in row to that he may enter.
  const reached = (row: number, left: number, to: number) => {
    const Layers = rows.map(({ info }, n) => ({
      info: info.map((stage, pos) => ({ ...stage, nType: n + 1 === row && pos !== left ? -1 : 1 })),
    }));
    map.info = { ...map.info!, nSubID: row, Layers };
    return Layers[to - 1]!.info.flatMap((_, pos) => (map.ChkCanMoveTo(to, pos) ? pos : []));
  };
  expect([reached(1, 0, 2), reached(2, 0, 3), reached(3, 2, 4), reached(1, 0, 3), reached(3, 0, 3)]).toEqual([
    [0, 1],
    [0, 1],
    [2, 3],
    [],
    [],
  ]);
});

test('heroes keep their wounds until they are revived, foes too; a victory offers a buff, a portal leads on', () => {
  const { map, me, run, place, tap, settle, ...b } = onTheWay();
  const stage = LayYZStage.getMe();
  const health = () => map.CardsVec.map(({ ext }) => (ext.hpnow ?? 0) / (ext.hpMax || 1));
  // Plays one fight at the left place of row 2. The outcome must be set before begin starts the
  // fight; CheckPlayEnd then ends it, and the result panel has to be closed, a different one for
  // victory and defeat, to get back to the map.
  const fight = (won: boolean, begin: () => void) => {
    me.of(fights).won = won;
    tap(place(2, 0));
    b.step(500);
    begin();
    GlobalRef.s_YuanZhengFieldMgr?.CheckPlayEnd();
    settle();
    GlobalRef[won ? 'LayJieSuan2' : 'LayFightFail']?.TurnOff();
    settle();
    b.step(500);
  };
  expect(health().every((part) => part === 1)).toBe(true);
  // A defeat leaves him on row 1, but the wounds of both sides stay, as the next two checks show.
  fight(false, () => tap(stage.ui.btnChlg));
  expect([run.at, health().some((part) => part < 1), map.isOpen]).toEqual([1, true, true]);
  expect(Object.values(stage.ui.fmtBox2.ui).some((foe) => 'ui' in foe && foe.ui.progHP.visible && foe.ui.progHP.value < 1)).toBe(true);
  // Kills the first hero and heals the others, so that the automatic line-up has somebody to leave
  // out.
  me.of(lineUps).setCrew(
    LINE_UP,
    me
      .of(lineUps)
      .crew(LINE_UP)
      .map((one, n) => ({ ...one, hp: n ? one.max : 0 })),
  );
  fight(true, () => {
    const editor = LineUpEditor.getMe();
    tap(stage.ui.btnFmt);
    b.step(500);
    expect(editor.mode.heroes?.()).toEqual(map.CardsVec);
    tap(editor.ui.btnAuto); // without the fallen one
    tap(editor.ui.btnSave);
  });
  const buffs = LayYZBufSel.getMe();
  // The first hero is still at 0 after the victory: winning offers three buffs but raises nobody.
  expect([run.at, buffs.isOpen, buffs.ui.listBuffs.array.length, map.CardsVec[0]?.ext.hpnow]).toEqual([2, true, 3, 0]);
  buffs.TurnOff(); // it waits where he stands
  run.offered.unshift(0); // one that the table does not have
  b.push('2.40', { allItems: run.held, waitGetItems: run.offered });
  b.step(500);
  // Tapping the place where he stands opens the choice again.
  tap(place(2, 0));
  // The server reads the answer as a position in run.offered, where the unknown 0 now takes up
  // position 0. Unless the client counts it too, run.held would get another buff than the one
  // chosen on screen.
  buffs.ui.listBuffs.selectedIndex = 1;
  settle();
  const chosen = buffs.ui.listBuffs.selectedItem?.id;
  tap(buffs.ui.btnSelect);
  expect([run.held, map.buffInfo.allItems, run.offered]).toEqual([[chosen], [chosen], []]);
  // Puts him one row below a place of the wanted kind. Both rows get a single place, so each lies
  // in the middle and the step is allowed whatever the dice had laid.
  const arrive = (row: number, nType: number) => {
    run.at = row - 1;
    run.layers[row - 1] = [{ nType, nState: 0 }];
    run.layers[row - 2] = [{ nType: YZTypeDef.YD_Start, nState: 0 }];
    b.push('2.29', run.told());
    b.step(500);
    tap(place(row, 0));
    b.step(1000);
  };
  arrive(3, YZTypeDef.YD_FuHuo);
  tap(LayYZRestore.getMe().ui.btnUse);
  settle();
  expect(health()[0]).toBe(1);
  // The floor changes by '2.31', which wants him still on row 10. There the id is 10, and 11 % 33
  // is not 0, so floor 2 is laid and he is back on row 1.
  arrive(11, YZTypeDef.YD_Portal);
  settle();
  expect(map.info).toMatchObject({ nIndex: 2, nSubID: 1 });
});

test.each(['during a fight', 'on the map'])('an expedition begins anew %s: the player is asked how hard it is to be', (where) => {
  const { map, place, tap, settle, step, nextDay, push, me, lines } = onTheWay();
  const chooser = LayYZChooseLv.getMe();
  if (where === 'during a fight') {
    tap(place(2, 0));
    step(500);
    tap(LayYZStage.getMe().ui.btnChlg);
    // A run lasts two days, so this ends it in the middle of the fight and the server puts one
    // without a difficulty in its place.
    nextDay(2);
    GlobalRef.s_YuanZhengFieldMgr?.CheckPlayEnd();
    settle();
    GlobalRef.LayJieSuan2?.TurnOff();
    GlobalRef.LayFightFail?.TurnOff();
  } else push('2.29', { ...me.of(expedition).run.told(), nModel: 0 });
  settle();
  step(500);
  expect([chooser.isOpen, map.isOpen]).toEqual([true, false]);
  stage.height = 1624;
  expect(stage.hit(375, 1200)).toBe(chooser.ui.box2); // a tap beside the sheet leads back, also on a tall stage
  // The stage is shared by the tests, so its height is set back before the next tap.
  stage.height = 1334;
  tap(chooser.ui.img2);
  // At level 60 the second difficulty is refused and the choice stays at 0, which the server then
  // gets as model 1.
  expect([chooser.m_lv, lines.at(-1)]).toEqual([0, '等级达到90级后可挑战']);
  tap(chooser.ui.btnConfirm);
  settle();
  expect([chooser.isOpen, map.isOpen, map.info?.nModel]).toEqual([false, true, 1]);
});

test('who has lost arranges those who lost, and is back on the map then', () => {
  const { map, me, place, tap, settle, step } = onTheWay();
  const lost = GlobalRef.LayFightFail!;
  me.of(fights).won = false;
  tap(place(2, 0));
  step(500);
  tap(LayYZStage.getMe().ui.btnChlg);
  GlobalRef.s_YuanZhengFieldMgr?.CheckPlayEnd();
  settle();
  step(500);
  const { array } = lost.ui.listStronger;
  tap(lost.ui.listStronger.cell(array.findIndex(({ gameActionID }) => gameActionID === ActionID.LineUp)));
  const editor = LineUpEditor.getMe();
  // The editor must open on the expedition's line-up, not on the main one.
  expect([editor.isOpen, editor.mode.type, lost.isOpen]).toEqual([true, LINE_UP, false]);
  editor.TurnOff();
  expect([map.isOpen, stageMgr.isTop(map)]).toEqual([true, true]);
});

test('who skips fights sees the result at once, above the map', () => {
  const { map, me, place, tap, settle, step } = onTheWay();
  const stage = LayYZStage.getMe();
  me.of(fights).won = true;
  tap(place(2, 0));
  step(500);
  tap(stage.ui.checkSkip);
  tap(stage.ui.btnChlg);
  settle();
  expect([map.isOpen, stage.isOpen, GlobalRef.LayJieSuan2?.isOpen]).toEqual([true, false, true]);
});

test('until the server tells of wounds all heroes can go; with no time left it is not asked over and over', () => {
  const { run, sent, push, step, player } = onTheWay();
  const told = run.told();
  const map = new MgrYZ(yuanzhengUI);
  expect(map.CardsVec.map(({ OnlyID }) => OnlyID)).toEqual(player.heroes.map(({ cardonlyid }) => cardonlyid));
  // Each answer now says that no time is left, so a client that asked again at zero would never
  // stop asking.
  run.told = () => ({ ...told, nSecVal: 0 });
  sent();
  push('2.29', run.told());
  step(2000);
  expect(sent().filter(([cmd]) => cmd === '2.34')).toEqual([]);
});

test('with all heroes dead the dot goes out, until one can be revived', () => {
  const { map, me, tap, settle, player, lines, step } = onTheWay();
  const panel = LayYZRelive.getMe();
  me.of(lineUps).setCrew(
    LINE_UP,
    me
      .of(lineUps)
      .crew(LINE_UP)
      .map((one) => ({ ...one, hp: 0 })),
  );
  settle();
  expect(CRedDot.tipType('RedEm_Yuanzheng2')).toBe(false);
  tap(map.ui.btnRevive);
  step(500);
  tap(panel.ui.btnUse);
  player.give({ id: 207000, cnt: 1 });
  settle();
  step(500);
  tap(panel.ui.btnUse);
  expect([lines.at(-1), CRedDot.tipType('RedEm_Yuanzheng2'), map.CardsVec.every(({ ext }) => ext.hpnow)]).toEqual([
    expect.any(String),
    true,
    true,
  ]);
  player.give({ id: 207000, cnt: 1 });
  settle();
  tap(panel.ui.btnUse);
  // One of the two items is left: the first was spent on reviving, the second is not even sent
  // while nobody is dead.
  expect([lines.at(-1), player.count(207000)]).toEqual(['没有阵亡的英雄，无需复活', 1]);
});

test('an item that wins is kept while nobody of the line-up lives; then it wins', () => {
  const { me, run, place, tap, settle, player, step } = onTheWay();
  const crews = me.of(lineUps);
  const setHealth = (part: number) =>
    crews.setCrew(
      LINE_UP,
      crews.crew(LINE_UP).map((one) => ({ ...one, hp: part * one.max })),
    );
  const win = () => {
    settle();
    step(500);
    tap(place(2, 0));
    step(500);
    tap(LayYZStage.getMe().ui.btnKill);
    settle();
    return [player.count(207001), run.at];
  };
  // Answers yes at once to the question whether the item is to be used.
  vi.spyOn(TipBox, 'STip').mockImplementation((_, yes) => yes?.() as never);
  player.give({ id: 207001, cnt: 2 });
  setHealth(0);
  // The fallen are looked at before the item is spent, so both items remain and he does not move.
  expect(win()).toEqual([2, 1]);
  setHealth(1);
  expect(win()).toEqual([1, 2]);
});

test('whose heroes are all too young is told so, and nobody fights', () => {
  const { map, me, run, place, tap, settle, player, lines, step } = onTheWay();
  for (const hero of player.heroes) player.grow(hero, { lev: 10 });
  // Begun again, because the crew was picked while the heroes were still at level 40; now it is
  // empty.
  run.begin(1);
  me.push('2.29', run.told());
  settle();
  expect(CRedDot.tipType('RedEm_Yuanzheng2')).toBe(false);
  tap(map.ui.btnHeroList);
  tap(place(2, 1));
  step(500);
  tap(LayYZStage.getMe().ui.btnChlg);
  expect([lines, run.at, LayYZStage.getMe().isOpen]).toEqual([Array(2).fill('英雄达到30级方可出征'), 1, true]);
});

test('a dealer sells to those who have come to him, each thing once; whoever leaves stands there', () => {
  const { run, place, tap, doubleTap, settle, step, slowly, cut, player, lines, me } = onTheWay();
  const shop = LayYZShop.getMe();
  const buy = () => shop.ui.listGoods.cell(0)?.ui.btnBuy;
  run.layers[1]![0] = { nType: YZTypeDef.YD_ShopMall, nState: 0 };
  me.push('2.29', run.told());
  player.give({ res: 1, cnt: 1_000_000 }, { res: 2, cnt: 1000 });
  settle();
  tap(place(2, 0));
  step(500);
  tap(buy());
  expect([lines.at(-1), run.at]).toEqual(['请先前往该商店', 1]);
  doubleTap(shop.ui.btnOper); // it does not take him out again
  settle();
  step(500);
  tap(buy());
  settle();
  // Opening the shop does not move him: he stays on row 1 until he leaves or has bought
  // everything.
  expect([buy()?.disabled, run.at, shop.ui.btnOper.label]).toEqual([true, 1, '离开']);
  step(1000);
  cut(() => tap(shop.ui.listGoods.cell(2)?.ui.btnBuy));
  settle();
  expect(shop.ui.listGoods.cell(2)?.ui.btnBuy.disabled).toBe(true); // sold, though the answer was lost
  LayYZRelive.getMe().TurnOn();
  me.push('2.32', { subID: 2, pos: 0, goods: shop.m_Data?.goods ?? [] });
  settle();
  expect(stageMgr.isTop(shop)).toBe(false); // what has opened over it stays there
  LayYZRelive.getMe().TurnOff();
  step(500);
  // This buys the last of the three goods, after which the server moves him on by itself; leaving
  // is tapped in the same go and must do no harm.
  slowly(() => {
    tap(shop.ui.listGoods.cell(1)?.ui.btnBuy);
    tap(shop.ui.btnOper);
  });
  settle();
  expect([run.at, shop.isOpen]).toEqual([2, false]);
});

test('whoever hires a hero as the link breaks learns that it is done', () => {
  const { player, run, tap, place, settle, step, cut, lines } = onTheWay();
  const tavern = HExpdTavernPanel.getMe();
  sampleExpedition(player);
  // sampleExpedition tells the client nothing, so an empty break makes it fetch the changed run.
  cut(() => {});
  settle();
  tap(place(2, 1));
  step(500);
  tap(tavern.ui.listHeros.cell(0));
  cut(() => tap(tavern.ui.btnConfirm));
  settle();
  step(2000);
  expect([run.at, lines.at(-1)]).toEqual([2, '断线前的操作已经完成']);
});

test('whoever has grown goes along as he is now, and who waits in a tavern is as strong as he looks', () => {
  const { map, player, settle, push, step } = onTheWay();
  const young = player.heroes[0]!;
  const grow = (lev: number) => {
    player.grow(young, { lev });
    settle();
    step();
  };
  // Below level 30 he drops out of the list, and at 81 he is back with his new level.
  grow(20);
  const before = map.CardsVec.length;
  grow(81);
  expect([before, map.CardsVec.find(({ OnlyID }) => OnlyID === young.cardonlyid)?.Lev]).toEqual([player.heroes.length - 1, 81]);
  const { CardID: cardid, Lev: lev } = map.CardsVec[1]!;
  push('2.41', { subId: 2, pos: 0, infos: [{ info: { cardid, lev, cardonlyid: 77 } }] });
  settle();
  const [guest] = HExpdTavernPanel.getMe().ui.listHeros.array;
  expect(guest?.Cp).toBeGreaterThan(new EntityCard({ cardid, lev }).Cp); // he wears something
});
