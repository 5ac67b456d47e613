import { huodongzi18UI } from '#gen/ui';
import { buy, EconomySrv, LT, once } from '#kit';
import { HuiGui, ReturnPanel } from './ReturnPanel.ts';

/** A single pack. */
export class ManagerPlayerRegressionGift extends ReturnPanel<huodongzi18UI> {
  static getMe = once(() => new ManagerPlayerRegressionGift(huodongzi18UI, HuiGui.Gift));
  override DrawUI() {
    const [pack] = this.lines();
    this.showPicture(this.ui.imgAD);
    if (!pack) return;
    this.ui.listPrevRwd.array = pack.tpl.rwd;
    buy(this.ui.btnBuy, { price: LT('立即购买'), left: Number(!pack.got), none: '已售罄#100293' }, () =>
      EconomySrv.rechargeGoods(Number(pack.tpl.recId)),
    );
  }
}
