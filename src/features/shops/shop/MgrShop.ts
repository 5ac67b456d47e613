// All shops: what the player bought there, the request to buy more, and the ways in for others.
import { TblShop } from '#gen/tables';
import { FlowTextUtils, GlobalRef, lacks, MgrCmn, once, raise, row, rows, sendOnce } from '#kit';
import { earnedShop, fixedShop, goodsOf, priceOf, waiting, wareOf } from './fixed.ts';
import { RandomShops } from './random.ts';
import { leftOf, WareTip } from './wares.ts';
import { CampShop, TipShop } from './windows.ts';

export class MgrShop extends MgrCmn {
  static getMe = once(() => new MgrShop());
  #bought = new Map<number, number>();
  #then: { id: number; run: (() => void) | undefined } | undefined;
  override on = this.msgs({
    '4.20': ({ info }) => this.#changed(new Map(info.map((r) => [r.nGoodsID, r.nGottedNum]))),
    '2.6:4.18': ({ dwRet, nParam1, nParam2 }) => {
      const then = this.#then;
      this.#then = undefined;
      if (dwRet) return;
      this.#changed(this.#bought.set(nParam1, nParam2));
      if (then?.id === nParam1) then.run?.();
    },
    '2.6:4.17': ({ dwRet, errItems }) => {
      if (dwRet) return;
      for (const id of errItems) this.#bought.delete(Number(id));
      this.#changed(this.#bought);
    },
  });
  override MgrInit() {
    RandomShops.getMe();
  }
  #changed(bought: Map<number, number>) {
    this.#bought = bought;
    raise('shopChanged');
  }
  bought(goods: number) {
    return this.#bought.get(goods) ?? 0;
  }
  /** Opens a shop, or one department of it. */
  OpenType(type: number, sub = -1): boolean {
    const func = row(TblShop, { type, ...(sub >= 0 && { ptTab: sub }) })?.func ?? 0,
      open = () => RandomShops.getMe().shop(type, sub) ?? fixedShop(type, sub),
      sells = RandomShops.getMe().shop(type, sub) !== undefined || goodsOf(type, sub).length > 0;
    if (sells && GlobalRef.s_FOpen?.FunOK(func) !== false) return TipShop.getMe().openShop(open);
    FlowTextUtils.messageLocal(101668);
    return false;
  }
  /** Heroes by their camps. */
  OpenLay() {
    return CampShop.getMe().TurnOn();
  }
  QueryBuy({ id }: TblShop, nCount: number, run?: () => void) {
    this.#then = { id, run };
    sendOnce('4.19', { dwGoodsID: id, nCount }, '2.6:4.18');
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
  open: (tpl: TblShop) => WareTip.getMe().open(wareOf(tpl)),
  openByID(item: number, then?: () => void, unlimited = false) {
    const tpl = rows(TblShop, { dwBaseId: item }).find(({ limit }) => !unlimited || limit <= 0),
      ware = tpl && wareOf(tpl, undefined, then);
    if (!ware) return FlowTextUtils.messageLocal(101659);
    if (leftOf(ware) <= 0) return FlowTextUtils.messageLocal(101657);
    if (!lacks(priceOf(tpl))) WareTip.getMe().open(ware);
  },
};
