import { cangbaogezi6UI } from '#gen/ui';
import { MgrActBase, once, soldLast } from '#kit';
import { packsOf } from '../Lottery.ts';
import { ruled } from './PavilionGoals.ts';

export class CBGShopAct extends MgrActBase<cangbaogezi6UI> {
  static getMe = once(() => new CBGShopAct(cangbaogezi6UI));
  override tap = this.taps({ btnIntro: ruled(this) });
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    this.ui.listTBYL.array = soldLast(packsOf(this.act, true));
  }
}
