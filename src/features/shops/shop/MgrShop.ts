// The fixed shops: what the player bought of their goods, and the request to buy more.
import type { TblShop } from '#gen/tables';
import { FlowTextUtils, GlobalRef, MgrCmn, once, raise, sendOnce } from '#kit';
import { goodsOf } from './counter.ts';
import { TipShop } from './windows.ts';

export class MgrShop extends MgrCmn {
  static getMe = once(() => new MgrShop());
  #bought = new Map<number, number>();
  #then: (() => void) | undefined;
  override on = this.msgs({
    '4.20': ({ info }) => this.#changed(new Map(info.map((r) => [r.nGoodsID, r.nGottedNum]))),
    '2.6:4.18': ({ dwRet, nParam1, nParam2 }) => {
      const then = this.#then;
      this.#then = undefined;
      if (dwRet) return;
      this.#changed(this.#bought.set(nParam1, nParam2));
      then?.();
    },
    '2.6:4.17': ({ dwRet, errItems }) => {
      if (dwRet) return;
      for (const id of errItems) this.#bought.delete(Number(id));
      this.#changed(this.#bought);
    },
  });
  #changed(bought: Map<number, number>) {
    this.#bought = bought;
    raise('shopChanged');
  }
  /** Purchases that are left of some goods. */
  left({ id, limit }: TblShop) {
    return limit > 0 ? limit - (this.#bought.get(id) ?? 0) : Number.POSITIVE_INFINITY;
  }
  /** Opens a shop, or one department of it. */
  OpenType(type: number, sub = -1): boolean {
    const [first] = goodsOf(type, sub);
    if (first && GlobalRef.s_FOpen?.FunOK(first.func) !== false) return TipShop.getMe().openType(type, sub);
    FlowTextUtils.messageLocal(101668);
    return false;
  }
  QueryBuy({ id }: TblShop, nCount: number, then?: () => void) {
    this.#then = then;
    sendOnce('4.19', { dwGoodsID: id, nCount }, '2.6:4.18');
  }
}
