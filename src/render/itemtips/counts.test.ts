/*
 * Opens the count dialogs on a played game and checks the number they start at, the most they
 * allow and what is sent once the player confirms. The tests build on one helper, which fills the
 * bag and discards what was sent meanwhile, so that later checks see their own messages alone. The
 * dialogs share one layer, boxtips, so one view serves them all.
 */
import { expect, test, vi } from 'vitest';
import { TblItem, TblSummon, TplCoin } from '#gen/tables';
import type { boxtipsUI } from '#gen/ui';
import { GlobalData, ItemPos, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, start } from '#test/play';
import type { View } from '../../engine/scene.ts';
import { stageMgr } from '../logic/UIStage.ts';
import { CmnShopTip, LayBatchUseItm, LayChooseCnt, RandomBoxTip, TipExchangeBox, TipSellCardSoul, TipsVault } from './counts.ts';

sample(TplCoin, { id: 1, item: 701001, wealth: 3 });
sample(
  TblItem,
  { id: 701001, name: '金币' },
  { id: 1, type: 21, overlapCount: 9999, sellPrice: '1_10', meltMat: '1_10', maxCnt4Batch: 8, useStr: '使用', reqLev: 1 },
  { id: 2, type: 14, overlapCount: 9999 },
  { id: 3, type: 21, overlapCount: 9999 },
  { id: 4, type: 21, overlapCount: 1 },
  { id: 5, type: 21, overlapCount: 9999, isDuihuan: '4_5_1' },
  { id: 6, type: 21, overlapCount: 9999, isDuihuan: '3_5_2' },
);
// The dialog finds this row by boxID 2, but what it sends names the type, 33.
sample(TblSummon, { id: 1, type: 33, boxID: 2, itemCost: '3_2', maxUse: 10 });

function begin() {
  const p = start(player);
  p.enter();
  p.player.give({ id: 1, cnt: 12 }, { id: 2, cnt: 5 }, { id: 3, cnt: 3 }, { id: 5, cnt: 10 }, { id: 6, cnt: 50 });
  p.settle();
  p.sent();
  const view = () => stageMgr.GetOpenedLay('boxtips') as View<boxtipsUI>;
  return {
    ...p,
    view,
    item: (id: number) => GlobalData.GetBag.getItemByBaseId(id)!,
    // There is no slash between the two, because labMax carries it: 12 and /12 read 12/12.
    says: () => `${view().ui.inputCnt.text}${view().ui.labMax.text}`,
  };
}

test('each opens at what is possible and sends what was chosen', () => {
  const p = begin(),
    { i64Id } = p.item(1),
    buy = vi.fn();
  p.player.set(WealthDefine.WT_JINBI, 250);
  p.settle();
  // The rows run in order on one bag. The sale takes 11 of 12, so batch use finds a single piece
  // and shows 1/1 despite its limit of 8. Ten of item 5 would make two, but item 4 stacks to 1,
  // which leaves 1/1; fifty of item 6 at five each make 10/10.
  for (const [open, shown, sent] of [
    [() => CmnShopTip.open({ index: 7, item: { id: 1, cnt: 1 }, price: 100, coin: 1, limit: 5 }, buy), '1/2', undefined],
    [() => TipSellCardSoul.open(p.item(1)), '12/12', ['3.105', { itemOnlyIds: [i64Id], deletenum: [11] }]],
    [() => LayBatchUseItm.BatchUse(p.item(1)), '1/1', ['3.26', { nItemID: i64Id, nItemNum: 1 }]],
    [() => RandomBoxTip.open(p.item(2)), '3/3', ['3.62', { choukatype: 33, counttype: 2 }]],
    [() => TipExchangeBox.openLay(p.item(5), false), '1/1', ['2.111', { srcitem: 5, exchangecount: 1 }]],
    [() => TipExchangeBox.openLay(p.item(6), true), '10/10', ['2.111', { srcitem: 6, exchangecount: 9 }]],
  ] as const) {
    open();
    p.settle();
    const { ui } = p.view();
    expect(p.says()).toBe(shown);
    // One piece fewer than the start, 12 to 11; at 1 the button is disabled and the count goes out
    // as it stands.
    if (!ui.btnRec.disabled) p.tap(ui.btnRec);
    p.tap(ui.btnDone);
    p.step(500);
    // Arrays have to match in length too, so a second message would fail this.
    expect(p.sent()).toMatchObject(sent ? [sent] : []);
  }
  expect(buy).toHaveBeenCalledWith(7, 1);
});

test('typing keeps to what is possible', () => {
  const p = begin();
  TipSellCardSoul.open(p.item(1));
  p.settle();
  const { inputCnt, listGain } = p.view().ui;
  for (const [typed, taken] of [
    ['25', '12'],
    ['0', '1'],
    ['', '1'],
    ['7', '7'],
  ] as const) {
    inputCnt.focus();
    inputCnt.type(typed);
    inputCnt.blur();
    expect(inputCnt.text).toBe(taken);
  }
  // The last number typed counts: 7 pieces at 10 coins each.
  expect(listGain.array).toEqual([{ coin: 1, num: 70 }]);
});

test('whole stacks and parts of them go to the vault and back', () => {
  const p = begin(),
    counts = () => [GlobalData.GetBag.GetItemCnt(1), GlobalData.Vault.GetItemCnt(1)];
  TipsVault.open(p.item(1));
  p.settle();
  p.tap(p.view().ui.btnRec);
  p.tap(p.view().ui.btnDone);
  p.settle();
  expect(counts()).toEqual([1, 11]);
  TipsVault.open(p.item(1)); // a single piece needs no question
  p.settle();
  expect(counts()).toEqual([0, 12]);
  // It lies in the vault now, so the same call takes it out, all 12 as nothing lowers the count.
  TipsVault.open([...GlobalData.Vault.items.values()][0]!);
  p.step(500);
  p.tap(p.view().ui.btnDone);
  p.settle();
  expect([counts(), p.player.places.get(ItemPos.Vault)!.size]).toEqual([[12, 0], 0]);
});

test('experience for a treasure: its screen follows the choice, and gets the old one back', () => {
  const p = begin(),
    told: number[] = [],
    redraw = vi.fn(),
    owner = { expNum: 8, GetChooseCnt: (n: number) => void told.push(n), UpdateBar: redraw, DrawUI: redraw };
  fake('s_LingBaoInten', owner);
  // The choice outlives a dialog, so it is set here; 2 is then the start, and 8 the lower of 12
  // held and 8 still wanted.
  LayChooseCnt.SetCnt(2);
  LayChooseCnt.Open({ id: 1 });
  p.settle();
  expect(p.says()).toBe('2/8');
  p.tap(p.view().ui.btnAdd);
  p.tap(p.view().ui.btnClose);
  // Leaving puts the 3 back to 2, and the one spy counts both UpdateBar and DrawUI.
  expect([told.at(-1), redraw.mock.calls.length]).toEqual([2, 2]);
  // With no room left even a held item opens nothing; item 4 is not held and gets the other
  // message.
  owner.expNum = 0;
  LayChooseCnt.Open({ id: 1 });
  LayChooseCnt.Open({ id: 4 });
  expect(p.lines.splice(0)).toEqual(['所选经验已达上限', '没有可使用的经验道具']);
});
