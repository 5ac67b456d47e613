// Funds: bought once, they pay out as the player gets further; others pay day by day, to those who hold the large card.
import type { CmdIn } from '#gen/net';
import { TblFund, TplIndulgence, TplReCharge } from '#gen/tables';
import { jijin1UI, jijinUI } from '#gen/ui';
import {
  BitUtils,
  buy,
  type Claim,
  cell,
  claim,
  claimedLast,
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
  showDesc,
  showIcon,
} from '#kit';
import { MgrMonthCards } from './cards.ts';
import { Tabs, tabOffered } from './tabs.ts';

/** Kinds of funds, with their dots and what explains them. */
const KINDS = [
  { type: 1, dot: 'RedEM_FULI_CZ1', help: '1、购买基金后，主角达到指定等级即可领取对应奖励。2、每档基…' },
  { type: 3, dot: 'RedEM_FULI_CZ3', help: '1、购买基金后，试炼塔通过指定层数即可领取对应奖励。2、每档…' },
  { type: 4, dot: 'RedEM_FULI_CZ4', help: '1、购买基金后，主阵容战力达到指定数值即可领取对应奖励。2、…' },
] as const;
/**
 * One row of a stage: the table row and how far the player is, next to the got and can that
 * claimedLast and claim read.
 */
interface FundLine extends Claim {
  tpl: TblFund;
  val: number;
}
export class MgrJiJin extends MgrCmn<jijinUI> {
  static getMe = once(() => new MgrJiJin(jijinUI));
  #bought: CmdIn['13.33']['info'] = [];
  /** As it was when the player came in: a stage that he ends now stays to be seen. */
  #before: CmdIn['13.33']['info'] | undefined;
  /**
   * Put off through later. The dots look at the stage that is open by the latest log alone, so
   * once a stage is paid out they move on to the next one, even while the window still shows the
   * old one.
   */
  #changed = () =>
    this.later(() => {
      for (const { type, dot } of KINDS)
        this.dot(
          this.#stage(type).lines.some(({ got, can }) => can && !got),
          dot,
        );
      this.Redraw();
    });
  override on = this.msgs({
    '13.33': ({ info }) => {
      this.#bought = info;
      this.#before ??= info;
      this.#changed();
    },
    UIE_MainPLev: this.#changed,
    UIE_AbiChange: this.#changed,
    UIEtowerChange: this.#changed,
  });
  override tap = this.taps({ btnIntro: () => showDesc(this.#kind.help)() });
  get #kind() {
    return KINDS[this.ui.TabChange.selectedIndex] ?? KINDS[0];
  }
  /** The first stage of which something is left, or was when the player came in; else the last. */
  #stage(type: number, before = this.#bought) {
    const all = rows(TblFund, { type });
    // Without that manager progress counts as 0, so a row that requires more than 0 cannot be
    // claimed.
    const val = GlobalRef.s_SomeMgr?.getValByType(type) ?? 0;
    // A Set keeps the order in which grades first occur, so the order of the table rows decides
    // which stage is the first.
    const stages = [...new Set(all.map(({ grade }) => grade))].map((grade) => {
      const held = this.#bought.find((one) => one.type === type && one.step === grade);
      const lines: FundLine[] = all
        .filter((tpl) => tpl.grade === grade)
        .map((tpl) => ({
          tpl,
          val,
          got: BitUtils.isIndexSet(held?.nawardlog ?? 0, tpl.order),
          can: held !== undefined && val >= tpl.req,
        }));
      return { grade, bought: held !== undefined, lines };
    });
    // A row counts as left if it is unclaimed now or was unclaimed in the log handed in. With the
    // default log both tests are the same; DrawUI hands in the earlier one, so a stage whose last
    // row was claimed meanwhile is still found.
    const left = ({ grade, lines }: (typeof stages)[number]) => {
      const log = before.find((one) => one.type === type && one.step === grade)?.nawardlog ?? 0;
      return lines.some(({ tpl, got }) => !got || !BitUtils.isIndexSet(log, tpl.order));
    };
    return stages.find(left) ?? stages.at(-1) ?? { grade: 0, bought: false, lines: [] };
  }
  /** All is paid out: its tab goes. */
  get over() {
    // If a stage has anything left, #stage returns it, so its lines cannot all be claimed; a
    // paid-out kind yields its last stage. A kind without table rows has no lines and counts as
    // paid out.
    return KINDS.every(({ type }) => this.#stage(type).lines.every(({ got }) => got));
  }
  override InitLay() {
    this.ui.TabChange.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // An index below 0 becomes the first tab; a tab chosen earlier is kept.
    this.ui.TabChange.selectedIndex = Math.max(0, this.ui.TabChange.selectedIndex);
  }
  override DrawUI() {
    const { ui } = this;
    const { grade, bought, lines } = this.#stage(this.#kind.type, this.#before);
    // The first line speaks for its whole stage: goods and picture are read from it alone. Without
    // goods the buy button is hidden.
    const goods = row(TplReCharge, lines[0]?.tpl.rechargeid ?? 0);
    ui.imgRes.skin = lines[0]?.tpl.res ?? '';
    ui.labGrade.text = String(grade);
    ui.listItem.array = claimedLast(lines, (line) => line);
    ui.btnBuy.visible = goods !== undefined;
    // The sums come from the first row whose show has more than one entry, and '0' stands for
    // none. So 500 and 0 gives only a total of 500, 500 and 900 gives 500 at once and 900 in all,
    // and no such row gives an empty text.
    const [first = '0', second = '0'] = lines.find(({ tpl }) => tpl.show.length > 1)?.tpl.show ?? [];
    ui.labWorth.text = first === '0' ? '' : second === '0' ? `共可得${first}元宝` : `立得${first}元宝，共可得${second}元宝`;
    if (goods)
      buy(ui.btnBuy, { price: PlatformInterface.getMe().RmbDesc(goods.needMoney) + LT('购买#100292'), left: Number(!bought) }, () =>
        EconomySrv.gotoPrepay(goods),
      );
  }
}

interface FundDay extends Claim {
  tpl: TplIndulgence;
  /** What lies there can still be looked at. */
  take(): void;
}
/** Without the large card, the funds call for attention once a day. */
const calm = dayFlag('HDMCARDS');
/**
 * By tab index; an index outside the list falls back to type 1.
 */
const TYPES = [1, 2];
/**
 * This code lies just past the five refusals, which are 0 to 4, and brings no message.
 */
const DONE = 5;
/** By the codes of refused claims. */
const REFUSALS = ['暂无基金数据', '请先购买基金', '未到领取时间', '奖励已领取#100954', '背包空间不足'] as const;
/**
 * Position plus one is the type of the fund, so the order matters.
 */
const DOTS = ['RedEM_FULI_TZTH', 'RedEM_FULI_TZHH'] as const;
export class MgrJiJinFanLi extends MgrCmn<jijin1UI> {
  static getMe = once(() => new MgrJiJinFanLi(jijin1UI));
  #told: CmdIn['28.90'] | undefined;
  #left = this.clock('labTime', LeftStr, (left) => {
    if (this.view) this.ui.labTimeMaster.visible = left > 0;
  });
  /** Not looked at since the player came in. */
  #fresh = true;
  /**
   * For a fund that was bought, the dot means a day is waiting. For one not bought, holders of the
   * card see it until they open the window, and others until they have opened it that day. Nothing
   * lights while the tab is not offered.
   */
  #changed = () => {
    const { ActedMonthCard: active } = MgrMonthCards.getMe();
    const offered = tabOffered(Tabs.monthFunds);
    for (const [n, dot] of DOTS.entries()) {
      const type = n + 1;
      const due = this.#days(type).some(({ got, can }) => can && !got);
      this.dot(offered && (this.#fund(type) ? due : active ? this.#fresh : !calm.val), dot);
    }
    this.Redraw();
  };
  override on = this.msgs({
    '28.90': (b) => {
      this.#told = b;
      this.#changed();
    },
    '28.89': ({ errcode }) => {
      const why = errcode === DONE ? undefined : REFUSALS[errcode];
      if (why) FlowTextUtils.messageLocal(why);
    },
    bigCard: this.#changed,
    UIE_MainPLev: this.#changed,
  });
  #fund(type: number) {
    return this.#told?.infos.find((fund) => fund.type === type);
  }
  /**
   * A bought fund stays on its own round; otherwise the round told for that type counts, and 1
   * before anything was told. The claim sends the same round, so the server gets the one whose
   * rows are shown.
   */
  #days(type: number): FundDay[] {
    const fund = this.#fund(type);
    const round = fund?.ver ?? this.#told?.infosver.find((one) => one.type === type)?.ver ?? 1;
    return rows(TplIndulgence, { type, round }).map((tpl) => ({
      tpl,
      got: BitUtils.isIndexSet(fund?.getdays ?? 0, tpl.sort),
      can: fund !== undefined && fund.days >= tpl.sort,
      take: () => sendOnce('28.89', { type, ver: round, order: tpl.sort }),
    }));
  }
  override InitLay() {
    this.ui.tabChange.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabChange.selectedIndex = Math.max(0, this.ui.tabChange.selectedIndex);
    // Both marks are set before #changed, which reads them; the other way round the dots would
    // stay lit until the next change.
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
    // A start of 0 counts as missing too, and the day the server opened takes its place.
    const began = fund?.starttime || GlobalData.SvrOpenTime;
    // The discount is for those without the fund, needs a disStep above 0, and includes its last
    // day: with a disTime of 7 it still holds on server day 7.
    const cheap = !fund && first !== undefined && first.disStep > 0 && GlobalData.SvrOpenDay <= first.disTime;
    const goods = row(TplReCharge, (cheap ? first?.disStep : first?.chargeStep) ?? 0);
    const usual = row(TplReCharge, first?.chargeStep ?? 0);
    const price = (money = 0) => PlatformInterface.getMe().RmbDesc(money);
    ui.desc1.html = first && first.text1 !== '0' ? first.text1 : '';
    ui.totalValue.text = ShowCoinStr(first?.total ?? 0);
    ui.buyGet.text = ShowCoinStr(first?.immediately ?? 0);
    ui.listRwd.array = days;
    ui.labGot.visible = fund !== undefined;
    ui.labGot.text = LT('已领取#100910') + days.filter(({ got }) => got).length + LT('天#100327');
    ui.orig.visible = cheap;
    ui.orig.text = LT('原价：') + price(usual?.needMoney);
    ui.labTimeMaster.text = cheap ? LT('优惠倒计时：') : LT('倒计时：');
    // The discount runs out disTime days after the server opened, for example 7 times DAY later.
    // Otherwise the clock runs for the fund's own duration, or for the global setting if that is 0
    // or missing.
    this.#left.runTo(cheap ? GlobalData.SvrOpenTime + first.disTime * DAY : began + (fund?.durtime || GlobalID.getVal(402)) * DAY);
    buy(
      ui.btnBuy,
      { price: price(goods?.needMoney) + LT('购买#100292'), left: Number(!fund) },
      () => goods && EconomySrv.gotoPrepay(goods),
    );
    // This must come after buy, whose label and tap it replaces: without the fund and without the
    // card, the button leads to the card tab instead of to a payment.
    if (fund || MgrMonthCards.getMe().ActedMonthCard) return;
    set(ui.btnBuy, { label: '先激活特权大卡', tap: () => GlobalRef.s_FuLi_Sign?.openTag('moncard') });
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFundRwdBox1: FundLine;
    RTJiJinCell: FundDay;
  }
}
cell('RTFundRwdBox1', (k, line) => {
  const { tpl, val } = line;
  k.name.text = tpl.desc;
  // Progress is capped at the goal, so 45 against a goal of 30 reads 30/30.
  k.pro.text = `${ShowCoinStr(Math.min(val, tpl.req))}/${ShowCoinStr(tpl.req)}`;
  k.listItem.array = tpl.rwd;
  claim(k.btnGet, line, () => sendOnce('13.32', { type: tpl.type, step: tpl.grade, order: tpl.order }), k.tip);
});
// While a day waits, its icon gives up its own click and the whole cell takes the reward.
// Afterwards the tap is cleared, so a redrawn cell keeps no old handler, and the icon can be
// clicked again.
cell('RTJiJinCell', (k, { tpl, got, can, take }, self) => {
  const icon = showIcon(k.ctn, tpl.reward[0]);
  const waits = can && !got;
  if (icon) icon.clickEnable = !waits;
  k.day.text = LT('第#100297') + tpl.sort + LT('天#100327');
  k.state1.visible = k.ctn.gray = got;
  k.tip.visible = waits;
  self.tap = waits ? take : undefined;
});
