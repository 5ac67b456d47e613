/*
 * Drives the price box inside a started game: it opens with a price, is ticked and confirmed, and
 * must then be closed with its callback run once.
 */
import { expect, test, vi } from 'vitest';
import { player } from '#stand/player';
import '#stand/rows/index';
import { start } from '#test/play';
import { ResTypeEm } from '../../utils/ResTypeEm.ts';
import { askCost } from './CostTip.ts';

test('a price is told with what the player has of it, and paid once', () => {
  const { enter, tap, step, player: me } = start((who) => ({ state: who.of(player) })),
    pay = vi.fn();
  enter();
  me.give({ id: 1, cnt: 0 });
  // The price is one more than this, so the amounts must show red; confirming still pays, as
  // askCost leaves that check to its caller.
  const have = ResTypeEm.GetOwnResNum(ResTypeEm.RTE_YB),
    box = askCost({ desc: '购买一次挑战？', cost: { coinType: ResTypeEm.RTE_YB, cost: have + 1 }, tick: '不再提示' }, pay),
    { ui } = box;
  step(500);
  expect([String(ui.labItem.html), ui.labItem.source.includes('#b93434'), ui.imgItem.skin !== '']).toEqual([
    `${have}/${have + 1}`,
    true,
    true,
  ]);
  tap(ui.checkTips);
  tap(ui.btnConfirm);
  expect([pay.mock.calls, box.isOpen]).toEqual([[[true]], false]);
});
