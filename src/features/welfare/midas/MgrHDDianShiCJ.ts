// Gold for premium currency: as much as the heroes bring in some hours.
import { TblGold, TplBtnPos, TplChoiceness, TplReCharge, TplSPMall } from '#gen/tables';
import { fulidianshichengjinUI } from '#gen/ui';
import {
  atSecond,
  ButtonIdDefine,
  Cmd,
  cell,
  clock,
  EconomySrv,
  FlowTextUtils,
  fitSnugly,
  GlobalData,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  LeftStr,
  LT,
  lacks,
  MgrCmn,
  once,
  PlatformInterface,
  ResTypeEm,
  Rest,
  row,
  rows,
  ShowCoinStr,
  sendOnce,
} from '#kit';
import { nextRefill } from './refills.ts';

const PRIVILEGE = 5;
/** The goods that stand for it. */
const PACK = 300;
const GOLD_EVENT = 16;
const AD_KIND = 3;
const DONE = 1;
/** Whoever waits so long for an answer taps again: the price that comes with it rests first. In milliseconds. */
const LATE = 400;
const REST = 1000;
interface Offer {
  tpl: TblGold;
  gold: number;
  left: number;
}
const nameOf = (type: number) => `gold ${type}`;
/** Each use costs more than the one before. */
const priceOf = ({ tpl: { cost }, left }: Offer) => cost[Math.min(cost.length - 1, Math.max(0, cost.length - left))]?.value ?? 0;
/**
 * `take` sends a request and changes no count itself. The counts come back in `28.42`, and
 * `#offers` works out gold and uses left from them on every read, so a redraw after a change is
 * enough to bring the window up to date.
 */
