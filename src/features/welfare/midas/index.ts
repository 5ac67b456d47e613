// Gold for premium currency: as much as the heroes bring in some hours.
import { TblGold } from '#gen/tables';
import { fulidianshichengjinUI } from '#gen/ui';
import {
  cell,
  FlowTextUtils,
  GetNextDayTime,
  GlobalData,
  GlobalID,
  GlobalRef,
  LeftStr,
  LT,
  lacks,
  MgrCmn,
  once,
  PlatformInterface,
  provide,
  ResTypeEm,
  rows,
  ShowCoinStr,
  send,
  sendOnce,
} from '#kit';

const PRIVILEGE = 5,
  GOLD_EVENT = 16,
  AD_KIND = 3,
  DONE = 1,
  /** Global values: seconds before midnight at which the uses come back. */
  REFILLS = [41, 40];
interface Offer {
  tpl: TblGold;
  gold: number;
  left: number;
}
export class MgrHDDianShiCJ extends MgrCmn<fulidianshichengjinUI> {
  static getMe = once(() => new MgrHDDianShiCJ(fulidianshichengjinUI));
  override cfg = { free: true };
  #spent = new Map<number, number>();
  #watched = 0;
  #refill = this.clock('labTime', LeftStr);
  #changed = () => {
    this.dot((this.#offers[0]?.left ?? 0) > 0, 'RedEM_Coin_Tips');
    this.Redraw();
  };
  override on = this.msgs({
    '28.42': ({ data }) => {
      this.#spent = new Map(data.map(({ type, times }) => [type, times]));
      this.#changed();
    },
    '28.113': ({ nVal }) => {
      this.#watched = nVal;
      this.Redraw();
    },
    '2.6:28.41': ({ dwRet }) => dwRet === DONE && this.#changed(),
    UIE_VipLevChange: this.#changed,
    spchange: this.#changed,
    '28.29': () => this.TurnOff(),
  });
  override tap = this.taps({
    btnPriv: () => GlobalRef.s_SpeRightShop?.TurnOn(),
    btnGo: () =>
      GlobalData.SvrOpenDay <= 7 ? GlobalRef.s_HD_NewSvr?.OpenType(4, GOLD_EVENT) : GlobalRef.s_HD_Limit?.OpenType(2, GOLD_EVENT),
    btnAD: () => {
      if (this.#watched >= GlobalID.getVal(478)) FlowTextUtils.messageLocal(101478);
      else PlatformInterface.getMe().ShowPlatAD(AD_KIND, LT(100700), () => send('28.112'));
    },
  });
  get #offers(): Offer[] {
    const { s_Combat, s_SpeRightShop } = GlobalRef,
      more = s_SpeRightShop?.chkPrivilege(PRIVILEGE) ? s_SpeRightShop.GetValueBySPType(PRIVILEGE) : 0;
    return rows(TblGold).map((tpl) => ({
      ...{ tpl, gold: Math.floor((tpl.times / (GlobalID.getVal(3) || 1)) * (s_Combat?.GoldEff ?? 0)) },
      left: tpl.buy + more + (GlobalData.ActPGoldOpen ? tpl.extraCount : 0) - (this.#spent.get(tpl.type) ?? 0),
    }));
  }
  override DrawUI() {
    const { ui } = this,
      { huntGoldRate = 0 } = GlobalData.GetVipLB ?? {},
      midnight = GetNextDayTime(true),
      refills = [...REFILLS.map((id) => midnight - GlobalID.getVal(id)), midnight];
    ui.listOffer.array = this.#offers;
    ui.labLev.text = `${huntGoldRate / 100 + 100}%`;
    ui.btnGo.visible = GlobalData.ActPGoldOpen;
    ui.btnAD.visible = PlatformInterface.getMe().CanShowAD;
    ui.btnPriv.visible = GlobalRef.s_SpeRightShop?.checkJiHuo(PRIVILEGE) === false;
    this.#refill.runTo(refills.find((moment) => moment > GlobalData.SvrSecs) ?? midnight);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTDSCJBox: Offer;
  }
}
cell('RTDSCJBox', (k, { tpl, gold, left }) => {
  const steps = tpl.cost,
    price = steps[Math.min(steps.length - 1, Math.max(0, steps.length - left))]?.value ?? 0;
  k.labCount.text = ShowCoinStr(gold);
  k.labHours.text = `${Math.round(tpl.times / 360) / 10}小时收益`;
  k.labLeftCnt.text = String(Math.max(0, left));
  k.btnGet.label = price ? price + LT(100307) : LT(100306);
  k.btnGet.disabled = left <= 0;
  k.btnGet.tap = () => {
    if (!lacks({ coinType: ResTypeEm.RTE_YB, cost: price })) sendOnce('28.41', { index: tpl.type }, '28.42', '2.6:28.41');
  };
});
provide('s_GoldMgr', MgrHDDianShiCJ.getMe);
