import { expect, test } from 'vitest';
import { TblItem, TplSelectBox } from '#gen/tables';
import { GlobalData } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import { SelectTips } from './SelectTips.ts';
import { TipChooseBox } from './TipChooseBox.ts';

/**
 * Eleven gifts, 100 to 110: one more than the limit of ten kinds.
 */
const GIFTS = Array.from({ length: 11 }, (_, n) => 100 + n);
// Box 1 gets subType 0 and box 2 gets subType 1, the one that lifts the limit.
sample(
  TblItem,
  ...[1, 2].map((id) => ({ id, type: 15, subType: id - 1, useStr: '选择', overlapCount: 9999 })),
  ...GIFTS.map((id) => ({ id, name: `礼物${id}`, overlapCount: 9999 })),
);
sample(TplSelectBox, ...[1, 2].map((id) => ({ id, items: GIFTS.map((gift) => `${gift}_2`).join('|') })));

function begin(box: number, count: number) {
  const p = play(SelectTips.getMe, player);
  fake('s_Bag', { isOpen: true });
  p.player.give({ id: box, cnt: count });
  p.settle();
  // Reads off what the setup has sent, so that the test sees just its own messages.
  p.sent();
  p.open(() => p.mgr.open(GlobalData.GetBag.getItemByBaseId(box)!));
  p.tap(p.ui.btnDone);
  const chooser = TipChooseBox.getMe(),
    row = (n: number) => chooser.ui.listItem.cell(n)!.ui;
  return { ...p, chooser, row };
}

test('as many picks as boxes; only what is confirmed is opened, and both windows go', () => {
  const { chooser, row, ...p } = begin(1, 3);
  p.tap(chooser.ui.btnConfim);
  expect([p.sent(), p.lines.splice(0)]).toEqual([[], ['请先选择奖励']]);
  p.tap(row(1).btnAdd);
  chooser.TurnOff();
  p.step(500);
  chooser.openFor(p.mgr, p.mgr.m_Data!);
  p.step(500);
  expect(chooser.picked(1)).toBe(0);
  row(0).sliPully.value = 2;
  p.step();
  row(2).sliPully.value = 3;
  p.step();
  expect([chooser.picked(0), chooser.picked(2), row(2).sliPully.value, row(1).btnAdd.disabled]).toEqual([2, 1, 1, true]);
  p.tap(chooser.ui.btnConfim);
  // Three boxes are gone. Gifts come in twos: two picks of 100 make 4, and the one pick left for
  // 102 makes 2, though 3 were asked for.
  expect([chooser.isOpen, p.mgr.isOpen, ...[1, 100, 102].map((id) => GlobalData.GetBag.GetItemCnt(id))]).toEqual([false, false, 0, 4, 2]);
});

test('ten kinds at most, but for boxes that allow any number', () => {
  for (const [box, kinds] of [
    [1, 10],
    [2, 11],
  ] as const) {
    const { chooser, lines } = begin(box, 20);
    for (const n of GIFTS.keys()) chooser.pick(n, 1);
    expect([20 - chooser.left, lines]).toEqual([kinds, kinds === 10 ? ['最多可选择10种奖励'] : []]);
  }
});
