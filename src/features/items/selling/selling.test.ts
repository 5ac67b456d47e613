import { expect, test } from 'vitest';
import { TblEquip, TblEquipQiangHua, TblGemAttr, TblItem, TplCoin } from '#gen/tables';
import { GlobalData, type IconRecord, infoOf, ResTypeEm, WealthDefine } from '#kit';
import type { Item } from '#stand/Bag';
import { sample } from '#stand/pack';
import { fake, start } from '#test/play';
import { makeAll } from '../../../frame/GlobalRef.ts';
import '../../system/role/index.ts';
import { LordEquipSellTip, ManagerItemSell } from './ManagerItemSell.ts';
import { MgrEquipAutoSell } from './MgrEquipAutoSell.ts';
import { sellingServer } from './selling.stand.ts';
import { TipSellCardSoul } from './TipSellCardSoul.ts';

const [GOLD, IRON, GEM, SCRAP, TOKEN] = [701001, 5001, 5002, 5003, 5004];
const [GREEN, GREEN_TWO_STARS, BLUE, ORANGE, LORDS, PLAIN] = [6001, 6002, 6003, 6004, 6005, 6006];
/**
 * Price and melting yield differ on purpose, 500 against 100 coins, so that a total tells which of
 * the two was paid.
 */
const gear = (id: number, quality: number, subType = 1) => ({
  id,
  quality,
  subType,
  type: 1,
  overlapCount: 1,
  sellPrice: '1_500',
  meltMat: '1_100',
});
// Ties resource type 1, which the prices name, to the item GOLD, under which the dialogs list it.
sample(TplCoin, { id: 1, item: GOLD, wealth: WealthDefine.WT_JINBI });
sample(
  TblItem,
  ...[GOLD, IRON, GEM, TOKEN].map((id) => ({ id })),
  { id: SCRAP, meltMat: '1_80', meltItem: `${IRON}_2` },
  gear(GREEN, 0),
  gear(GREEN_TWO_STARS, 0),
  gear(BLUE, 1),
  gear(ORANGE, 3),
  gear(LORDS, 0, 5),
  { ...gear(PLAIN, 0), overlapCount: 99 },
);
sample(
  TblEquip,
  ...[GREEN, GREEN_TWO_STARS, BLUE, ORANGE, LORDS, PLAIN].map((id) => ({ id, star: id === GREEN_TWO_STARS ? 2 : 1, qianghuaLimit: 5 })),
);
sample(
  TblEquipQiangHua,
  ...[GREEN, ORANGE].flatMap((id) => [
    { id, lev: 0 },
    { id, lev: 1, backItem: `${IRON}_3` },
  ]),
);
sample(TblGemAttr, { id: GEM });

/** A player with these stacks; `more` is what has been done to one. */
function begin(...stacks: [id: number, cnt?: number, more?: Partial<Item>][]) {
  const p = start(sellingServer);
  for (const [id, cnt = 1, more] of stacks) {
    p.player.give({ id, cnt });
    // The stack given last is altered while it is still only on the server, so the client gets it
    // in that state on entering.
    Object.assign([...p.player.bag.items().values()].at(-1)!, more);
  }
  makeAll();
  p.enter();
  p.settle();
  return p;
}
const bag = () => [...GlobalData.GetBag.items.values()];
/** Counts by item. */
const listed = (records: readonly IconRecord[]) => Object.fromEntries(records.map(infoOf).map((i) => [i.dwBaseId, i.dwCount]));
/**
 * Gold is a resource and no stack in the bag, so its amount is asked for separately.
 */
const owned = () => ({ ...listed(bag()), [GOLD]: ResTypeEm.GetOwnResNum(1) });

test('precious equipment waits three seconds, and brings what the dialog has listed', () => {
  const p = begin([ORANGE, 1, { histopintenlev: 1, gemstoneID: GEM }], [GREEN]);
  const tip = ManagerItemSell.getMe();
  // Two prices of 500, the three irons that level 1 gives back, and the gem.
  const returns = { [GOLD]: 1000, [IRON]: 3, [GEM]: 1 };
  tip.open4Sell(bag());
  p.step(2500);
  expect([listed(tip.ui.listItems.array), tip.ui.labTip.visible, tip.ui.btnSell.disabled]).toEqual([returns, true, true]);
  p.step(1000);
  expect(tip.ui.btnSell.label).toBe('出售');
  p.tap(tip.ui.btnSell);
  expect([owned(), p.lines]).toEqual([returns, ['出售成功']]);
});

