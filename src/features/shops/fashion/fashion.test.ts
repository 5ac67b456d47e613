import { expect, test } from 'vitest';
import { TplCardFeature } from '#gen/tables';
import '#stand/rows/index';
import { sample } from '#stand/pack';
import { play } from '#test/play';
import { fashionShop } from './fashion.stand.ts';
import { FashionPrevPanel, FashionShop } from './index.ts';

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
