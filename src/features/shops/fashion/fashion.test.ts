import { expect, test, vi } from 'vitest';
import { TplCardFeature } from '#gen/tables';
import '#stand/rows/index';
import { EconomySrv, TipBox } from '#kit';
import { sample } from '#stand/pack';
import { fake, play } from '#test/play';
import { FashionPrevPanel } from './FashionPrevPanel.ts';
import { FashionShop } from './FashionShop.ts';
import { fashionShop } from './fashion.stand.ts';
import './index.ts';

test('a skin is seen before, is cheaper for a while, and is bought once', () => {
  sample(TplCardFeature, { id: 2001001, name: '赤兔踏雪', modelUI: '1001', itemID: 400101 });
  const p = play(FashionShop.getMe, fashionShop);
  const offer = () => p.ui.listItem.cell(0)?.ui;
  const button = () => `${offer()?.imgBtn.label}${offer()?.imgBtn.gray ? '!' : ''}`;
  p.open();
  p.step(400);
  p.tap(offer()?.boxModel);
  expect(FashionPrevPanel.getMe().ui.labName.text).toBe('【赤兔踏雪】');
  FashionPrevPanel.getMe().TurnOff();
  p.step(400);
  const first = button();
  // After three days the discount has exactly 0 left, which no longer counts; the further second
  // lets the shop's loop redraw.
  p.step(3 * 86_400_000);
  p.step(1000);
  expect([first, button()]).toEqual(['￥68', '￥128']);
  // These are the full-price goods of the first offer; one purchase reaches its limit of 1.
  p.buy(9700);
  p.settle();
  p.tap(offer()?.imgBtn);
  expect([button(), p.lines.at(-1)]).toEqual(['已购买!', '该时装礼包已购买']);
});

test('whoever has a skin for good is asked before he pays for it again', () => {
  let owned = false;
  fake('s_CardDisTip', { IsActOnce: () => owned, isForGood: () => owned });
  // With payment replaced nothing is really bought, so the offer stays unsold and the second tap
  // can reach the question.
  const pay = vi.spyOn(EconomySrv, 'rechargeGoods').mockReturnValue(true);
  const ask = vi.spyOn(TipBox, 'STip').mockReturnValue(TipBox.prototype);
  const p = play(FashionShop.getMe, fashionShop);
  p.open();
  const buy = () => {
    p.step(400);
    p.tap(p.ui.listItem.cell(0)?.ui.imgBtn);
    return [pay, ask].map(({ mock }) => mock.calls.length);
  };
  expect(buy()).toEqual([1, 0]);
  owned = true;
  // The counts add up over both taps: payment stays at 1 because the replaced question never runs
  // its callback.
  expect(buy()).toEqual([1, 1]);
  for (const spy of [pay, ask]) spy.mockRestore();
});
