// Goods for money that came while the link was down: nobody has told the player of them.
import { GlobalData, GlobalRef, MgrCmn, net, once, watchHoldings } from '#kit';

interface Ordered {
  link: number;
  /** All that he had paid by then. */
  total: number;
  changes: ReturnType<typeof watchHoldings>;
}
export class Deliveries extends MgrCmn {
  static getMe = once(() => new Deliveries());
  #order: Ordered | undefined;
  override on = this.msgs({
    ordered: () => this.#watch(),
    '9.10': () => {
      if (this.#isPaid && this.#order?.link === net.link) this.#order = undefined; // the server tells what he got
    },
    '2.47': () => {
      if (!this.#order) return;
      if (!this.#isPaid) return this.#watch(); // he may still be paying, and hears of it by this link
      const { won } = this.#order.changes();
      this.#order = undefined;
      if (won.length) GlobalRef.LayGotEasy.OpenLay(won, { desc: '断线前的购买已经到账' });
    },
  });
  #watch() {
    this.#order = { link: net.link, total: GlobalData.ReChargeData.Total, changes: watchHoldings() };
  }
  get #isPaid() {
    return GlobalData.ReChargeData.Total > (this.#order?.total ?? Number.POSITIVE_INFINITY);
  }
}
