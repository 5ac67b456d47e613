import { expect, test, vi } from 'vitest';
import { EconomySrv, PlatformInterface, raise, TipBox } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { CBGSumAct } from './CBGSumAct.ts';
import { ManagerCangBaoGeMain } from './ManagerCangBaoGeMain.ts';
import './index.ts';
import { CBGGoalAct } from './CBGGoalAct.ts';
import { CBGSaleAct } from './CBGSaleAct.ts';
import { CBGShopAct } from './CBGShopAct.ts';
import { pavilion } from './pavilion.stand.ts';

const SPADE = 400_118;
/**
 * Opens the pavilion with exactly so many spades; reached overrides the server's state, such as
 * floor or won. The prize window is replaced by a fake, so OpenLay records what would have been
 * shown.
 */
function tower(spades: number, reached = {}) {
  const OpenLay = vi.fn();
  const p = play(ManagerCangBaoGeMain.getMe, pavilion);
  const hunt = CBGSumAct.getMe();
  /** From the top: "x" is won, "#" locked, "." still to be had. */
  const seen = () =>
    hunt.ui.listRwd.cells.map(({ ui }) => ui.rwds.array.map(({ won, locked }) => (won ? 'x' : locked ? '#' : '.')).join(''));
  // Twelve seconds in steps of 30 ms, for the light to run out and the grand prize to glow.
  const over = () => Array.from({ length: 400 }, () => p.step(30));
  fake('LayGotEasy', { OpenLay });
  // Whatever the player has is spent first, so that the number given is the number he holds.
  p.player.spend({ id: SPADE, cnt: p.player.count(SPADE) });
  p.player.give({ id: SPADE, cnt: spades });
  Object.assign(p.state, reached);
  p.sync();
  p.open();
  p.step(500);
  return Object.assign(p, { OpenLay, hunt, seen, over });
}

test('prizes are won one by one, the grand prize opens the next floor; the board waits for the light', () => {
  const p = tower(40);
  expect(p.seen()).toEqual(['####', '####', '####', '####', '....']);
  // Four draws at 1 spade empty the floor at the latest; the loop ends sooner if the grand prize
  // comes early.
  for (let n = 0; p.state.floor === 1 && n < 4; n++) {
    const before = p.seen();
    p.tap(p.hunt.ui.btnSum);
    expect([p.seen(), p.hunt.show.runs]).toEqual([before, true]);
    p.over();
  }
  // Floor 1 reads xxxx even if prizes were left there, as a floor below the current one counts as
  // won.
  expect([p.seen().slice(3), p.OpenLay.mock.calls.length]).toEqual([['....', 'xxxx'], p.state.draws]);
});

test('who has won the last grand prize sees it taken, and has no more to draw', () => {
  // Only place 0 is left, so the draw is bound to win the grand prize, whatever the luck.
  const p = tower(40, { round: 3, floor: 5, won: [1, 2, 3] });
  p.tap(p.hunt.ui.btnSum);
  p.over();
  // The server is in round 4 by now, but the board stays with the last round that has floors.
  expect([p.seen()[0], p.hunt.ui.btnSum.disabled, p.hunt.ui.labRound.text]).toEqual(['xxxx', true, '第三轮']);
  expect(p.OpenLay.mock.lastCall?.[1].again).toBeUndefined();
});

test.each([false, true])('a new round is told of after the prize that has ended the one before; digging on: %s', (on) => {
  const p = tower(40, { round: 1, floor: 5, won: [1, 2, 3] });
  // Cleared because the spy may still hold the calls of the run before.
  const told = vi
    .spyOn(TipBox, 'STip')
    .mockClear()
    .mockReturnValue(undefined as never);
  const setCloseFunc = vi.fn();
  fake('LayGotEasy', { OpenLay: p.OpenLay, isOpen: true, setCloseFunc });
  p.tap(p.hunt.ui.btnSum);
  p.over();
  expect([p.hunt.ui.labRound.text, p.OpenLay.mock.calls.length, told.mock.calls.length]).toEqual(['第二轮', 1, 0]);
  // Closes the prize window by hand; until then the news of the round has to wait.
  setCloseFunc.mock.lastCall?.[0]();
  expect(p.OpenLay.mock.lastCall?.[1].again.cost).toEqual({ itemID: SPADE, cost: 1 }); // of the first floor again
  // Has to come before the step: the news goes out a moment after closing, and is a passing line
  // instead of a box if a draw is out by then.
  if (on) p.OpenLay.mock.lastCall?.[1].again.run();
  p.step(30);
  expect([told.mock.calls.length, p.lines]).toEqual(on ? [0, ['恭喜完成本轮探宝，新的一轮已经开启！']] : [1, []]);
});

