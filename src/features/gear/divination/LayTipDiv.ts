// Luck leads straight to a high level of divination: asks before it is paid for, so many times a day.
import { tishi3UI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  lacks,
  once,
  ResTypeEm,
  sendNext,
  sendOnce,
  TipsCmn,
} from '#kit';

/** As the kind of a request. */
export const Luck = 1;
export const AutoLuck = 5;
/** The privilege of VIP levels that tells how often. */
const TIMES = 8;
/** Global value: from this level on luck can come by itself. */
const AUTO_FROM = 858;
/** What luck leads to, and each try leaves behind: it decides the price of the next. */
export const LEVEL = 'level of divination';
export const luckLeft = (used: number) => Math.max(0, GlobalRef.s_SomeMgr.GetVCnt(TIMES) - used);
export const canPay = (price: number) => ResTypeEm.GetOwnResNum(ResTypeEm.RTE_YB) >= price;

interface Offer {
  /** The row of the level that it leads to. */
  id: number;
  price: number;
  /** How often today. */
  cnt: number;
  auto: boolean;
}
export class LayTipDiv extends TipsCmn<tishi3UI, Offer> {
  static getMe = once(() => new LayTipDiv(tishi3UI));
  override endsWithDay = true;
  override tap = this.taps({
    btnCancle: () => {
      const { auto = false } = this.m_Data ?? {};
      if (this.ui.checkAuto.selected !== auto) this.#letCome(auto);
      this.TurnOff();
    },
    btnConfirm: this.lastAction(
      ({ id: param, price: cost }) => lacks({ coinType: ResTypeEm.RTE_YB, cost }) || sendOnce(Cmd.divine, { opttype: Luck, param }, LEVEL),
    ),
    checkAuto: () => this.#switch(),
  });
  override Opened() {
    this.ui.checkAuto.selected = this.m_Data?.auto ?? false;
  }
  override Draw({ price, cnt }: Offer) {
    const { ui } = this;
    const left = luckLeft(cnt);
    ui.labPrice.text = price + LT('元宝');
    ui.labCnt.text = String(left);
    ui.labCnt.color = left ? CommonColor.VIVID : CommonColor.CC_Lianghong;
    ui.checkAuto.visible = GlobalData.VipLev >= GlobalID.getVal(AUTO_FROM);
  }
  #switch() {
    const { m_Data: offer, ui } = this;
    if (!offer) return;
    const why = luckLeft(offer.cnt) ? (canPay(offer.price) ? undefined : '元宝不足') : '今日开运次数已用完';
    if (why) FlowTextUtils.messageLocal(why);
    ui.checkAuto.selected = !why && ui.checkAuto.selected;
    if (!why) this.#letCome(ui.checkAuto.selected);
  }
  #letCome(auto: boolean) {
    sendNext(Cmd.divine, { opttype: AutoLuck, param: Number(auto) });
  }
}
