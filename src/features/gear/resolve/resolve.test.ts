/*
 * Plays the resolve window through a simulated player: each test gives him items, opens the
 * window, taps, lets time pass with step, and then compares what he holds with what the window
 * shows. The window's labels and lists are read as a player would see them, so an item counts as
 * resolved only when it has left the bag. Where a question comes up, the test finds the open
 * confirmation window by its name and taps its button. The rows added at the top hold for all the
 * tests below.
 */
import { expect, test } from 'vitest';
import { LingShiTpl, TblItem, TblJewel } from '#gen/tables';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { GlobalData, ItemEm, LayReturns, row, rows, stageMgr } from '#kit';
import { sample } from '#stand/pack';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../items/bag/index.ts';
import '../../items/equiptip/index.ts';
import '../../items/itemtips/index.ts';
import '../../system/role/index.ts';
import '../artifacts/index.ts';
import { LayGodWeapon } from '../artifacts/LayGodWeapon.ts';
import '../forging/index.ts';
import '../ornaments/ornaments.stand.ts';
import './index.ts';
import { LayEquipResolve } from './LayEquipResolve.ts';
import { melting } from './resolve.stand.ts';

const DUST = 400161;
const ARTIFACT = 400201;
/**
 * Read before the row of SHARD is added below, so neither of the two can be SHARD.
 */
const [TREASURE = 0, OTHER = 0] = rows(TblItem, { type: ItemEm.ItemEm_Wuqi, subType: ItemEm.ItemEm_Sub_Lingbao }).map(({ id }) => id);
/** A treasure that lies in stacks. */
const SHARD = 9_000_001;
sample(TblItem, { id: SHARD, type: ItemEm.ItemEm_Wuqi, subType: ItemEm.ItemEm_Sub_Lingbao, overlapCount: 99 });
sample(TblJewel, { id: SHARD, backItem: `${DUST}_1` });

test('what was chosen becomes what was announced; valuable things are asked about, and no more than fifteen go at once', () => {
  const p = play(LayEquipResolve.getMe, melting);
  // Seventeen single treasures and one stack of five, two singles more than the fifteen that may
  // go at once.
  p.player.give(...Array.from({ length: 16 }, () => ({ id: TREASURE, cnt: 1 })), { id: OTHER, cnt: 1 }, { id: SHARD, cnt: 5 });
  p.settle();
  p.open();
  p.tap(p.ui.btnAll);
  // The seventeenth cell, tapped when fifteen are already chosen: the count has to stay at 15/15
  // and the player gets one line of text.
  p.tap(p.ui.listEquip.cell(16));
  expect([p.ui.labFenJieCount.text, p.lines.length]).toEqual(['15/15', 1]);
  // Taken before the resolve, as the list of gains belongs to the choice and the choice is emptied
  // afterwards.
  const [gain] = p.ui.listGains.array;
  p.tap(p.ui.btnFenJie);
  p.step(500);
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  p.step(500);
  expect(gain).toMatchObject({ id: DUST, cnt: p.player.count(DUST) });
  // 17 singles less 15 leave 2.
  expect([p.player.count(TREASURE) + p.player.count(OTHER), p.ui.labFenJieCount.text]).toEqual([2, '0/15']);
  p.player.change(GlobalData.GetBag.getItemByBaseId(TREASURE)?.i64Id ?? 0, { nparm: 1 }); // fed, but not to a level yet
  p.step(100);
  p.tap(p.ui.btnAll);
  // Two treasures and the stack still lie there, yet only one is picked.
  expect(p.ui.labFenJieCount.text).toBe('1/15');
});

test('what has gone while the player was asked does not hold back the rest', () => {
  const p = play(LayEquipResolve.getMe, melting);
  p.player.give({ id: TREASURE, cnt: 1 }, { id: OTHER, cnt: 2 });
  p.settle();
  p.open();
  for (const n of [0, 1, 2]) p.tap(p.ui.listEquip.cell(n));
  p.tap(p.ui.btnFenJie);
  p.step(500);
  // Three were chosen and one of them goes while the question is open; the other two must still be
  // resolved on the confirm.
  p.player.spend({ id: OTHER, cnt: 1 });
  p.settle();
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  p.step(500);
  expect(p.player.count(TREASURE) + p.player.count(OTHER)).toBe(0);
});

test('from the tip of an artifact that very one is taken apart; held there, it only tells of itself', () => {
  const p = play(LayEquipResolve.getMe, melting);
  const tip = LayGodWeapon.getMe();
  const held = () => GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(({ dwBaseId }) => dwBaseId === ARTIFACT);
  p.player.give({ id: ARTIFACT, cnt: 1 }, { id: ARTIFACT, cnt: 1 });
  p.settle();
  // Both share a base id, so only the instance tells them apart. The tip is opened on the second,
  // and the first has to survive.
  const [other, told] = held();
  p.open(() => tip.Open(told!));
  p.step(500);
  p.tap(tip.ui.btnResolve);
  p.step(500);
  const cell = p.ui.listEquip.cell(0)!;
  p.finger.down(...cell.toStage(cell.width / 2, cell.height / 2));
  // Longer than a tap: the finger rests on the cell until its tip comes up, this time without its
  // buttons.
  p.step(1100);
  p.finger.up();
  expect([tip.isOpen, tip.ui.boxBtn.visible]).toEqual([true, false]);
  tip.TurnOff();
  p.step(500);
  p.tap(p.ui.btnFenJie);
  p.step(500);
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  expect(held()).toEqual([other]);
});

test('an ornament that was taken apart is gone; one with a value as refining seldom brings it goes by hand alone, after a question', () => {
  const p = play(LayEquipResolve.getMe, melting);
  const baseid = rows(TblItem, { type: ItemEm.ItemEm_Sub_Lingshi })[0]?.id ?? 0;
  const stone = (onlyid: number, attrvalue: number) => ({ baseid, onlyid, attr: { exattrs: [{ attrtype: 1, attrvalue }] } });
  // Two ornaments of one kind: the first has a value of 1000 for each star, the second a value of
  // 1.
  p.player.bag.addStones([stone(1, 1000 * (row(LingShiTpl, baseid)?.star ?? 0)), stone(2, 1)]);
  p.settle();
  p.open();
  p.ui.tabType.selectedIndex = 2;
  p.step();
  p.tap(p.ui.btnAll);
  p.tap(p.ui.btnFenJie);
  p.step(500);
  // No question was answered here, yet the second is gone; the first was passed over by the button
  // for all.
  expect([p.ui.listEquip.array.map(({ item }) => item.i64Id), p.ui.labFenJieCount.text]).toEqual([[1], '0/15']);
  p.tap(p.ui.listEquip.cell(0));
  p.tap(p.ui.btnFenJie);
  p.step(500);
  expect(LayReturns.getMe().ui.labDesc.source).toContain('（极品属性）');
});
