/*
 * Sells the first row of its tab as one pack, drawn when the base has heard how the player stands.
 * The row's recId leads both to the price and to the order.
 */
import { TplReCharge } from '#gen/tables';
import { huodongzi18UI } from '#gen/ui';
import { buy, EconomySrv, LT, once, PlatformInterface, row } from '#kit';
import { HuiGui, ReturnPanel } from './ReturnPanel.ts';

/** A single pack. */
export class ManagerPlayerRegressionGift extends ReturnPanel<huodongzi18UI> {
  static getMe = once(() => new ManagerPlayerRegressionGift(huodongzi18UI, HuiGui.Gift));
  override DrawUI() {
    const [pack] = this.lines();
    this.showPicture(this.ui.imgAD);
    if (!pack) return;
    this.ui.listPrevRwd.array = pack.tpl.rwd;
    const money = row(TplReCharge, { id: Number(pack.tpl.recId) })?.needMoney ?? 0;
    // One is left until the row's bit is set, then none, and the button turns to its sold-out
    // text.
    buy(
      this.ui.btnBuy,
      { price: `${PlatformInterface.getMe().RmbDesc(money)} ${LT('立即购买')}`, left: Number(!pack.got), none: '已售罄#100293' },
      () => EconomySrv.rechargeGoods(Number(pack.tpl.recId)),
    );
  }
}
