/*
 * Runs the count dialogs for batches, boxes and exchanges against itemServer, and compares the bag
 * afterwards with what the choice should have cost. begin() fills the bag and says() reads the
 * choice together with its limit. The sampled rows differ in what holds a dialog back: a batch
 * size, keys, a level or the stack size of the target.
 */
import { expect, test } from 'vitest';
import { TblItem, TblSummon, TplCoin } from '#gen/tables';
import { type CountTip, GlobalData, TipItm } from '#kit';
import { amend, sample } from '#stand/pack';
import { start } from '#test/play';
import './index.ts';
import { RandomBoxTip, TipExchangeBox } from './boxes.ts';
import { itemServer } from './itemtips.stand.ts';
import { LayBatchUseItm } from './LayBatchUseItm.ts';

const [PILL, BOX, KEY, SWORD, SCRAP, PAGE, CHEST, ELIXIR, PLAIN] = [5001, 5002, 5003, 5004, 5005, 5006, 5007, 5008, 5009];
const stacks = { type: 21, overlapCount: 9999, useStr: '使用', canBatch: 1 };
amend(TplCoin, { id: 1, item: 701001, wealth: 3 });
// BOX and PLAIN have the same type; only BOX gets a pool below, so PLAIN ends up in the batch
// dialog. PAGE gives two keys for five pages, SCRAP one sword for five scraps.
amend(
  TblItem,
  { id: 701001, name: '铜钱' },
  { ...stacks, id: PILL, maxCnt4Batch: 8 },
  { ...stacks, id: BOX, type: 14, canBatch: 0 },
  { ...stacks, id: PLAIN, type: 14, canBatch: 0, maxCnt4Batch: 8 },
  { ...stacks, id: KEY, name: '钥匙' },
  { id: SWORD, type: 21, overlapCount: 1 },
  { ...stacks, id: SCRAP, isDuihuan: `${SWORD}_5_1` },
  { ...stacks, id: PAGE, isDuihuan: `${KEY}_5_2` },
  { ...stacks, id: CHEST, type: 26, maxCnt4Batch: 2000 },
  { ...stacks, id: ELIXIR, maxCnt4Batch: 8, reqLev: 30 },
);
// Each draw costs one box and two keys, and one request may ask for at most ten draws.
sample(TblSummon, { id: 1, type: 33, boxID: BOX, itemCost: `${KEY}_2`, maxUse: 10, rwdRare: `${PILL}_1` });

function begin(owned: Record<number, number>) {
  const p = start(itemServer);
  p.enter();
  p.player.give(...Object.entries(owned).map(([id, cnt]) => ({ id: Number(id), cnt })));
  p.settle();
  return p;
}
const item = (id: number) => GlobalData.GetBag.getItemByBaseId(id)!;
/**
 * labMax brings its own slash, so a choice of 6 out of 7 reads 6/7.
 */
const says = <D>({ ui }: CountTip<D>) => ui.inputCnt.text + ui.labMax.text;

// The last column follows from one less than the limit: of 12 pills 8 may go, 7 do, and 5 stay. Of
// 50 pages, 9 exchanges take 45 and yield 18 keys.
test.each([
  ['a batch', LayBatchUseItm, { [PILL]: 12 }, '8/8', { [PILL]: 5 }],
  ['random chests', LayBatchUseItm, { [CHEST]: 1500 }, '999/999', { [CHEST]: 502 }],
  ['boxes with keys', RandomBoxTip, { [BOX]: 5, [KEY]: 4 }, '4/4', { [BOX]: 5, [KEY]: 4 }], // the server finds too few keys
  ['boxes with keys enough', RandomBoxTip, { [BOX]: 3, [KEY]: 9 }, '3/3', { [BOX]: 1, [KEY]: 5, [PILL]: 2 }],
  ['boxes that need no key', LayBatchUseItm, { [PLAIN]: 12 }, '8/8', { [PLAIN]: 5 }],
  ['an exchange', TipExchangeBox, { [PAGE]: 50 }, '10/10', { [PAGE]: 5, [KEY]: 18 }],
  ['an exchange for what does not stack', TipExchangeBox, { [SCRAP]: 10 }, '1/1', { [SCRAP]: 5, [SWORD]: 1 }],
] as const)('%s: opens at the most, and one less is what happens', (_, Tip, owned, shown, after) => {
  const p = begin(owned);
  const tip = Tip.getMe();
  // Object.keys lists whole-number keys in ascending order, so the smallest id is the item that
  // gets opened: BOX before KEY, whatever the order written.
  TipItm.getIns().open(item(Number(Object.keys(owned)[0])));
  p.step(400);
  p.tap(TipItm.getIns().ui.btnUse);
  p.step(400);
  expect(says(tip)).toBe(shown);
  // At 1/1 there is nothing to take off, so the single exchange goes through as it is.
  if (!tip.ui.btnRec.disabled) p.tap(tip.ui.btnRec);
  p.tap(tip.ui.btnDone);
  expect(tip.isOpen).toBe(false);
  for (const [id, count] of Object.entries(after)) expect([id, GlobalData.GetBag.GetItemCnt(Number(id))]).toEqual([id, count]);
});

