/*
 * Plays the choosing of gifts from start to end: made-up table rows describe three boxes, begin()
 * gives the player some of one and opens its tip, and choose() goes on to the chooser. The tests
 * then tap, hold or slide, or call pick() directly, and compare what is shown with what lies in
 * the bag. The choosers come from getMe, so a test reaches the same window that the tip's button
 * opens.
 */
import { expect, test } from 'vitest';
import { TblItem, TplSelectBox } from '#gen/tables';
import { EntityItem, GlobalData } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import { giftName } from './gifts.ts';
import { TipChooseBox } from './TipChooseBox.ts';
import { TipZiXuanBox } from './TipZiXuanBox.ts';
import './index.ts';
import { SelectTips, SelectTips1 } from './SelectTips.ts';

const [GRID, LIST, OUTER] = [1, 2, 3];
/**
 * Eleven gifts are one more than the grid's limit of ten kinds, so the last one can be refused.
 */
const GIFTS = Array.from({ length: 11 }, (_, n) => 100 + n);
sample(
  TblItem,
  ...[GRID, LIST, OUTER].map((id) => ({ id, type: 15, subType: id === LIST ? 1 : 0, useStr: '选择', getWay: '9', overlapCount: 9999 })),
  ...GIFTS.map((id) => ({ id, name: `礼物${id}`, overlapCount: 9999 })),
  { id: 200, name: '专属', typeName: '专属道具', desc: '一二三四五六七八九十一二三四龙胆可由赵云使用' },
);
// Each pick yields two pieces, so the bag gains twice the number picked. The outer box holds a
// single grid box.
sample(TplSelectBox, ...[GRID, LIST].map((id) => ({ id, items: GIFTS.map((gift) => `${gift}_2`).join('|') })), {
  id: OUTER,
  items: `${GRID}_1`,
});

function begin(box: number, count: number, inBag = true) {
  const p = play(SelectTips.getMe, player);
  fake('s_Bag', { isOpen: inBag });
  p.player.give({ id: box, cnt: count });
  p.settle();
  p.mgr.open(GlobalData.GetBag.getItemByBaseId(box)!);
  p.step(400);
  const choose = () => {
    p.tap(p.ui.btnDone);
    p.step(400);
  };
  return { ...p, choose };
}
const held = (...ids: number[]) => ids.map((id) => GlobalData.GetBag.GetItemCnt(id));

test('as many picks as boxes; only what is confirmed is opened, and both windows go', () => {
  const p = begin(GRID, 3);
  const chooser = TipChooseBox.getMe();
  const gift = (n: number) => chooser.ui.listItems.cell(n)!.ui;
  p.choose();
  p.tap(gift(1).add);
  p.tap(chooser.ui.btnClose);
  p.step(400);
  p.choose();
  p.tap(chooser.ui.btnDone);
  // Closing forgot the first pick, so confirming sends nothing and asks for a choice.
  expect([p.sent(), p.lines]).toEqual([[], ['请先选择奖励']]);
  for (const n of [2, 0, 0]) p.tap(gift(n).add);
  // Three picks use up the three boxes: gift 1 can't grow, and at 0 it can't shrink either.
  expect([gift(0).num.text, gift(1).add.disabled, gift(1).red.disabled]).toEqual(['2', true, true]);
  p.tap(chooser.ui.btnDone);
  expect([chooser.isOpen, p.mgr.isOpen, held(GRID, 100, 101, 102)]).toEqual([false, false, [0, 4, 0, 2]]);
});

test('a held plus goes on choosing until no pick is left', () => {
  const p = begin(GRID, 5);
  p.choose();
  const { add, num } = TipChooseBox.getMe().ui.listItems.cell(0)!.ui;
  p.finger.down(...add.toStage(10, 10));
  const counts = [900, 100, 100, 1000].map((ms) => {
    for (let t = 0; t < ms; t += 50) p.step(50);
    return num.text;
  });
  // Still 0 after 900 ms, then one more per 100 ms; the last second has time for more, but stops
  // at the 5 boxes.
  expect(counts).toEqual(['0', '1', '2', '5']);
});

test.each([GRID, LIST])('the gifts stay where they are while something comes into the bag (%i)', (box) => {
  const p = begin(box, 5);
  p.choose();
  const { scrollBar } = box === GRID ? TipChooseBox.getMe().ui.listItems : TipZiXuanBox.getMe().ui.listItem;
  scrollBar.value = 50;
  p.player.give({ id: 100, cnt: 3 });
  p.settle();
  expect(scrollBar.value).toBe(50);
});

test('no more is chosen than there are boxes left', () => {
  const p = begin(GRID, 5);
  const chooser = TipChooseBox.getMe();
  p.choose();
  chooser.pick(0, 2);
  chooser.pick(1, 3);
  p.player.spend({ id: GRID, cnt: 4 });
  p.settle();
  // One box is left for five picks. The last pick goes first: 3 - 4 is below zero, so gift 1 is
  // dropped; then gift 0 gives up one of its 2.
  expect([chooser.picked(0), chooser.picked(1), chooser.ui.labLeft.text]).toEqual([1, 0, '剩余可选：0']);
});

test('a slider snaps back from more than is left', () => {
  const p = begin(LIST, 5);
  p.choose();
  const slide = (n: number, to: number) => {
    const { sliPully } = TipZiXuanBox.getMe().ui.listItem.cell(n)!.ui;
    sliPully.value = to;
    p.step();
    return sliPully.value;
  };
  // After 3 of 5, only 2 are left: 4 is refused and 2 fits. The bag then gains 6 and 4.
  expect([slide(0, 3), slide(1, 4), slide(1, 2)]).toEqual([3, 0, 2]);
  p.tap(TipZiXuanBox.getMe().ui.btnConfim);
  expect(held(LIST, 100, 101)).toEqual([0, 6, 4]);
});

test.each([
  [GRID, TipChooseBox, 10, ['最多可选择10种奖励']],
  [LIST, TipZiXuanBox, 11, []],
] as const)('the grid takes ten kinds at most, the list any number (%i)', (box, Chooser, kinds, lines) => {
  const p = begin(box, 20);
  p.choose();
  // Twenty boxes leave picks to spare, so only the limit on kinds can refuse the eleventh gift.
  for (const n of GIFTS.keys()) Chooser.getMe().pick(n, 1);
  expect([Chooser.getMe().Used, p.lines]).toEqual([kinds, lines]);
});

test('away from the bag a box only shows what is in it', () => {
  const { ui } = begin(GRID, 1, false);
  expect([ui.listItems.array.length, ui.btnDone.visible, ui.btnGetWay.visible]).toEqual([11, false, false]);
});

test('a box in a box only shows what is in it, above the other', () => {
  const p = begin(OUTER, 1);
  const inner = SelectTips1.getMe();
  p.tap(p.ui.listItems.cell(0));
  const buttons = ({ btnGetWay, btnDone }: typeof p.ui) => [btnGetWay.visible, btnDone.visible];
  expect([p.mgr.isOpen, buttons(p.ui), inner.m_Data?.dwBaseId, buttons(inner.ui)]).toEqual([true, [true, true], GRID, [false, false]]);
});

test('exclusive things are named by their description', () => {
  // The first 14 characters are skipped, and the rest is cut at 可.
  expect(giftName(new EntityItem(200))).toBe('龙胆');
});
