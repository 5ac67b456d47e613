import { expect, test } from 'vitest';
import '#stand/rows/index';
import { play } from '#test/play';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { groupBuy } from './groupbuy.stand.ts';
import { MgrHappyShop } from './MgrHappyShop.ts';

test('a purchase makes the goods cheaper, and the difference comes back; what is used up goes last', () => {
  const p = play(MgrHappyShop.getMe, groupBuy);
  const prices = () => p.ui.listShop.cells.map(({ ui: k }) => `${k.labdazhejia.text} ${k.labxiangou.text}`);
  p.player.pay(1000);
  p.open();
  expect(prices().slice(0, 2)).toEqual(['90元宝 限购0/3', '180元宝 限购0/3']);
  for (const _ of [1, 2, 3]) {
    p.tap(p.ui.listShop.cell(1)?.ui.btnOper);
    p.step(300);
    p.tap(LayTipCost.getMe().ui.btnConfirm);
    p.step(2000);
  }
  expect([prices()[0], prices()[2], p.ui.LabRetNum.text]).toEqual(['90元宝 限购0/3', '160元宝 限购3/3', '已返还差价：40元宝']);
});
