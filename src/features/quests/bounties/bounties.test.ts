import { expect, test, vi } from 'vitest';
import { TplOrder } from '#gen/tables';
import { type Button, CRedDot, row, TipBox, WealthDefine } from '#kit';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import '../../system/role/index.ts';
import { bounties } from './bounties.stand.ts';
import { LayXSSendOut } from './LayXSSendOut.ts';
import { MgrBounty } from './MgrBounty.ts';
import { choose, lacking } from './team.ts';

/**
 * Only what the choice looks at: id, camp and stars.
 */
const who = (OnlyID: number, Camp: number, Star: number) => ({ OnlyID, Camp, Star });
const [A, B, C, D, E] = [who(1, 0, 3), who(2, 0, 6), who(3, 2, 2), who(4, 1, 5), who(5, 2, 4)] as const;
// Camps 0 and 2 and one hero of five stars are wanted. B is of camp 0 with six stars and meets two
// needs at once, so C is enough beside him. Without B, A and C cover the camps and D joins for his
// stars.
test.each([
  ['the weakest who meet each need', [], [A, B, C, D, E], [B, C]],
  ['somebody of another camp for the stars', [], [A, C, D], [A, C, D]],
  ['only what is still open', [B], [A, C, D], [C]],
  ['nobody for what cannot be met', [], [D], [D]],
])('%s', (_, team, free, picks) => {
  expect(choose({ reqType: [0, 2], reqQua: 5, maxNum: 3 }, team, free)).toEqual(picks);
});

test('an order that wants somebody of the first camp alone says so', () => {
  start(9);
  // The first camp has the number 0, so a test for truthiness would lose it.
  expect(lacking(row(TplOrder, { id: 9 })!, [])).toEqual({ camps: [0], star: 4 });
});

const SIMPLE = 1;
const TEAM = 4;
/**
 * The position of an argument becomes the order's place on the board, while the list shows them
 * sorted by state, quality and id. The heroes are three with five stars and two with three.
 */
function start(...orders: number[]) {
  const p = play(MgrBounty.getMe, bounties);
  p.state.orders = orders.map((nID, nIndex) => ({ nID, nIndex, nSec: 0, nState: 0, cardOnlyId: [] }));
  p.player.set(WealthDefine.WT_OJINGLI, 500);
  for (const [sign, star] of [
    [1003, 5],
    [2001, 5],
    [3001, 5],
    [1008, 3],
    [2009, 3],
  ] as const)
    p.player.recruit(heroId(sign, star));
  p.sync();
  p.open();
  return p;
}
test('an order runs while the player is away, and pays when its time is over', () => {
  const p = start(SIMPLE);
  const row = () => p.ui.listOrder.cell(0)?.ui;
  p.tap(row()?.btnGet);
  // The order costs 60 of the 500 energy and takes 600 seconds, one of which has passed by now.
  expect([row()?.labTime.text, p.ui.labEnergy.text.split('/')[0], CRedDot.tipType('RedEm_Dingdan2')]).toEqual(['00:09:59', '440', false]);
  p.mgr.TurnOff();
  // One second more than the order takes, with the window closed: the dot has to come by itself.
  p.step(601_000);
  expect(CRedDot.tipType('RedEm_Dingdan2')).toBe(true);
  p.open();
  const gold = p.player.amount(WealthDefine.WT_JINBI);
  p.tap(p.ui.btnGetAll);
  expect([p.player.amount(WealthDefine.WT_JINBI) - gold, CRedDot.tipType('RedEm_Dingdan2')]).toEqual([5000, false]);
});

test('who lacks energy is led to where it comes from', () => {
  const p = start(SIMPLE, TEAM);
  const openID = vi.fn();
  fake('GetWayTip', { openID });
  fake('s_LimitLoop_Yuanzheng', { GetExCnt: () => 80 }); // so much less is taken, in percent
  p.player.set(WealthDefine.WT_OJINGLI, 0);
  p.settle();
  p.tap(p.ui.listOrder.cell(1)?.ui.btnGet);
  // The better order stands first, so cell 1 is the simple one: 20 percent of 60 is 12.
  expect([p.lines, openID.mock.calls, p.ui.listOrder.cell(1)?.ui.labCost.text]).toEqual([['精力不足'], [[701_018]], '12']);
});

