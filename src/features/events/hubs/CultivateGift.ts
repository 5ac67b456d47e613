/*
 * Lists an event's packs with their former prices, the sold-out ones last, above what the player
 * owns of the currency. It is drawn again whenever that amount changes while open.
 */
import { peiyanglibaoUI } from '#gen/ui';
import { coinPacks, MgrActBase, once, owned, ShowCoinStr, soldLast } from '#kit';

const COIN = 48;
/** Packs for training, each for less than before. */
export class CultivateGift extends MgrActBase<peiyanglibaoUI> {
  static getMe = once(() => new CultivateGift(peiyanglibaoUI));
  override RedDot() {}
  override onOpen = this.whileOpen({ UIE_URes: () => this.Redraw() });
  override DrawUI() {
    const { act } = this;
    // Former prices are matched by position, so this must come before soldLast changes the order.
    const packs = coinPacks(act, act.lines, true).map((pack, n) => ({ ...pack, was: act.lines[n]?.param3 ?? 0 }));
    this.ui.listRwd.array = soldLast(packs);
    this.ui.costnum.coinType = COIN;
    this.ui.num.text = ShowCoinStr(owned({ coinType: COIN, cost: 0 }));
  }
}
