import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import { TipBox, WealthDefine } from '#kit';
import { play } from '#test/play';
import { MgrFuLuXianDai } from './MgrFuLuXianDai.ts';
import { purchases } from './purchase.stand.ts';

test('goods are dealt, and each is bought once', () => {
  const p = play(MgrFuLuXianDai.getMe, purchases);
  p.player.set(WealthDefine.WT_YB, 250);
  p.open();
  p.sent();
  const seen = [1, 2].map(() => {
    p.tap(p.ui.btnRefresh); // the second tap is too soon: nobody has read the board
    p.step(300);
    return p.ui.listGoods.cells.filter(({ ui }) => ui.btnBuy.visible).length;
  });
  expect([p.sent().length, seen]).toEqual([1, [2, 6]]); // the cards turn over one after the other
  p.step(700);
  const card = (n: number) => p.ui.listGoods.cell(n)?.ui;
  expect([p.ui.listGoods.array.length, card(0)?.btnBuy.label]).toEqual([6, '250元宝']);
  p.step(3_600_000);
  expect(p.ui.labChanceT.text).toBe('02小时59分');
  p.tap(card(0)?.btnBuy);
  expect([card(0)?.btnBuy.disabled, p.player.amount(WealthDefine.WT_YB), p.player.count(400101)]).toEqual([true, 0, 20]);
  p.tap(card(1)?.btnBuy);
  expect([card(1)?.btnBuy.disabled, p.player.count(207012)]).toEqual([false, 0]);
  p.buy(476); // a late payment: the board holds others by now
  expect(p.player.count(400103)).toBe(10);
  const ask = vi.spyOn(TipBox, 'STip');
  for (const _ of [1, 2]) {
    p.step(1000);
    p.tap(p.ui.btnRefresh);
  }
  expect([p.state.dealt, ask.mock.calls.length]).toEqual([2, 1]); // the second board has something rare
});
