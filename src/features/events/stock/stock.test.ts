/*
 * Buys the first pack and opens a chest of the shared stock, then checks that news of other buyers
 * makes the page ask again.
 */
import { expect, test } from 'vitest';
import '#stand/rows/index';
import { events } from '#stand/events';
import { play } from '#test/play';
import { AllSvrStock } from './AllSvrStock.ts';
import { MgrAllSvrLimitBuy } from './MgrAllSvrLimitBuy.ts';
import './index.ts';
import './stock.stand.ts';

test('a pack is bought once, the chests of all players are open to everybody', () => {
  const p = play(MgrAllSvrLimitBuy.getMe, events);
  const panel = AllSvrStock.getMe();
  const first = () => panel.ui.listRwd.cell(0)!.ui;
  p.open();
  const chests = () => first().gift.cells.map(({ ui: k }) => k.imgTipRwd.visible);
  // Others have bought 300 - 120 = 180, so the first two chests wait before the player buys
  // anything.
  expect([first().count.text, first().buy.label, chests()]).toEqual(['全服已购180/300', '￥6', [true, true, false, false]]);
  p.tap(first().gift.cell(0)?.ui.btnRwd);
  p.buy(9970);
  p.settle();
  // The second chest is still unclaimed, which keeps the tab's dot lit though the pack is bought.
  expect([first().buy.label, chests(), p.ui.listTab.array[0]?.dot]).toEqual(['已购买', [false, true, false, false], true]);
  p.sent();
  p.push('28.20', { mainid: 7, infos: [{ subid: 700, isopen: true, hasdot: true }] }); // others have bought some
  expect(p.sent()).toContainEqual(['28.21', { mainid: 7, subid: 700 }]);
});
