import { expect, test } from 'vitest';
import { GlobalRef, WealthDefine } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { TipBuyItm } from './cells.ts';
import { shops } from './shop.stand.ts';
import { ShopWindow, TipShop } from './windows.ts';
import './index.ts';

test('goods are bought up to their limit, which begins anew with the day', () => {
  const p = play(ShopWindow.getMe, shops);
  p.player.set(WealthDefine.WT_YB, 5000);
  p.open();
  const shelf = () => [p.ui.listItem.cells[0]?.ui.limit.text, p.ui.listItem.cells[0]?.ui.soldout.visible, p.ui.labNum.text];
  expect(shelf()).toEqual(['限购 5/5', false, '5000']);
  p.tap(p.ui.listItem.cell(0));
  const { ui } = TipBuyItm.getMe();
  p.step(400);
  p.tap(ui.btnMax);
  p.tap(ui.btnBuy);
  p.step(400);
  expect(shelf()).toEqual(['限购 0/5', true, '1600']);
  p.tap(p.ui.listItem.cell(0));
  expect(p.lines).toEqual(['购买次数已用完']);
  p.nextDay();
  p.settle();
  expect(shelf()).toEqual(['限购 5/5', false, '1600']);
});

test('other features open a department by its number; one that sells nothing stays shut', () => {
  const p = play(TipShop.getMe, shops);
  expect([GlobalRef.s_ShopMgr?.OpenType(1, 5), p.ui.title.text, p.ui.listItem.array.length]).toEqual([true, '组队商店', 2]);
  expect([GlobalRef.s_ShopMgr?.OpenType(9), p.lines]).toEqual([false, ['该商店暂未开放']]);
});
