/*
 * Opens one shop dialog twice with different offers and checks that the second shows nothing left
 * over from the first, and that each purchase passes on its own count.
 */
import { expect, test, vi } from 'vitest';
import { TblItem } from '#gen/tables';
import { CommonColor } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { Shop } from '#test/dialogs';
import { play } from '#test/play';

const [GOODS, TOKEN] = [5001, 5002];
sample(TblItem, { id: GOODS }, { id: TOKEN });

test('each offer shows its own limit, discount and total, and nothing of the one before', () => {
  const p = play(Shop.getMe, player);
  const buy = vi.fn();
  p.player.give({ id: TOKEN, cnt: 50 });
  p.settle();
  // With 50 tokens at 20 each, one costs 20 and can be paid; a start of 3 makes 60, which is
  // short, and hides limit and discount.
  for (const [offer, shown] of [
    [{ max: 3, limit: 6, discount: 8 }, ['限购6个', '8折', '20', false]],
    [{ max: 3, start: 3 }, [false, false, '60', true]],
  ] as const) {
    p.mgr.open({ item: { id: GOODS, cnt: 1 }, price: { itemID: TOKEN, cost: 20 }, buy, ...offer });
    p.step(400);
    const { labLimit, imgCount, labTotal, btnBuy } = p.ui;
    const short = labTotal.color === CommonColor.CC_CNum4_NOK;
    expect([...[labLimit, imgCount].map((label) => label.visible && label.text), labTotal.text, short]).toEqual(shown);
    p.tap(btnBuy);
  }
  expect(buy.mock.calls).toEqual([[1], [3]]);
});
