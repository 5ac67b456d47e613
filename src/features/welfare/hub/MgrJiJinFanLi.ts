// Funds that pay day by day, to those who hold the large card.
import type { CmdIn } from '#gen/net';
import { TplIndulgence, TplReCharge } from '#gen/tables';
import { jijin1UI } from '#gen/ui';
import {
  BitUtils,
  buy,
  type Claim,
  Cmd,
  CommonColor,
  cell,
  DAY,
  dayFlag,
  EconomySrv,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LeftStr,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  row,
  rows,
  ShowCoinStr,
  sendOnce,
  set,
  showIcon,
} from '#kit';
import { MgrMonthCards } from './MgrMonthCards.ts';
import { Tabs, tabOffered } from './tabs.ts';

interface FundDay extends Claim {
  tpl: TplIndulgence;
  /** What lies there can still be looked at. */
  take(): void;
}
/** Without the large card, the funds call for attention once a day. */
const calm = dayFlag('HDMCARDS');
/**
 * The types of the funds by the index of their tab.
 */
const TYPES = [1, 2];
const DONE = 5;
/** By the codes of refused claims. */
const REFUSALS = ['暂无基金数据', '请先购买基金', '未到领取时间', '奖励已领取#100954', '背包空间不足'] as const;
const DOTS = ['RedEM_FULI_TZTH', 'RedEM_FULI_TZHH'] as const;
export class MgrJiJinFanLi extends MgrCmn<jijin1UI> {
  static getMe = once(() => new MgrJiJinFanLi(jijin1UI));
  #told: CmdIn['28.90'] | undefined;
  /** When the round began of which nothing was bought yet. */
  #began = 0;
  /**
   * Time and caption vanish together when the countdown ends. The clock can report without a view,
   * so that is checked first.
   */
  #left = this.clock('labTime', LeftStr, (left) => {
    if (this.view) this.ui.labTimeMaster.visible = this.ui.labTime.visible = left > 0;
  });
  /** Not looked at since the player came in. */
  #fresh = true;
  #changed = () => {
    const { ActedMonthCard: active } = MgrMonthCards.getMe();
    const offered = tabOffered(Tabs.monthFunds);
    for (const [n, dot] of DOTS.entries()) {
      const type = n + 1;
      const due = this.#days(type).some(({ got, can }) => can && !got);
      // Three cases. A fund that is held lights its dot while a day is due and not taken. Without
      // one, a player with the large card sees it until he first opens the window, and a player
      // without the card until he opens it that day.
      this.dot(offered && (this.#fund(type) ? due : active ? this.#fresh : !calm.val), dot);
    }
    this.Redraw();
  };
  override on = this.msgs({
    '28.90': (b) => {
      this.#told = b;
      // An `ntime` of 3600 puts the beginning an hour before now; 0 falls back to the opening of
      // the server.
      this.#began = b.ntime ? GlobalData.SvrSecs - b.ntime : GlobalData.SvrOpenTime; // ~ `ntime` of "28.90": seconds since then
      this.#changed();
    },
    '28.89': ({ errcode }) => {
      // Codes 0 to 4 have their words; any other finds none and stays silent.
      const why = errcode === DONE ? undefined : REFUSALS[errcode];
      if (why) FlowTextUtils.messageLocal(why);
    },
    bigCard: this.#changed,
    UIE_MainPLev: this.#changed,
  });
  #fund(type: number) {
    return this.#told?.infos.find((fund) => fund.type === type);
  }
  #days(type: number): FundDay[] {
    const fund = this.#fund(type);
    // The round of the fund that is held comes first, so its own days are shown; else the round
    // told for the type, and 1 before anything is told.
    const round = fund?.ver ?? this.#told?.infosver.find((one) => one.type === type)?.ver ?? 1;
    // Days open up one by one: with `days` at 3, those sorted 1 to 3 can be taken and the fourth
    // cannot. Without a fund none can.
    return rows(TplIndulgence, { type, round }).map((tpl) => ({
      tpl,
      got: BitUtils.isIndexSet(fund?.getdays ?? 0, tpl.sort), // ~ `getdays` of "28.90": bit 1 is the first day
      can: fund !== undefined && fund.days >= tpl.sort,
      take: () => sendOnce(Cmd.claimMonthFund, { type, ver: round, order: tpl.sort }),
    }));
  }
  override InitLay() {
    this.ui.tabChange.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // Turns -1, no tab chosen, into the first one and keeps an earlier choice.
    this.ui.tabChange.selectedIndex = Math.max(0, this.ui.tabChange.selectedIndex);
    // Both flags have to change before `#changed` runs, which works out the dots from them.
    this.#fresh = false;
    calm.val = true;
    this.#changed();
  }
  override DrawUI() {
    const { ui } = this;
    const type = TYPES[ui.tabChange.selectedIndex] ?? 1;
    const days = this.#days(type);
    const first = days[0]?.tpl;
    const fund = this.#fund(type);
    const began = fund?.starttime || this.#began;
    // The discount needs a cheaper article, no fund held yet, and a server day up to and including
    // `disTime`: with 7, day 7 still counts and day 8 does not.
    const cheap = !fund && first !== undefined && first.disStep > 0 && GlobalData.SvrOpenDay <= first.disTime;
    const goods = row(TplReCharge, (cheap ? first?.disStep : first?.chargeStep) ?? 0);
    const usual = row(TplReCharge, first?.chargeStep ?? 0);
    const price = (money = 0) => PlatformInterface.getMe().RmbDesc(money);
    // A fund already held counts too, so its owner is not sent to the cards when his card is no
    // longer active.
    const forSale = fund !== undefined || MgrMonthCards.getMe().ActedMonthCard;
    const text = first?.text1 ?? '';
    ui.imgTop.skin = first?.imgBack ?? '';
    ui.imgNum.skin = first?.ratelmg ?? '';
    ui.desc1.html = text;
    ui.desc1.visible = text !== '';
    ui.totalValue.text = ShowCoinStr(first?.total ?? 0) + LT('元宝');
    ui.buyGet.text = ShowCoinStr(first?.immediately ?? 0) + LT('元宝');
    ui.listRwd.array = days;
    ui.labGot.visible = fund !== undefined;
    ui.labGot.text = LT('已领取#100910') + days.filter(({ got }) => got).length + LT('天#100327');
    // The old price shows only during a discount, and the current one only while the button leads
    // to the cards and so names no price. With neither, the line is hidden.
    const prices = [cheap && LT('原价：') + price(usual?.needMoney), !forSale && `${cheap ? '现价' : '价格'}：${price(goods?.needMoney)}`];
    ui.orig.text = prices.filter(Boolean).join('　');
    ui.orig.visible = !fund && ui.orig.text !== '';
    ui.labTimeMaster.text = cheap ? LT('优惠倒计时：') : LT('倒计时：');
    // A discount runs for `disTime` days from the opening of the server. Otherwise the fund's own
    // duration counts from its beginning, with the general setting in place of a missing or zero
    // one.
    this.#left.runTo(cheap ? GlobalData.SvrOpenTime + first.disTime * DAY : began + (fund?.durtime || GlobalID.getVal(402)) * DAY);
    buy(
      ui.btnBuy,
      { price: price(goods?.needMoney) + LT('购买#100292'), left: Number(!fund) },
      () => goods && EconomySrv.gotoPrepay(goods),
    );
    // Has to follow `buy`, as it replaces both the label and the tap, so that the button leads to
    // the cards instead of the payment.
    if (!forSale) set(ui.btnBuy, { label: '先激活特权大卡', tap: () => GlobalRef.s_FuLi_Sign.openTag('moncard') });
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJiJinCell: FundDay;
  }
}
cell('RTJiJinCell', (k, { tpl, got, can, take }, self) => {
  showIcon(k.ctn, tpl.reward[0]);
  const waits = can && !got;
  k.day.text = waits ? '点击领取' : LT('第#100297') + tpl.sort + LT('天#100327');
  k.day.color = waits ? CommonColor.CC_Lianghong : CommonColor.CC_Brown_L;
  k.state1.visible = k.ctn.gray = got;
  k.tip.visible = waits;
  // Assigned at each drawing, also as undefined, so that a cell drawn again for a day already
  // taken does not keep its old claim.
  self.tap = waits ? take : undefined;
});