test('plain equipment sells at once, also right after a precious piece was kept', () => {
  const p = begin([ORANGE], [GREEN]);
  const tip = ManagerItemSell.getMe();
  tip.open4Sell(bag());
  p.step(400);
  p.tap(tip.ui.btnCancel);
  // Without the orange piece nothing precious is left, so the wait begun by the first opening must
  // not hold the button.
  tip.open4Sell(bag().slice(1));
  p.step(400);
  p.tap(tip.ui.btnSell);
  expect(owned()).toEqual({ [GOLD]: 500, [ORANGE]: 1 });
});

test('a part of a stack brings what was shown; a typed number is held to what there is', () => {
  const p = begin([SCRAP, 10]);
  const tip = TipSellCardSoul.getMe();
  tip.open(bag()[0]!);
  p.step(400);
  const { inputCnt, listRes, btnReduce, btnResolve } = tip.ui;
  // Each entry is read twice, while typing and after the field is left. Empty counts as one piece,
  // 80 coins, and 25 is cut to the ten in the stack, 800 coins.
  const typed = ['4', '', '25'].map((text) => {
    inputCnt.focus();
    inputCnt.type(text);
    const shown = [inputCnt.text, listRes.array[0]?.num];
    inputCnt.blur();
    return [...shown, inputCnt.text];
  });
  expect(typed).toEqual([
    ['4', 320, '4'],
    ['', 80, '1'],
    ['10', 800, '10'],
  ]);
  p.tap(btnReduce);
  // One less than ten: 9 × 80 coins and 9 × 2 irons.
  expect(listRes.array).toEqual([
    { coin: 1, num: 720 },
    { item: IRON, num: 18 },
  ]);
  p.tap(btnResolve);
  expect(owned()).toEqual({ [GOLD]: 720, [IRON]: 18, [SCRAP]: 1 });
});

test('a refused sale leaves the bag as it is, and says why', () => {
  const p = begin([GREEN], [TOKEN, 5]);
  const before = owned();
  // The green piece alone could be sold, but the token in the same request makes the whole sale
  // fail.
  ManagerItemSell.getMe().sellItems(bag().map((i) => i.i64Id));
  p.settle();
  expect([owned(), p.lines]).toEqual([before, ['该物品无法出售']]);
});

test('a choice that was saved before there were kinds still sells', () => {
  const p = begin([GREEN], [LORDS]);
  // All qualities and stars but no bit from 8 on: such a setting is read as heroes' equipment, so
  // the lords' piece stays.
  fake('s_RoleCfgMgr', { getSetting: () => 0b1111_1111 });
  MgrEquipAutoSell.getMe().GetSellItms();
  p.settle();
  expect(bag().map((i) => i.dwBaseId)).toEqual([LORDS]);
});

test('ticks stay when the link is back until they are saved; then those show that the server has got', () => {
  const p = begin([GREEN]);
  const mgr = MgrEquipAutoSell.getMe();
  // The save is accepted but the stored value never changes, so the last redraw shows whether the
  // boxes follow the setting again.
  fake('s_RoleCfgMgr', { getSetting: () => 0b1_0001_0001, changeSetting: () => true });
  mgr.TurnOn();
  p.step(400);
  p.tap(mgr.ui.cBlue);
  p.push('2.47');
  p.tap(mgr.ui.btnSave);
  expect([p.lines.at(-1), mgr.ui.cBlue.selected]).toEqual(['保存成功', true]);
  p.push('2.47');
  expect(mgr.ui.cBlue.selected).toBe(false);
});

