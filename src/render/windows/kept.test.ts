/*
 * Plays dialogs through: each is opened, one control is tapped, news arrives, and the confirming
 * button must still hand over what was set.
 */
import { expect, test, vi } from 'vitest';
import { askCost } from '#kit';
import { player } from '#stand/player';
import { item, Shop, Use } from '#test/dialogs';
import { play } from '#test/play';
import { LayTipCost } from '../dialogs/LayTipCost.ts';

const [BACK, NEW_DAY] = ['2.47', '28.29'] as const;

test('what the player has set in a dialog stays set when he is back from a lost link, and at midnight', () => {
  const p = play(Use.getMe, player);
  const done = vi.fn();
  const [use, shop, price] = [p.mgr, Shop.getMe(), LayTipCost.getMe()];
  const count = () => use.open({ title: '', caption: '', ok: '', item, max: 9, done });
  // The rows are built before any dialog opens, so controls are given as functions and looked up
  // at the moment of the tap.
  for (const [news, ask, sets, yes] of [
    [BACK, count, () => use.ui.btnLeast, () => use.ui.btnDone],
    [NEW_DAY, count, () => use.ui.btnLeast, () => use.ui.btnDone],
    [BACK, () => shop.open({ item, price: { cost: 0 }, max: 5, start: 5, buy: done }), () => shop.ui.btnReduce, () => shop.ui.btnBuy],
    [BACK, () => askCost({ desc: '', tipDesc: '跳过' }, done), () => price.ui.checkTips, () => price.ui.btnConfirm],
  ] as const) {
    ask();
    p.step(400);
    p.tap(sets());
    p.push(news);
    p.settle();
    p.tap(yes());
  }
  // The shop starts at 5 and is reduced once: a redraw that forgot this would give 5, not 4.
  expect(done.mock.calls.flat()).toEqual([1, 1, 4, true]);
});
