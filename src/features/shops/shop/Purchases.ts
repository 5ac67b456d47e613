// What the player bought of goods with a limit, and the request to buy more.
import type { TblShop } from '#gen/tables';
import { Cmd, GlobalRef, MgrCmn, once, raise, sendOnce } from '#kit';

export const goodsName = (id: number) => `goods ${id}`;
export class Purchases extends MgrCmn {
  static getMe = once(() => new Purchases());
  #bought = new Map<number, number>();
  /** What goods are bought for at once. */
  #then = new Map<number, (() => void) | undefined>();
  override on = this.msgs({
    '4.20': ({ info }) => this.#changed(new Map(info.map((r) => [r.nGoodsID, r.nGottedNum]))),
    '2.6:4.18': ({ dwRet, nParam1, nParam2 }) => {
      if (dwRet) return;
      const then = this.#then.get(nParam1);
      this.#then.delete(nParam1);
      this.#changed(this.#bought.set(nParam1, nParam2));
      if (!then) return;
      GlobalRef.LayGotEasy.TurnOff(); // he has bought it to use it at once
      then();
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
  bought(goods: number) {
    return this.#bought.get(goods) ?? 0;
  }
  QueryBuy({ id }: TblShop, nCount: number, run?: () => void) {
    if (sendOnce(Cmd.buyFromShop, { dwGoodsID: id, nCount }, goodsName(id))) this.#then.set(id, run);
  }
}
