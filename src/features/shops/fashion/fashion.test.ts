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
  p.step(3 * 86_400_000);
  p.step(1000);
  expect([first, button()]).toEqual(['￥68', '￥128']);
  p.buy(9700);
  p.settle();
  p.tap(offer()?.imgBtn);
  expect([button(), p.lines.at(-1)]).toEqual(['已购买!', '该时装礼包已购买']);
});

test('whoever has a skin for good is asked before he pays for it again', () => {
  sample(TplCardFeature, { id: 2003001, sign: 2003, featureSign: 1, name: '银枪白龙', modelUI: '1001', itemID: 400101 });
  sample(TplCardFeature, {
    id: 2003002,
    sign: 2003,
    featureSign: 1,
    time: 604_800,
    name: '银枪白龙·七日',
    modelUI: '1001',
    itemID: 400102,
  });
  const owned: number[] = [2003002];
  fake('s_CardDisTip', { IsActOnce: (id) => owned.includes(id) });
  const pay = vi.spyOn(EconomySrv, 'rechargeGoods').mockReturnValue(true);
  const ask = vi.spyOn(TipBox, 'STip').mockReturnValue(TipBox.prototype);
  const p = play(FashionShop.getMe, fashionShop);
  p.open();
  const buy = (skin: number) => {
    p.step(400);
    const n = p.ui.listItem.array.findIndex(({ tpl }) => tpl.fashionID === skin);
    p.ui.listItem.scrollTo(n);
    p.tap(p.ui.listItem.cell(n)?.ui.imgBtn);
    return [pay, ask].map(({ mock }) => mock.calls.length);
  };
  expect([buy(2003001), buy(2003002)]).toEqual([
    [1, 0],
    [2, 0],
  ]); // seven more days are worth their price
  owned.push(2003001);
  expect([buy(2003001), buy(2003002)]).toEqual([
    [2, 1],
    [2, 2],
  ]);
  for (const spy of [pay, ask]) spy.mockRestore();
});