test('a floor is sold whole until a draw is on its way there, so that nobody pays for what is opened', () => {
  // Floor 5 is the only one with a bale.
  const p = tower(40, { floor: 5 });
  const { btnSum, btnbale } = p.hunt.ui;
  const paid = vi.spyOn(EconomySrv, 'gotoPrepay').mockReturnValue(true);
  p.tap(btnbale);
  expect(paid).toHaveBeenCalledOnce();
  // Holds for one tap only, so the second tap below draws.
  vi.spyOn(PlatformInterface.getMe(), 'isOrdering').mockReturnValueOnce(true);
  p.tap(btnSum);
  expect(p.hunt.show.runs).toBe(false); // he is paying for it
  p.step(500);
  p.tap(btnSum);
  expect([p.hunt.show.runs, btnbale.visible, btnbale.disabled]).toEqual([true, true, true]);
  p.over();
  // Gone whichever prize came: a common one marks the floor as begun, the grand one leads to floor
  // 1, which has no bale.
  expect(btnbale.visible).toBe(false);
});

test('who has nothing to dig with is led to where he gets it, and goes on as soon as he has', () => {
  const p = tower(0);
  const dig = () => {
    p.tap(p.hunt.ui.btnSum);
    p.step(500);
    return p.sent().filter(([cmd]) => cmd === '28.49').length;
  };
  expect([dig(), p.lines.at(-1)]).toEqual([0, expect.stringContaining('不足')]);
  // The first tap on the dig button has opened the shop tab. Its first line is free and gives 1
  // spade, just what floor 1 costs.
  p.tap(CBGShopAct.getMe().ui.listTBYL.cell(0)?.ui.buy);
  p.step(500);
  p.open(() => p.mgr.OpenType(49, 121));
  p.step(500);
  expect(dig()).toBe(1);
});

test('draws reach goals, on a tab whose dot is there at once and goes out when they are claimed', () => {
  // One draw short of the first goal, which asks for 5 and gives 1 spade.
  const p = tower(60, { draws: 4 });
  const dot = () => p.mgr.ui.listTab.array[1]?.dot;
  expect(dot()).toBe(false);
  p.tap(p.hunt.ui.btnSum);
  p.over();
  expect(dot()).toBe(true);
  p.open(() => p.mgr.OpenType(49, 122));
  p.step(500);
  const goals = CBGGoalAct.getMe().ui.listDBJL;
  expect(goals.cell(0)?.ui.labCount.text).toBe('进度：5/5');
  const before = p.player.count(SPADE);
  p.tap(goals.cell(0)?.ui.btnGet);
  expect([p.player.count(SPADE) - before, dot()]).toEqual([1, false]);
  p.open(() => p.mgr.OpenType(49, 124));
  p.step(500);
  const shop = CBGShopAct.getMe().ui.listTBYL;
  // The second label is empty because that line costs YB and not money.
  expect(shop.cells.map(({ ui }) => ui.buy.label)).toEqual(['免费', '', '￥30', '￥98']);
  p.player.give({ res: 2, cnt: 80 });
  p.settle();
  p.tap(shop.cell(1)?.ui.buy);
  // Searched for anywhere in the list, as soldLast may move lines.
  expect(shop.array.map(({ limit, bought }) => [limit, bought])).toContainEqual([10, 1]);
});

test('each pack of the selection is for sale once, and all together while none was bought', () => {
  const jxInfo: Record<number, { count: number }> = {};
  fake('s_DayJingXuan', { jxInfo });
  const p = tower(0);
  p.open(() => p.mgr.OpenType(49, 123));
  p.step(500);
  const { listSale, btnGetAll } = CBGSaleAct.getMe().ui;
  const offered = () => [...listSale.array.map(({ left }) => left), btnGetAll.disabled];
  expect(offered()).toEqual([1, 1, 1, false]);
  // The faked record is changed in place, and the tab learns of it only through the event raised
  // next. One pack sold must also disable the bundle.
  jxInfo[listSale.array[1]?.tpl.index ?? 0] = { count: 1 };
  raise('mrjxchange');
  expect(offered()).toEqual([1, 0, 1, true]);
});
