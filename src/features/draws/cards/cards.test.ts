/*
 * These tests drive the card manager through a simulated player and server state, with time moved
 * on by hand. Before each test the player gets two of the item that turning costs, the state is
 * synced and the window opened. Where a test is not about choosing the grand prize, it writes the
 * prize into the state and syncs again, which leads straight to the shuffled cards. Math.random is
 * then pinned so that the outcome of a turn is known.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { PanelRMBGift, set, TipBox } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { cards } from './cards.stand.ts';
import { MgrFanPaiAct } from './MgrFanPaiAct.ts';
import { PanelOptionFanPai } from './PanelOptionFanPai.ts';

/**
 * With both of these spent, a tap on a card turns nothing and the player is told 翻牌令不足.
 */
const MAGIC = 430_121;
/**
 * One spy serves all tests, so it has to be cleared before each of them, or the call counts would
 * add up.
 */
const OpenLay = vi.fn();
let p: ReturnType<typeof play<MgrFanPaiAct, ReturnType<typeof cards>['state']>>;
beforeEach(() => {
  OpenLay.mockClear();
  p = play(MgrFanPaiAct.getMe, cards);
  fake('LayGotEasy', { OpenLay });
  p.player.give({ id: MAGIC, cnt: 2 });
  p.sync();
  p.open();
});
const hidden = () => p.ui.listCards.array.filter((card) => card.hidden).length;
/**
 * Thirty steps of 100 make 3000 in all, in small slices so that chained animations and timers get
 * their turn one after another.
 */
const wait = () => {
  for (let n = 0; n < 30; n++) p.step(100);
};

test('the grand prize is chosen, the cards are shuffled and turned one by one, until it is found', () => {
  expect([hidden(), p.ui.labLoop.text]).toEqual([0, '第一轮']);
  p.tap(p.ui.boxBigPrize);
  wait();
  const panel = PanelOptionFanPai.getMe();
  p.tap(panel.ui.btnSure);
  expect(p.lines).toEqual(['请先选择大奖']);
  // Confirming without a choice gave just the message above; this picks the second item of the
  // first list, which the state later shows as 400108, twice.
  p.tap(panel.ui.lisgRwd.cell(0)?.ui.listItem.cell(1));
  p.tap(panel.ui.btnSure);
  expect(p.mgr.show.runs).toBe(true);
  wait();
  expect([hidden(), p.state.grand]).toMatchObject([35, { id: 400_108, cnt: 2 }]);
});
test('a card that holds the grand prize ends the turn', () => {
  set(p.state, { grand: { id: 207012, cnt: 2 } });
  p.sync();
  // The question is replaced by a spy, so nothing opens. Its calls can be counted, and the
  // callback in its second argument can be run by hand.
  const ask = vi.spyOn(TipBox, 'STip').mockImplementation(() => undefined as never);
  wait();
  // A random value of 0.9 brings an ordinary prize and 0 the grand one. The first flip finds 35
  // hidden cards and takes cell 0; the second finds 34 and takes cell 1, so it does not hit the
  // card that already lies open.
  const flip = (random: number) => {
    vi.spyOn(Math, 'random').mockReturnValue(random);
    p.tap(p.ui.listCards.cell(hidden() === 35 ? 0 : 1));
    wait();
    if (LayTipCost.getMe().isOpen) p.tap(LayTipCost.getMe().ui.btnConfirm);
    wait();
  };
  flip(0.9);
  expect([hidden(), p.ui.btnNext.visible, OpenLay.mock.calls.length]).toEqual([34, false, 1]);
  flip(0);
  expect([hidden(), p.ui.btnNext.visible, ask.mock.calls.length]).toEqual([33, true, 0]);
  OpenLay.mock.lastCall?.[1].closed(); // he has seen what he has won
  expect(ask.mock.calls.length).toBe(1);
  p.tap(p.ui.btnNext);
  // The tap on btnNext made the second call of the question; running its callback stands for
  // agreeing, and starts round 2 with no card hidden.
  ask.mock.calls[1]?.[1]?.();
  wait();
  expect([p.state.round, hidden(), p.ui.labLoop.text]).toEqual([2, 0, '第二轮']);
});
test('without magic no card turns, and the packs that bring some are offered', () => {
  set(p.state, { grand: { id: 207012, cnt: 2 } });
  p.player.spend({ id: MAGIC, cnt: 2 });
  p.sync();
  wait();
  p.sent();
  p.tap(p.ui.listCards.cell(8));
  wait();
  expect([p.lines, hidden(), PanelRMBGift.getMe().isOpen]).toEqual([['翻牌令不足'], 35, true]);
});
test.each([
  ['was turning', 150],
  ['was still to turn', 0],
])('a card that %s as the window closed brings its prize, and lies there afterwards', (_, turns) => {
  set(p.state, { grand: { id: 207012, cnt: 2 } });
  p.sync();
  wait();
  const card = p.ui.listCards.cell(3);
  // The position is noted before the card is touched, to be compared after the window has been
  // closed and opened again.
  const { x } = card ?? {};
  vi.spyOn(Math, 'random').mockReturnValue(0.9);
  p.tap(card);
  wait();
  p.slowly(() => p.tap(LayTipCost.getMe().ui.btnConfirm));
  // Either 150 ms pass in steps of 10 or none at all before the window closes. In both cases the
  // prize must be shown exactly once, and the card must be back at full width in its old place.
  for (let ms = 0; ms < turns; ms += 10) p.step(10);
  p.mgr.TurnOff();
  p.settle();
  expect(OpenLay.mock.calls.length).toBe(1);
  p.open();
  wait();
  expect([card?.scaleX, card?.x]).toEqual([1, x]);
});
