// The ways into all shops for others.
import { TblShop } from '#gen/tables';
import { FlowTextUtils, isUnlocked, lacks, MgrCmn, once, row, rows } from '#kit';
import { CampShop } from './CampShop.ts';
import { earnedShop, fixedShop, goodsOf, priceOf, waiting, wareOf } from './fixed.ts';
import { Purchases } from './Purchases.ts';
import { RandomShops } from './random.ts';
import { TipShop } from './TipShop.ts';
import { leftOf, WareTip } from './WareTip.ts';

export class MgrShop extends MgrCmn {
  static getMe = once(() => new MgrShop());
  override MgrInit() {
    Purchases.getMe();
    RandomShops.getMe();
  }
  /** Opens a shop, or one department of it. */
  OpenType(type: number, sub = -1): boolean {
    const func = row(TblShop, { type, ...(sub >= 0 && { ptTab: sub }) })?.func ?? 0;
    const open = () => RandomShops.getMe().shop(type, sub) ?? fixedShop(type, sub);
    const sells = RandomShops.getMe().shop(type, sub) !== undefined || goodsOf(type, sub).length > 0;
    if (sells && isUnlocked(func)) return TipShop.getMe().openShop(open);
    FlowTextUtils.messageLocal('该商店暂未开放');
    return false;
  }
  /** Heroes by their camps. */
  OpenLay() {
    return CampShop.getMe().TurnOn();
  }
}

/** Goods that have to be won in other modes first. */
export const earnedGoods = {
  /** The modes tell their progress in their own words. */
  openType: (type: number, sub = -1, progress: { topfloor?: number; finishedroundindex?: number } = {}) =>
    TipShop.getMe().openShop(() => earnedShop(type, sub, (type === 7 ? progress.finishedroundindex : progress.topfloor) ?? 0)),
  getCnt: (type: number, reached: number) => waiting(type, reached),
  chkGoods: (type: number, reached: number) => waiting(type, reached) > 0,
};

/** Sells what a player lacks elsewhere; `then` runs when he has bought it. */
export const quickBuy = {
  /** Whether the player may buy more of it. */
  sells: (tpl: TblShop | undefined) => tpl !== undefined && leftOf(wareOf(tpl)) > 0,
  open(tpl: TblShop | undefined, then?: () => void) {
    if (!tpl) FlowTextUtils.messageLocal('商店中暂无该物品出售');
    else if (!quickBuy.sells(tpl)) FlowTextUtils.messageLocal('购买次数已达上限');
    else if (!lacks(priceOf(tpl))) WareTip.getMe().open(wareOf(tpl, undefined, then));
  },
  /** Whichever goods bring an item. */
  openByID(item: number, then?: () => void, unlimited = false) {
    quickBuy.open(
      rows(TblShop, { dwBaseId: item }).find(({ limit }) => !unlimited || limit <= 0),
      then,
    );
  },
};