test('heroes go out on one order at a time', () => {
  // The same order twice, so that only the place tells them apart.
  const p = start(TEAM, TEAM);
  const team = LayXSSendOut.getMe();
  const send = () => {
    p.tap(team.ui.btnSend);
    p.step(1000);
  };
  const out = () => p.state.orders.map(({ cardOnlyId }) => cardOnlyId.length);
  p.tap(p.ui.listOrder.cell(0)?.ui.btnGet);
  send();
  // An empty team is refused by the server, and the window stays open for another try.
  expect([p.lines.at(-1), out(), team.isOpen]).toEqual(['派遣条件未满足', [0, 0], true]);
  p.tap(team.ui.btnSendAuto);
  const chosen = () => team.ui.listTeam.array.flatMap((hero) => hero ?? []).length;
  // Changes the board without touching an order, so the choice must outlast the message.
  p.state.freeused++;
  p.sync(); // the board is told anew, for another reason
  p.settle();
  p.cut(() => {}); // all heroes are told anew
  p.settle();
  expect([team.isOpen, chosen(), team.ui.listPals.array.filter((one) => one.chosen).length]).toEqual([true, 2, 2]);
  p.tap(team.ui.listTeam.cell(0)?.ui.icon); // he changes his mind
  // The first hero went out through the team's row, the second goes through the list of all
  // heroes.
  p.tap(team.ui.listPals.cells.find(({ dataSource: one }) => one?.chosen)?.ui.icon);
  expect(chosen()).toBe(0);
  p.tap(team.ui.btnSendAuto);
  send();
  expect([out(), team.isOpen]).toEqual([[2, 0], false]);
  // Open orders sort before running ones, so cell 0 is now the second order.
  p.tap(p.ui.listOrder.cell(0)?.ui.btnGet);
  p.step(500);
  p.tap(team.ui.listPals.cell(team.ui.listPals.array.findIndex(({ away }) => away)));
  expect(p.lines.at(-1)).toBe('该英雄正在执行订单');
});

