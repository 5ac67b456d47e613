// What all shops have in common: the goods, what the player has to pay with, and the button that lifts the limits.
import { TblShop } from '#gen/tables';
import type { shop4UI } from '#gen/ui';
import { askCost, type Cost, GlobalData, html, LT, lacks, owned, rows, ShowCoinStr, send } from '#kit';

export const priceOf = ({ itemCost: [item], moneyType, price }: TblShop): Cost =>
  item ? { itemID: item.id, cost: item.cnt } : { coinType: moneyType, cost: price };
/** What a shop sells to this player; without a department, all of it. */
export const goodsOf = (type: number, sub = -1) =>
  rows(TblShop, { type, ...(sub >= 0 && { ptTab: sub }) }).filter(
    ({ openLev, openDay: [from = 0] }) => GlobalData.MyLev() >= openLev && GlobalData.SvrOpenDay > from,
  );

type Counter = Pick<shop4UI, 'boxCoin' | 'imgCoin' | 'labNum' | 'listItem' | 'btnReset'>;
export function drawCounter(ui: Counter, type: number, sub = -1) {
  const goods = goodsOf(type, sub),
    [first] = goods;
  ui.listItem.array = goods;
  ui.boxCoin.visible = first !== undefined;
  if (!first) return;
  const price = priceOf(first),
    [coin = 0, cost = 0] = first.resetCost.map(Number);
  Object.assign(ui.imgCoin, { itemID: price.itemID ?? 0, coinType: price.coinType ?? 0 });
  ui.labNum.text = ShowCoinStr(owned(price));
  ui.btnReset.visible = first.canReset > 0 && coin > 0;
  ui.btnReset.tap = () => {
    if (lacks({ coinType: coin, cost })) return;
    const desc = html`${LT(100525)}${first.ptTabName === '0' ? first.shopName : first.ptTabName}${LT(100836)}`;
    askCost({ desc, desc1: LT(101669), cost: { coinType: coin, cost } }, () => send('4.17', { shoptype: type, subtype: sub }));
  };
}