export class MgrHDDianShiCJ extends MgrCmn<fulidianshichengjinUI> {
  static getMe = once(() => new MgrHDDianShiCJ(fulidianshichengjinUI));
  override cfg = { free: true };
  /**
   * Uses taken by offer type, as last told by the server; a type that is not in here counts as 0.
   */
  readonly #spent = new Map<number, number>();
  #watched = 0;
  /** When he has taken the last one, until that is answered. */
  #asked = Number.POSITIVE_INFINITY;
  /**
   * `touchGold` carries the offer's type but no price, so a tap just after a late answer would buy
   * at a price not yet read. The cells disable their buttons while this is on.
   */
  readonly rest = new Rest(this, REST);
  #refill = this.clock('labTime', LeftStr);
  #changed = () => {
    const [first] = this.#offers;
    // Only the first offer lights the dot. A free use has price 0 and lights it even with an empty
    // purse; at price 20 a balance of 20 is enough.
    this.dot(first !== undefined && first.left > 0 && priceOf(first) <= GlobalData.CoinRes.YB, 'RedEM_Coin_Tips');
    this.Redraw();
  };
  /** The uses come back, whether the window is open or not. */
  #await = () => atSecond(nextRefill(GlobalData.SvrSecs), this, this.#refilled);
  /**
   * The counts go before `#changed`, which reads them. `nextRefill` gives a moment strictly later
   * than now, so the timer set here cannot fire again for the same refill.
   */
  #refilled = () => {
    this.#spent.clear();
    this.#changed();
    this.#await();
  };
  override endsWithDay = true;
  override on = this.msgs({
    '2.47': this.#await,
    '28.42': ({ data }) => {
      for (const { type, times } of data) this.#spent.set(type, times);
      // With no request pending `#asked` is infinite, the difference is negative infinity, and an
      // unasked message starts no rest. The comparison must come before the reset below.
      if (clock.now - this.#asked > LATE) this.rest.begin();
      this.#asked = Number.POSITIVE_INFINITY;
      this.#changed();
    },
    '28.113': ({ nVal }) => {
      this.#watched = nVal;
      this.Redraw();
    },
    '2.6:28.41': ({ dwRet }) => dwRet === DONE && this.#changed(),
    UIE_VipLevChange: this.#changed,
    ownedChanged: this.#changed,
    spchange: this.#changed,
    '28.29': () => this.#refilled(),
  });
  override tap = this.taps({
    btnCharge: () => this.#pack && EconomySrv.gotoPrepay(this.#pack.goods),
    btnGo: () => {
      if (GlobalData.MyLev() < (row(TplBtnPos, { id: ButtonIdDefine.BID_XinFu })?.level ?? 0))
        return FlowTextUtils.messageLocal('等级不足，活动尚未开启');
      this.TurnOff();
      if (GlobalData.SvrOpenDay <= 7) GlobalRef.s_HD_NewSvr.OpenType(4, GOLD_EVENT);
      else GlobalRef.s_HD_Limit.OpenType(2, GOLD_EVENT);
    },
    btnAD: () => {
      if (this.#watched >= GlobalID.getVal(478)) FlowTextUtils.messageLocal('今日观看次数已用完');
      else PlatformInterface.getMe().ShowPlatAD(AD_KIND, LT('点金奖励'), () => sendOnce(Cmd.touchGoldByAd, {}));
    },
  });
  take({ type }: TblGold, cost: number) {
    if (lacks({ coinType: ResTypeEm.RTE_YB, cost })) return;
    // The time is noted only if the command really went out. The key from `nameOf` is the same one
    // by which the cell greys its button.
    if (sendOnce(Cmd.touchGold, { index: type }, nameOf(type))) this.#asked = clock.now;
  }
  /** What is sold with the privilege. */
  get #pack() {
    // Undefined unless both rows exist; `DrawUI` then hides the privilege box.
    const tpl = row(TplChoiceness, PACK);
    const goods = row(TplReCharge, tpl?.rechargeid ?? 0);
    return tpl && goods && { rwd: tpl.rwd, goods };
  }
  get #offers(): Offer[] {
    const { s_Combat, s_SpeRightShop } = GlobalRef;
    // Extra uses go by position, not by type: the first value belongs to the first row of
    // `TblGold`.
    const more = s_SpeRightShop.chkPrivilege(PRIVILEGE) ? Object.values(row(TplSPMall, PRIVILEGE)?.privs ?? {}) : [];
    // With `buy` 3, one extra use, no event and one spent, `left` is 3 + 1 + 0 - 1 = 3. It falls
    // below 0 if extra uses end after they were taken.
    return rows(TblGold).map((tpl, n) => ({
      tpl,
      // ~ 挂机时间 of hd_dianjin_vq is told in seconds
      gold: Math.floor((tpl.times / (GlobalID.getVal(3) || 1)) * s_Combat.GoldEff),
      left: tpl.buy + (more[n] ?? 0) + (GlobalData.ActPGoldOpen ? tpl.extraCount : 0) - (this.#spent.get(tpl.type) ?? 0),
    }));
  }
  override DrawUI() {
    const { ui } = this;
    const { huntGoldRate = 0 } = GlobalData.GetVipLB ?? {};
    ui.listOffer.array = this.#offers;
    // The rate is in hundredths of a percent on top of 100: 2500 shows as 125%, and no VIP row as
    // 100%.
    ui.labLev.text = `${huntGoldRate / 100 + 100}%`;
    ui.btnGo.visible = GlobalData.ActPGoldOpen;
    ui.btnAD.visible = PlatformInterface.getMe().CanShowAD;
    ui.boxPriv.visible = GlobalRef.s_SpeRightShop.checkJiHuo(PRIVILEGE) === false && this.#pack !== undefined;
    ui.listPrivRwd.array = this.#pack?.rwd ?? [];
    ui.btnCharge.label = PlatformInterface.getMe().RmbDesc(this.#pack?.goods.needMoney ?? 0);
    this.#refill.runTo(nextRefill(GlobalData.SvrSecs));
    fitSnugly(this);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTDSCJBox: Offer;
  }
}
cell('RTDSCJBox', (k, offer) => {
  const { tpl, gold, left } = offer;
  // For costs 0, 20, 40 the index is 3 minus `left`, kept within 0 to 2: three left cost 0, two
  // 20, one 40. A fourth use would give -1 and so is free as well.
  const price = priceOf(offer);
  k.labCount.text = ShowCoinStr(gold);
  // Rounds to a tenth of an hour: 5400 seconds give 15, shown as 1.5.
  k.labHours.text = `${Math.round(tpl.times / 360) / 10}小时收益`;
  k.labLeftCnt.text = String(Math.max(0, left));
  k.btnGet.label = price ? price + LT('元宝') : LT('免费领取');
  k.btnGet.disabled = left <= 0 || MgrHDDianShiCJ.getMe().rest.on;
  k.btnGet.tap = () => MgrHDDianShiCJ.getMe().take(tpl, price);
  greyWhileAsked(nameOf(tpl.type), k.btnGet);
});
