/*
 * Drives the bag, the tip of fragments and the vault against bagServer, with small tables of its
 * own. Most of the numbers expected below follow from those tables: how many fragments a hero
 * takes, what may enter the vault, at which level a dot appears. A test starts with begin, which
 * gives the player items and enters the game; composing and storing build on it and open the
 * fragment tip or the vault. Other features that the bag calls are faked, so that their calls can
 * be counted.
 */
import { expect, test, vi } from 'vitest';
import { LingShiTpl, TblCard, TblEquip, TblFragment, TblItem, TplCombine } from '#gen/tables';
import { Cmd, CRedDot, EntityItem, GlobalData, ItemPos, Node, sendOnce, set, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { fake, start } from '#test/play';
import { makeAll } from '../../../frame/GlobalRef.ts';
import '../../system/role/index.ts';
import { bagServer } from './bag.stand.ts';
import { itemOf, needTip, SortBagEquip } from './entries.ts';
import './index.ts';
import { ItemTipsVault } from './ItemTipsVault.ts';
import { MgrBag } from './MgrBag.ts';
import { MgrStoreBag } from './MgrStoreBag.ts';
import { PanelBatchCom, TipSuiPian } from './TipSuiPian.ts';
import { TipsVault } from './TipsVault.ts';

const [PILL, SALVE, SWORD, GEM, ORE, TITLE, BOX, TREASURE, STONE] = [5001, 5002, 5003, 5004, 5005, 5006, 5007, 5008, 5009];
const [THREE_STARS, FOUR_STARS, FIVE_STARS] = [7003, 7004, 7005];
// Details of these rows carry the tests: PILL does not stack, so 200 of them fill 200 places;
// SALVE has no vault flag and cannot be stored; its dot waits for level 10.
sample(
  TblItem,
  { id: PILL, name: '回春丹', type: 2, quality: 2, order: 5, overlapCount: 1, vault: 1 },
  { id: SALVE, name: '金疮药', type: 2, quality: 4, order: 9, redDot2Use: 1, redDotLev: 10 },
  { id: SWORD, name: '木剑', type: 1, quality: 4, subType: 1 },
  { id: TREASURE, name: '玉佩', type: 1, quality: 1, subType: 2 },
  { id: GEM, name: '红宝石', type: 23, quality: 3 },
  { id: ORE, name: '矿石', type: 21, quality: 3, vault: 1 },
  { id: TITLE, type: 2, typeName: '称号道具' },
  { id: BOX, type: 14, redDot2Use: 1 },
  { id: STONE, name: '云石', type: 28, quality: 3 },
  ...[THREE_STARS, FOUR_STARS, FIVE_STARS].map((id) => ({ id, type: 19, name: `${id % 10}星碎片`, meltMat: '1_5' })),
);
// Thirty fragments make a hero of three or four stars, ten one of five. Only the four-star kind
// has rdTip 0.
sample(
  TblFragment,
  { id: THREE_STARS, reqNum: 30, rdTip: 1, starNum: 3, products: '3_1' },
  { id: FOUR_STARS, reqNum: 30, rdTip: 0, starNum: 4, products: '4_1' },
  { id: FIVE_STARS, reqNum: 10, rdTip: 1, starNum: 5, products: '5_1' },
);
// Card 3 has actID 103 and card 4 has 104; these are the ids in which composed heroes are
// announced.
sample(TblCard, ...[3, 4, 5].map((id) => ({ id, actID: 100 + id })));
sample(TblEquip, { id: SWORD, star: 1, index: 1 }, { id: TREASURE, star: 1, index: 4 });
sample(LingShiTpl, { index: STONE, pos: 1, star: 5 });
// Merging takes three ores and level 5, which decides when ORE gets its dot.
sample(TplCombine, { index: 1, reddotCost: ORE, lev: 5, cost: `${ORE}_3` });

function begin(owned: Record<number, number>) {
  const p = start(bagServer);
  const bag = MgrBag.getMe();
  const OpenLay = vi.fn();
  makeAll();
  fake('LayGotEasy', { OpenLay });
  fake('s_TitleMgr', { GotedTitle: {} });
  // Object keys are strings, so the ids are turned back into numbers before they are given.
  p.player.give(...Object.entries(owned).map(([id, cnt]) => ({ id: Number(id), cnt })));
  p.enter();
  p.settle();
  return { ...p, bag, OpenLay };
}
const names = ({ ui }: MgrBag) => ui.listItems.array.map((e) => itemOf(e)?.baseInfo?.name);
/**
 * 30 three-star fragments make exactly one hero, 59 four-star ones make one and leave 29, and 9
 * five-star ones are one short.
 */
const FRAGMENTS = { [THREE_STARS]: 30, [FOUR_STARS]: 59, [FIVE_STARS]: 9 };

test('beside the title stands what the player can spend, a tap away from more', () => {
  const { bag, ...p } = begin({});
  const TurnOn = vi.fn();
  fake('s_YBShopMgr', { TurnOn });
  bag.TurnOn();
  p.player.set(WealthDefine.WT_YB, 730);
  p.settle();
  // The counter is found by what it shows, so 730 has to be a number that no other child displays
  // before it.
  const counter = bag.view?.children.find((node) => Reflect.get(node.child('num') ?? {}, 'text') === '730');
  p.tap(counter);
  expect(TurnOn).toHaveBeenCalledOnce();
});

test('each tab shows its kinds in their order, with empty cells to the end of the screen', () => {
  const { bag, ...p } = begin({ [PILL]: 1, [SALVE]: 1, [SWORD]: 1, [GEM]: 1, ...FRAGMENTS });
  // The other tabs draw on these features too; empty answers leave just the items given above.
  fake('s_BookMgr', { allRune: [] });
  fake('l_yinzhang', { BagInfo: () => ({ items: [] }) });
  fake('s_GemMgr', { GetGemBag: () => [] });
  const itms = [{ onlyid: 7, baseid: STONE }];
  // The same stone is pushed twice under one onlyid, yet the equipment tab lists it once: a known
  // id adds no second entry.
  for (const _ of ['new', 'known']) p.push('3.158', { optype: 1, itms });
  bag.TurnOn();
  p.settle();
  expect(names(bag)).toEqual(['金疮药', '回春丹']);
  const { listItems, tabBagType, imgNull } = bag.ui;
  // The list holds two items here, but its cells must still reach its lower edge.
  const last = listItems.cells.at(-1)!;
  expect(last.y + last.height).toBeGreaterThanOrEqual(listItems.height);
  // In the fragment tab the four-star kind comes last, although its 59 would make a hero and the
  // nine of five stars would not. The note for an empty tab shows on tab 3 alone.
  for (const [tab, shown] of [
    [1, ['云石', '木剑']],
    [2, ['3星碎片', '5星碎片', '4星碎片']],
    [3, []],
    [4, ['红宝石']],
  ] as const) {
    p.tap(tabBagType.items[tab]);
    expect([tab, names(bag), imgNull.visible]).toEqual([tab, shown, !shown.length]);
  }
});

test('equipment that has had levels comes first, then treasures, then the better', () => {
  const worked = set(new EntityItem(SWORD), { swhislev: 1 });
  // The treasure has quality 1 and the sword 4, yet it goes before the plain sword: kind counts
  // before quality. One past level lifts the same sword above both.
  const [plain, treasure] = [new EntityItem(SWORD), new EntityItem(TREASURE)];
  expect([plain, treasure, worked].sort(SortBagEquip)).toEqual([worked, treasure, plain]);
});

test('a dot marks what can be used or merged at this level, and a title until it is looked at', () => {
  const p = begin({ [SALVE]: 1, [ORE]: 3, [TITLE]: 1, [BOX]: 1 });
  const dotted = () => [...GlobalData.GetBag.items.values()].filter((i) => needTip(i, p.bag.GetChkIdx())).map((i) => i.dwBaseId);
  // At the starting level neither salve nor ore qualifies, so the title stands alone. The box has
  // redDot2Use as well, but never appears in these lists.
  expect(dotted()).toEqual([TITLE]);
  p.player.set(WealthDefine.WT_DENGJI, 10);
  p.bag.TurnOn();
  p.step(1000);
  p.tap(p.bag.ui.listItems.cell(2));
  // Level 10 satisfies the salve's 10 and the ore's 5, and the title has lost its dot after the
  // tap.
  expect(dotted()).toEqual([SALVE, ORE]);
  // One ore less leaves two, below the three that a merge costs.
  p.player.trade([{ id: ORE, cnt: 1 }], []);
  p.sync();
  expect(dotted()).toEqual([SALVE]);
});

test('a new item takes its place with a mark until it is tapped, and the list stays where it was', () => {
  const { bag, ...p } = begin({ [PILL]: 200 });
  const showTips = vi.fn();
  fake('SItemTips', { showTips });
  p.player.set(WealthDefine.WT_DENGJI, 10);
  bag.TurnOn();
  p.settle();
  const { listItems, imgTipProp, labCount } = bag.ui;
  listItems.scrollBar.value = 900;
  p.player.give({ id: SALVE, cnt: 1 });
  p.settle();
  // Quality 4 puts the salve ahead of the 200 pills, at the top, while the list is scrolled to 900
  // and must not jump there. The count rises to 201.
  expect([listItems.scrollBar.value, names(bag)[0], imgTipProp.visible, labCount.text]).toEqual([900, '金疮药', true, '201/800']);
  // Back to the top first, so that the new item's cell can be looked at and tapped.
  listItems.scrollBar.value = 0;
  const cell = listItems.cell(0)!;
  expect([cell.ui.imgNew.visible, cell.ui.imgTipUse.visible]).toEqual([true, true]);
  p.tap(cell);
  expect([cell.ui.imgNew.visible, showTips.mock.calls]).toEqual([false, [[GlobalData.GetBag.getItemByBaseId(SALVE), true, false]]]);
});

test('what is bound has a lock, and a piece keeps its additional attributes', () => {
  const p = begin({ [SWORD]: 1 });
  // Looked up afresh each time, so the check reads what the bag holds after the change, not an
  // object kept from before.
  const sword = () => GlobalData.GetBag.getItemByBaseId(SWORD)!;
  p.player.change(sword().i64Id, { btBinding: 1, arAffix: [2], arAffixAttr: [50] });
  p.settle();
  expect(sword()).toMatchObject({ btBinding: 1, arAffix: [2], arAffixAttr: [50] });
});

test('fragments are composed in bulk, the chosen stars only', () => {
  const { bag, OpenLay, ...p } = begin(FRAGMENTS);
  const dot = new Node();
  CRedDot.DBind(dot, 'RedEm_Beibao');
  // The three-star kind has rdTip 1 and enough for a hero, so the dot is lit before anything is
  // composed.
  expect(dot.visible).toBe(true);
  bag.OpenBagByType(bag.BT_SuiPian);
  p.settle();
  const { Btn0, Btn3, BtnHeCheng } = bag.ui;
  // With this choice no kind has enough: nothing is sent, and the player only reads a notice.
  for (const control of [Btn3, BtnHeCheng]) p.tap(control);
  expect([p.sent(), p.lines]).toEqual([[], ['暂无可合成的碎片']]);
  for (const control of [Btn0, BtnHeCheng]) p.tap(control);
  expect(OpenLay.mock.calls).toEqual([[[103, 104].map((id) => ({ id, cnt: 1 }))]]);
  // 30 - 30 leaves 0 and 59 - 30 leaves 29. No kind can make a hero any more, so the dot goes out.
  expect([bag.GetFragCnt(THREE_STARS), bag.GetFragCnt(FOUR_STARS), dot.visible]).toEqual([0, 29, false]);
});

test('fragments that are sold have left the bag', () => {
  const { bag, ...p } = begin(FRAGMENTS);
  // The numbers are paired by position: 58 of 59 four-star fragments go and one stays, while all
  // nine five-star ones go.
  sendOnce(Cmd.sellItems, { itemOnlyIds: [FOUR_STARS, FIVE_STARS], deletenum: [58, 9] });
  p.settle();
  expect([FOUR_STARS, FIVE_STARS].map((id) => bag.GetFragCnt(id))).toEqual([1, 0]);
});

/** Taps "compose" on the tip of so many fragments, of which ten make a hero. */
function composing(count: number) {
  const p = begin({ [FIVE_STARS]: count });
  const tip = TipSuiPian.getMe();
  // Opened with canOp true; without it the compose button would stay hidden.
  tip.Open(p.bag.m_FragDic.get(FIVE_STARS)!, true);
  p.step(400);
  p.tap(tip.ui.btnComp);
  p.step(400);
  return { ...p, tip, batch: PanelBatchCom.getMe() };
}
// Ten make a hero, so 9 give none and a notice, and 12 give one, with two left over. Only when
// more than one hero is possible does the panel ask how many.
test.each([
  [9, 0, ['碎片不足，无法合成']],
  [12, 1, []],
])('%i fragments make %i heroes without a question', (count, heroes, lines) => {
  const p = composing(count);
  expect([p.player.heroes.length, p.lines, p.tip.isOpen, p.batch.isOpen]).toEqual([heroes, lines, false, false]);
});
test('more ask how many; the question stays through a refusal, and is sent once however often it is tapped', () => {
  const { batch, tip, ...p } = composing(35);
  const { btnDone } = batch.ui;
  // Taken from the player while the panel still offers three heroes: they need 30, but only 25 of
  // the 35 are left. The request is therefore refused, and the panel stays with its number lowered
  // to 2.
  p.player.spend({ id: FIVE_STARS, cnt: 10 });
  p.tap(btnDone);
  expect([p.lines, batch.isOpen, batch.Num, p.sent().length]).toEqual([['碎片不足，无法合成'], true, 2, 1]);
  p.step(400);
  // Both taps fall before the settle that follows, so the second comes while the first request is
  // still waiting for its answer. Two heroes use 20 of 25, and the remaining five make none, so
  // nothing is left to ask.
  for (const _ of [1, 2]) {
    p.finger.down(...btnDone.toStage(20, 20));
    p.finger.up();
  }
  p.settle();
  expect([p.sent().length, p.player.heroes.length, batch.isOpen, tip.isOpen]).toEqual([1, 2, false, false]);
});

function storing(owned: Record<number, number>) {
  const p = begin(owned);
  const vault = MgrStoreBag.getMe();
  // Waits 400 ms before each tap. A test that wants a hurried tap uses p.tap directly instead.
  const press = (node: Parameters<typeof p.tap>[0]) => {
    p.step(400);
    p.tap(node);
  };
  vault.TurnOn();
  p.settle();
  return { ...p, ui: vault.ui, press };
}
/**
 * A pair in fixed order, first the bag and then the vault.
 */
const counts = (id: number) => [GlobalData.GetBag, GlobalData.Vault].map((place) => place.GetItemCnt(id));

test('a tap stores a whole stack, however quickly the next one follows', () => {
  const { ui, ...p } = storing({ [ORE]: 20, [PILL]: 1, [SALVE]: 1 });
  // Two of the three kinds are offered, as the salve may not be stored; the empty vault shows its
  // least of ten places.
  expect([ui.listItemsPack.array.length, ui.listItemsVault.array.length]).toEqual([2, 10]);
  p.press(ui.listItemsPack.cell(0));
  // No pause before this tap. The first stack has already left the list, so cell 0 is now the
  // other one, and it must go over as well.
  p.tap(ui.listItemsPack.cell(0));
  expect([counts(ORE), counts(PILL), ui.labCountVault.text]).toEqual([[0, 20], [0, 1], '（2/100）']);
  p.press(ui.listItemsVault.cell(0));
  expect(counts(ORE)).toEqual([20, 0]);
});

test('without fast access a stack asks how many', () => {
  const { ui, press } = storing({ [ORE]: 20 });
  const [tip, count] = [ItemTipsVault.getMe(), TipsVault.getMe()];
  // Fast access is on when the window is first made, so this press turns it off and taps lead to
  // the tip.
  press(ui.btnFastAccess);
  // The count starts at 1. Two presses on "add" make it 3, which leaves 17 and 3; the way back
  // takes just 1, giving 18 and 2.
  for (const [list, deed, more, after] of [
    [ui.listItemsPack, '存放', 2, [17, 3]],
    [ui.listItemsVault, '取出', 0, [18, 2]],
  ] as const) {
    press(list.cell(0));
    expect(tip.ui.btnVault.label).toBe(deed);
    press(tip.ui.btnVault);
    for (let n = 0; n < more; n++) press(count.ui.btnAdd);
    press(count.ui.btnDone);
    expect(counts(ORE)).toEqual(after);
  }
});

test('a full vault takes nothing more, and says so', () => {
  const { ui, ...p } = storing({ [PILL]: 101 });
  // Pills do not stack, so 101 of them are 101 entries. All but the first are moved, which fills
  // the 100 places of the vault and leaves one pill to try.
  const pills = [...p.player.bag.items().keys()].slice(1).map((i64id) => ({ i64id, itemnum: 1 }));
  p.player.bag.move(ItemPos.Bag, ItemPos.Vault, pills);
  p.press(ui.listItemsPack.cell(0));
  expect([counts(PILL), p.lines]).toEqual([[1, 100], ['仓库空间不足']]);
});