test('of what lies in stacks, all of it is told and sold', () => {
  const p = begin([PLAIN, 99], [PLAIN, 51], [GREEN]);
  const tip = ManagerItemSell.getMe();
  fake('s_RoleCfgMgr', { getSetting: () => 0b1_0001_0001 });
  MgrEquipAutoSell.getMe().TurnOn();
  p.step(400);
  p.tap(MgrEquipAutoSell.getMe().ui.btnSell);
  p.step(400);
  // 99 + 51 + 1 pieces at 500 each; counting stacks would give three.
  expect([tip.ui.labDesc.source, listed(tip.ui.listItems.array)]).toEqual([expect.stringContaining('151'), { [GOLD]: 151 * 500 }]);
  p.tap(tip.ui.btnSell);
  expect(owned()).toEqual({ [GOLD]: 151 * 500 });
});

test("all of the lords' equipment goes at once, and what has come since is told, too", () => {
  const p = begin([LORDS, 2], [GREEN]);
  const tip = LordEquipSellTip.getMe();
  tip.open();
  p.step(400);
  // Lords' equipment brings its melting yield, 100 a piece, and not the price of 500.
  expect(listed(tip.ui.listItems.array)).toEqual({ [GOLD]: 200 });
  p.player.give({ id: LORDS, cnt: 1 });
  p.settle();
  expect(listed(tip.ui.listItems.array)).toEqual({ [GOLD]: 300 });
  p.tap(tip.ui.btnResolve);
  expect(owned()).toEqual({ [GOLD]: 300, [GREEN]: 1 });
});

test('automatic sales take the chosen plain pieces: now by the boxes, later by what was saved', () => {
  const p = begin([GREEN], [GREEN, 1, { histopintenlev: 1 }], [GREEN, 1, { gemstoneID: GEM }], [GREEN_TWO_STARS], [BLUE], [LORDS]);
  const mgr = MgrEquipAutoSell.getMe();
  const settings = new Map<string, number>();
  const left = () => bag().map((i) => i.dwBaseId);
  const agree = () => {
    const { ui } = ManagerItemSell.getMe();
    p.step(400);
    const gains = listed(ui.listItems.array);
    p.tap(ui.btnSell);
    p.step(400);
    return gains;
  };
  // `changeSetting` hands back the Map, which is truthy and so passes for a successful save.
  fake('s_RoleCfgMgr', { getSetting: (key) => settings.get(key) ?? 0, changeSetting: (key, value) => settings.set(key, value) });
  mgr.TurnOn();
  p.step(400);
  const { btnSell, btnSave, cAll, cBlue, cStar2, checkHeroEquip, checkLeadroleEquip } = mgr.ui;
  p.tap(btnSell);
  // Only the heroes' box is ticked at first. Without a quality or star nothing matches, so a
  // message appears and no request goes out.
  expect([p.sent(), p.lines.length]).toEqual([[], 1]);
  // Ticking and unticking all leaves the bits 0b1_0001; with no kind among them, 0 is saved.
  for (const control of [cAll, cAll, btnSave, btnSell]) p.tap(control); // the first quality and the first star stay chosen, but of no kind
  expect([left().length, settings.get('autosellconfig')]).toEqual([6, 0]);
  for (const control of [checkHeroEquip, btnSell]) p.tap(control);
  expect(agree()).toEqual({ [GOLD]: 500 });
  // Only the untouched green piece went: the others have a level, a gem, a second star, another
  // quality or another kind.
  expect(left()).toEqual([GREEN, GREEN, GREEN_TWO_STARS, BLUE, LORDS]);
  // The second star is ticked after saving, so the timed sale must not know of it.
  for (const control of [cBlue, btnSave, cStar2]) p.tap(control);
  mgr.TurnOff();
  // The loop has run since the window was first built, so five more minutes are sure to reach its
  // next turn. It sells the blue piece without asking.
  p.step(5 * 60_000);
  p.settle();
  expect([settings.get('autosellconfig'), left()]).toEqual([0b1_0001_0011, [GREEN, GREEN, GREEN_TWO_STARS, LORDS]]);
  mgr.TurnOn();
  p.step(400);
  // Swaps the kind from heroes to lords without saving; the button goes by the boxes as they
  // stand.
  for (const control of [checkHeroEquip, checkLeadroleEquip, btnSell]) p.tap(control);
  agree();
  expect(left()).toEqual([GREEN, GREEN, GREEN_TWO_STARS]);
  // Reopening has dropped the unsaved star and kept the saved blue.
  expect([cBlue.selected, cStar2.selected]).toEqual([true, false]);
});
