import { expect, test } from 'vitest';
import { GlobalData, infoOf, LayReturns, set, stageMgr } from '#kit';
import { GEAR } from '#stand/rows/gear';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../items/equiptip/index.ts';
import { TipEquips } from '../../items/equiptip/TipEquips.ts';
import '../../system/role/index.ts';
import '../forging/index.ts';
import './index.ts';
import { LayOnekeyMerage } from './LayOnekeyMerage.ts';
import { merging } from './merge.stand.ts';
import { mergeAll, recipesOf } from './recipes.ts';

const [A = 0, B = 0, C = 0] = GEAR.map(([sword]) => sword);

// Traced for the first row: 7 A make 2 B and leave one A; with the B in the bag that is 3 B, which
// make 1 C.
test.each([
  ['one step feeds the next', { [A]: 7, [B]: 1 }, [[C, 1]], 2 * 2000 + 3000],
  ['what cannot go on stays', { [A]: 7 }, [[B, 2]], 2 * 2000],
  ['too few of all', { [A]: 2, [B]: 2 }, [], 0],
])('merging everything: %s', (_, bag: Record<number, number>, becomes, gold) => {
  const all = mergeAll(recipesOf(0, 0), (source) => bag[source] ?? 0);
  expect(all.results.map(({ id, cnt }) => [id, cnt])).toEqual(becomes);
  expect(all.gold > 0).toBe(gold > 0);
});
// The count starts at the most, 2. One tap down makes it 1, which leaves 4 A and 1 B; merging all
// then takes 3 more A, and 2 B are too few for a C.
test('merges as many as chosen, or all there are after a question', () => {
  const p = play(LayOnekeyMerage.getMe, merging);
  p.player.give({ id: A, cnt: 7 }, { res: 1, cnt: 1e6 });
  p.settle();
  p.open();
  expect([p.ui.labPro.text, p.ui.labCnt.text]).toEqual(['7/3', '2']);
  p.tap(p.ui.btnDecrease);
  p.tap(p.ui.btnCom);
  p.step(500);
  expect([A, B].map((id) => p.player.count(id))).toEqual([4, 1]);
  p.tap(p.ui.btnAll);
  p.step(500);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(500);
  expect([A, B].map((id) => p.player.count(id))).toEqual([1, 2]);
});
test('whoever merges some of them is asked for as many again, and not for all that are left', () => {
  const p = play(LayOnekeyMerage.getMe, merging);
  p.player.give({ id: A, cnt: 30 }, { res: 1, cnt: 1e6 });
  p.settle();
  p.open();
  p.ui.sliderCnt.changeHandler?.(2);
  p.tap(p.ui.btnCom);
  // 30 less 6 for the first merge, one more from outside, and 6 less for the second leave 19.
  p.player.give({ id: A, cnt: 1 });
  p.step(500);
  p.tap(p.ui.btnCom);
  expect([p.sent(), p.player.count(A)]).toMatchObject([Array(2).fill(['3.100', { targetnum: 2 }]), 19]);
});
test('what was strengthened is spared, also after a reset, when all is merged', () => {
  const p = play(LayOnekeyMerage.getMe, merging);
  p.player.give(...Array.from({ length: 5 }, () => ({ id: B, cnt: 1 })), { res: 1, cnt: 1e6 });
  const [strong] = p.player.bag.items().values();
  // Only histopintenlev is set, as on a piece that was reset. It is left out, 3 of the other 4
  // become a C, and one plain B stays beside it: 2 B in all.
  p.player.bag.lay(set(strong!, { histopintenlev: 9 }));
  p.settle();
  p.open();
  p.tap(p.ui.btnAll);
  p.step(500);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(500);
  expect([p.player.count(B), p.player.count(C), p.player.item(strong!.i64ItemID)?.histopintenlev]).toEqual([2, 1, 9]);
});
test('a piece with a gem does not go without a question', () => {
  const p = play(LayOnekeyMerage.getMe, merging);
  p.player.give({ id: C, cnt: 1 }, { id: C, cnt: 1 }, { id: C, cnt: 1 }, { res: 1, cnt: 1e6 });
  const [piece] = p.player.bag.items().values();
  p.player.bag.lay(set(piece!, { gemstoneID: 230001 }));
  p.settle();
  const tip = TipEquips.getMe();
  p.open(() => tip.Open(GlobalData.GetBag.getItemByBaseId(C)!));
  p.step(500);
  p.tap(tip.ui.btnCom);
  tip.TurnOff();
  p.step(500);
  p.tap(p.ui.btnCom);
  // Nothing may have been sent while the question is still open.
  expect([p.sent(), stageMgr.GetOpenedLay('tongyongquerenkuang1')]).toEqual([[], expect.anything()]);
});
test('what comes into the bag after the question is asked about, too, before all is merged', () => {
  const p = play(LayOnekeyMerage.getMe, merging);
  const named = () => LayReturns.getMe().ui.listItems.array.map((item) => infoOf(item).dwCount);
  const agree = () => {
    p.step(500);
    p.tap(LayReturns.getMe().ui.btnDone);
    p.step(500);
  };
  p.player.give({ id: A, cnt: 3 }, { res: 1, cnt: 1e6 });
  p.settle();
  p.open();
  p.tap(p.ui.btnAll);
  p.player.give({ id: A, cnt: 3 });
  p.settle();
  agree();
  // The first consent finds 6 A where 3 were reckoned with, so nothing is merged and the question
  // comes back with 2.
  expect([named(), p.player.count(B)]).toEqual([[2], 0]);
  agree();
  expect(p.player.count(B)).toBe(2);
});
