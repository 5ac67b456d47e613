// Goods on the shelf, and the dialog that asks how many of them the player wants.
import type { TblShop } from '#gen/tables';
import {
  affordable,
  affords,
  BuyTip,
  cell,
  FlowTextUtils,
  GetShopVip,
  GlobalData,
  GlobalRef,
  LT,
  type Offer,
  once,
  ResTypeEm,
  ShowCoinStr,
  showIcon,
} from '#kit';
import { priceOf } from './counter.ts';
import { MgrShop } from './MgrShop.ts';

export class TipBuyItm extends BuyTip<TblShop> {
  static getMe = once(() => new TipBuyItm());
  protected override offer(tpl: TblShop): Offer {
    const price = priceOf(tpl),
      left = MgrShop.getMe().left(tpl);
    // The smallest bound wins: with 5 left, money for 12 and a single maximum of 3, the dialog
    // allows 3. A single maximum of 0 counts as 1, and the limit is only passed on for goods that
    // have one.
    return {
      item: { id: tpl.dwBaseId, cnt: tpl.dwCount },
      price,
      max: Math.min(left, affordable(price), tpl.singleBuyMax || 1),
      ...(tpl.limit > 0 && { limit: left }),
      buy: (count) => MgrShop.getMe().QueryBuy(tpl, count),
    };
  }
}
/**
 * The order decides which reason the player reads: VIP level first, then the used-up limit, then
 * money. When he cannot pay, the details of the missing currency open instead of the dialog.
 */
function choose(tpl: TblShop) {
  const price = priceOf(tpl);
  if (tpl.superItem > GlobalData.VipLev) return FlowTextUtils.message(LT(101667) + GetShopVip(tpl.superItem) + LT(100835));
  if (MgrShop.getMe().left(tpl) <= 0) return FlowTextUtils.messageLocal(101663);
  if (affords(price)) return TipBuyItm.getMe().open(tpl);
  GlobalRef.TipItm?.openId(price.itemID ?? ResTypeEm.GetResItemID(price.coinType ?? 0));
}
declare module '#gen/ui' {
  interface CellRecords {
    ShopCell: TblShop;
  }
}
export const ShopCell = cell('ShopCell', (k, tpl, self) => {
  const price = priceOf(tpl),
    left = MgrShop.getMe().left(tpl),
    icon = showIcon(k.ctn, { id: tpl.dwBaseId, cnt: tpl.dwCount });
  // The icon gives up its own clicks, so that a tap on it counts for the whole cell.
  if (icon) icon.clickEnable = false;
  k.name.text = icon?.info?.baseInfo?.name ?? '';
  // A missing VIP level hides the count; otherwise goods with a limit show what is left of it,
  // such as 3/5.
  k.limit.text = tpl.superItem > GlobalData.VipLev ? GetShopVip(tpl.superItem) : tpl.limit > 0 ? `${LT(100245)} ${left}/${tpl.limit}` : '';
  k.soldout.visible = left <= 0;
  Object.assign(k.wealthType, { itemID: price.itemID ?? 0, coinType: price.coinType ?? 0, _tip: false });
  k.money.text = ShowCoinStr(price.cost);
  self.tap = () => choose(tpl);
});