test('the dialog follows its stack: the choice stands as far as it can, and with the last piece it closes', () => {
  const p = begin({ [PILL]: 7 });
  const tip = LayBatchUseItm.getMe();
  const { i64Id } = item(PILL);
  const left = (dwCount: number) => {
    // The same i64Id marks this as a change to the open stack and not as another item.
    p.push('3.2', { btPosition: 3, item: { i64ItemID: i64Id, dwBaseID: PILL, dwCount } });
    return tip.isOpen && says(tip);
  };
  tip.open(item(PILL));
  p.step(400);
  p.tap(tip.ui.btnRec);
  // The entries run from left to right, each on the state the last one left: 7 less one is 6,
  // which fits into 8, is cut to 3, and ends with the stack.
  expect([says(tip), left(8), left(3), left(0)]).toEqual(['6/7', '6/8', '3/3', false]);
});

// The number is how many requests go out. Without a key or the level the dialog itself refuses;
// three pages still allow a count of 1, so that refusal comes from the server.
test.each([
  ['no key', RandomBoxTip, BOX, 0, '无法开启'],
  ['too low a level', LayBatchUseItm, ELIXIR, 0, '30'],
  ['too little to exchange', TipExchangeBox, PAGE, 1, '不足'],
] as const)('%s: nothing changes, and the player reads why', (_, Tip, id, requests, reason) => {
  const p = begin({ [id]: 3 });
  const tip = Tip.getMe();
  tip.open(item(id));
  p.step(400);
  p.tap(tip.ui.btnDone);
  expect([p.sent().length, item(id).dwCount, p.lines]).toEqual([requests, 3, [expect.stringContaining(reason)]]);
});

test('a full bag refuses what needs a new place, and takes what fits on a stack', () => {
  // Swords do not stack, so 797 of them and three stacks fill 800 places. Two more keys join the
  // stack of one, while a sword needs a place of its own.
  const p = begin({ [SCRAP]: 5, [PAGE]: 5, [KEY]: 1, [SWORD]: 797 });
  const tip = TipExchangeBox.getMe();
  for (const id of [SCRAP, PAGE]) {
    tip.open(item(id));
    p.step(400);
    p.tap(tip.ui.btnDone);
  }
  expect([[SCRAP, SWORD, PAGE, KEY].map((id) => GlobalData.GetBag.GetItemCnt(id)), p.lines]).toEqual([
    [5, 797, 0, 3],
    ['背包空间不足，请先整理背包'],
  ]);
});

test('a typed batch keeps to what is possible', () => {
  const p = begin({ [PILL]: 12 });
  const tip = LayBatchUseItm.getMe();
  tip.BatchUse(item(PILL));
  p.step(400);
  // The texts go into the same dialog one after another: 25 is cut to 8, 0 is raised to 1, and an
  // empty field also gives 1 instead of keeping the 7.
  const typed = ['25', '0', '7', ''].map((text) => {
    tip.ui.inputCnt.focus();
    tip.ui.inputCnt.type(text);
    tip.ui.inputCnt.blur();
    return says(tip);
  });
  expect(typed).toEqual(['8/8', '1/8', '7/8', '1/8']);
});