test('the quick mode sends out what can be paid for, each order once', () => {
  const p = start(TEAM, 5, 5, SIMPLE);
  const ask = vi.spyOn(TipBox, 'STip');
  p.tap(p.ui.checkQuick);
  // Answers yes by calling the callback, and then closes the box by hand.
  ask.mock.lastCall?.[1]?.();
  ask.mock.results[0]?.value.TurnOff();
  p.player.set(WealthDefine.WT_OJINGLI, 200);
  for (let n = 0; n < 8; n++) p.step(600);
  // One order at 160 goes out and leaves 40, too little for its twin; the other two are below the
  // quality that the quick mode takes. Eight rounds of waiting add nothing.
  expect(p.sent().filter(([cmd]) => cmd === '9.16')).toHaveLength(1);
  p.tap(p.ui.btnRefresh);
  // A good order is still open and energy is low, so the refresh asks first, and the server has
  // not counted one yet.
  expect([p.state.freeused, ask.mock.calls.length]).toEqual([0, 2]);
});
test('the quick mode sends out all good orders, however late they come, and however soon the next are asked for', () => {
  const p = start(5, 9, SIMPLE);
  vi.spyOn(TipBox, 'STip').mockImplementationOnce((_, yes) => yes?.() as never);
  // Copied before anything is sent, because the server changes its orders in place.
  const fresh = p.state.orders.map((order) => ({ ...order }));
  const done = () => p.sent().flatMap(([cmd]) => (cmd === '9.15' || cmd === '9.16' ? cmd : []));
  vi.spyOn(p.state, 'fill').mockImplementation(() => void (p.state.orders = fresh));
  // Still above 2000 after both good orders are paid, so the refresh puts no question.
  p.player.set(WealthDefine.WT_OJINGLI, 2800);
  p.settle();
  p.tap(p.ui.checkQuick);
  p.slowly(() => {
    p.tap(p.ui.btnRefresh);
    p.step(700);
  });
  // The good orders leave before the request that would replace them, though the quick mode's half
  // second was not over.
  expect(done()).toEqual(['9.16', '9.16', '9.15']);
  p.step(200);
  p.push('8.2'); // the server is done
  p.step(600);
  // The new board offers the same places as open again, and both good orders go out once more.
  expect(done()).toEqual(['9.16', '9.16']);
});
test('the quick mode sends nobody out twice, and spends no more than there is, while the answer is late', () => {
  const p = start(5, 5, 9);
  vi.spyOn(TipBox, 'STip').mockImplementationOnce((_, yes) => yes?.() as never);
  // Enough for one order at 160; the 40 that remain pay for neither of the others.
  p.player.set(WealthDefine.WT_OJINGLI, 200);
  p.settle();
  p.slowly(() => {
    p.tap(p.ui.checkQuick);
    for (const _ of [1, 2]) {
      p.step(600);
      // Each redraw arms the quick mode again while the board still shows the sent order as open.
      p.mgr.Redraw(); // for any other reason
    }
  });
  p.step(1000);
  // One order is out, and no line on screen means that the server had nothing to refuse.
  expect([p.state.orders.filter(({ nState }) => nState).length, p.lines]).toEqual([1, []]);
});
test('whoever has asked for new orders as his link broke learns that they are there', () => {
  const p = start(SIMPLE);
  // The link breaks around the tap; the refresh must still count exactly once.
  p.cut(() => p.tap(p.ui.btnRefresh));
  p.step(2000);
  expect([p.state.freeused, p.lines.at(-1)]).toEqual([1, '断线前的操作已经完成']);
});
test('who cannot pay for new orders is told so, and nothing is asked of the server; a token pays for them, too', () => {
  const p = start(TEAM, 5, 5, SIMPLE);
  // More than the three free ones, so the refresh has to be paid for.
  p.state.freeused = 9;
  p.player.set(WealthDefine.WT_YB, 5);
  p.sync();
  p.settle();
  const asked = vi.spyOn(TipBox, 'STip');
  const refresh = (button: Button) => {
    p.sent();
    p.tap(button);
    p.step(500);
    // The question comes up since the quick mode is off and good orders are open.
    p.tap(asked.mock.results.at(-1)?.value.ui.btnConfirm); // good orders go, too
    p.step(500);
    return p.sent().filter(([cmd]) => cmd === '9.15');
  };
  // Five is less than the price of 20, so the window stops the request itself.
  expect([refresh(p.ui.btnRefreshYB), p.lines.at(-1)]).toEqual([[], '元宝不足']);
  p.player.give({ id: 400126, cnt: 1 });
  p.settle();
  expect([refresh(p.ui.btnRefreshItem), p.player.count(400126)]).toEqual([[['9.15', { rType: 2 }]], 0]);
});
test('an order that is paid for is done at once, at the price that its button tells', () => {
  const p = start(SIMPLE);
  const row = () => p.ui.listOrder.cell(0)?.ui;
  p.player.set(WealthDefine.WT_YB, 1000);
  p.tap(row()?.btnGet);
  // Reads the number at the start of the label, to compare it with what is really taken.
  const price = Number.parseInt(row()?.btnOnWay.label ?? '', 10);
  vi.spyOn(TipBox, 'STip').mockImplementationOnce((_, yes) => yes?.() as never);
  p.tap(row()?.btnOnWay);
  expect([price > 0, p.player.amount(WealthDefine.WT_YB), row()?.btnFinish.visible]).toEqual([true, 1000 - price, true]);
});
test('on a slow link new orders are paid for once, though the board comes first that a finished order has changed', () => {
  const p = start(SIMPLE);
  p.state.freeused = 9;
  p.player.set(WealthDefine.WT_YB, 500);
  p.tap(p.ui.listOrder.cell(0)?.ui.btnGet);
  p.step(601_000);
  p.sent();
  // A board without free refreshes, so the button for currency stays on show when it arrives.
  const board = { infos: p.state.orders, free: 0, refreshyb: 20 };
  p.slowly(() => {
    p.tap(p.ui.listOrder.cell(0)?.ui.btnFinish);
    p.tap(p.ui.btnRefreshYB);
    // Comes ahead of the answer to the refresh and must not make the button usable again.
    p.push('9.14', board);
    p.step(700);
    // A second press at the same spot, which has to send nothing more.
    p.finger.down(...p.ui.btnRefreshYB.toStage(20, 20));
    p.finger.up();
  });
  expect(p.sent().filter(([cmd]) => cmd === '9.15')).toHaveLength(1);
});
