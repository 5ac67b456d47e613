/*
 * Runs the price box in a started game: a test sets what the player owns, asks, taps the box's
 * controls, and then looks at the text shown, the calls of `pay` and the lines told to the player.
 * `beforeEach` starts a new game for every test. Within a test the questions share one box, so a
 * `ui` taken at the first question still reads the later ones.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { player } from '#stand/player';
import '#stand/rows/index';
import { start } from '#test/play';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { WealthDefine } from '../../define/WealthDefine.ts';
import { dayFlag } from '../../utils/LHelp.ts';
import { lacks } from '../deals/CostHtml.ts';
import { askCost, LayTipCost } from './LayTipCost.ts';

let game: ReturnType<typeof start>;
beforeEach(() => {
  game = start((who) => ({ state: who.of(player) }));
  game.enter();
});
const coinType = ResTypeEm.RTE_YB;
/**
 * Where a ticked `skip` answers the question, nothing opens; the box is returned all the same, and
 * `isOpen` tells the two cases apart.
 */
function ask(...what: Parameters<typeof askCost>) {
  askCost(...what);
  game.step(500);
  return LayTipCost.getMe();
}

test('a price is told with what the player has of it, and only taken if he has it all; his tick holds for this answer only', () => {
  const pay = vi.fn();
  const have = 50;
  game.player.set(WealthDefine.WT_YB, have);
  // 51 asked of 50 owned: the confirm handler stops at `lacks`, which tells the line, and never
  // reaches `pay`.
  const poor = ask({ desc: '购买一次挑战？', cost: { coinType, cost: have + 1 } }, pay);
  game.tap(poor.ui.btnConfirm);
  expect([pay.mock.calls, game.lines]).toEqual([[], ['元宝不足']]);
  const cost = { coinType, cost: have };
  const box = ask({ desc: '购买一次挑战？', cost, tipDesc: '跳过动画' }, pay);
  const { ui } = box;
  expect([String(ui.labItem.html), ui.labItem.textHeight < 40]).toEqual([`${have}/${have}`, true]);
  game.tap(ui.checkTips);
  // A change of wealth while the box is open redraws only the price, so 50/50 becomes 57/50. The
  // tick set just before survives, because `Draw`, which clears it, does not run again.
  game.player.set(WealthDefine.WT_YB, have + 7);
  game.settle();
  expect(String(ui.labItem.html)).toBe(`${have + 7}/${have}`);
  game.tap(ui.btnConfirm);
  expect(box.isOpen).toBe(false);
  // `bare` leaves out the owned amount, so 50 stands alone. Without `tipDesc` the tick is hidden,
  // and `Draw` has cleared it, hence the `false` of the second call.
  ask({ desc: '刷新？', cost: { ...cost, bare: true } }, pay);
  expect([String(ui.labItem.html), ui.checkTips.visible]).toEqual([`${have}`, false]);
  game.tap(ui.btnConfirm);
  expect(pay.mock.calls).toEqual([[true], [false]]);
});

test('a price of two parts is asked, shown and checked whole', () => {
  const pay = vi.fn();
  const pills = { itemID: 206001, cost: 1e6 };
  game.player.set(WealthDefine.WT_YB, 7);
  // No `desc` is given, so `Draw` builds the question from the parts of the price and the `deed`.
  const { ui } = ask({ deed: '升级', cost: [{ coinType, cost: 7 }, pills] }, pay);
  expect(String(ui.htmlDesc.html)).toBe('是否花费7元宝和100万个小还丹升级？');
  game.tap(ui.btnConfirm);
  // The first part is covered, 7 of 7, so the line names the second. One part that falls short
  // stops the whole payment.
  expect([pay.mock.calls, game.lines]).toEqual([[], ['小还丹不足']]);
});

test('who has ticked the reminder off is not asked again until tomorrow', () => {
  const pay = vi.fn();
  // Each question asks for the day flag by the same key, so a tick stored by one answer is found
  // by the next question.
  const flip = () => ask({ desc: '翻牌？', tipDesc: '今日不再提示', skip: dayFlag('flip') }, pay);
  const { ui } = flip();
  game.tap(ui.checkTips);
  game.tap(ui.btnConfirm);
  // One call comes from the tap, the other straight from `askCost`, which pays without opening the
  // box while the flag is on.
  expect([flip().isOpen, pay.mock.calls.length]).toEqual([false, 2]);
  // One day in milliseconds. After it the flag is off, so the box opens and the count stays at 2.
  game.step(86_400_000);
  expect([flip().isOpen, pay.mock.calls.length]).toEqual([true, 2]);
});

test('an answer may ask the next question', () => {
  // The second question goes to the same box from within the answer to the first, so ending the
  // first must not close the second.
  const box = ask({ desc: '一' }, () => askCost({ desc: '二' }, () => {}));
  game.tap(box.ui.btnConfirm);
  expect([box.isOpen, String(box.ui.htmlDesc.html)]).toEqual([true, '二']);
});

test('the player is told the first thing that he lacks', () => {
  const have = { coinType, cost: ResTypeEm.GetOwnResNum(coinType) };
  // Owning exactly the price is enough. The three calls run in order, which fixes the order of the
  // lines below.
  expect([lacks(have), lacks(have, { itemID: 206001, cost: 1e6 }), lacks({ ...have, cost: 1e9 })]).toEqual([false, true, true]);
  expect(game.lines).toEqual(['小还丹不足', '元宝不足']);
});
