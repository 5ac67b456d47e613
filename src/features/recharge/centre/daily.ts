// What is given for money paid today or at once, and packs that may be bought so many times.
import { DaychargeTpl, LB_WuShuang, TblCard, TplLimitShop, Tplpagecontrol, TplReCharge } from '#gen/tables';
import { leijichongzhiUI, wushuangkuizengUI, xiangoushangchengUI } from '#gen/ui';
import {
  type Claim,
  cell,
  claim,
  claimedLast,
  DAY,
  EconomySrv,
  FeatureUtils,
  GetNextDayTime,
  GlobalData,
  GlobalID,
  GlobalRef,
  LeftStr,
  LT,
  nextMonth,
  once,
  type Pack,
  PlatformInterface,
  row,
  rows,
  sendOnce,
  showFigure,
  showPack,
} from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';

interface DayGoal extends Claim {
  tpl: DaychargeTpl;
  paid: number;
}
/** Rewards for all that was paid today; they grow older with the server. */
export class MgrDayChongzhi extends RechargePage<leijichongzhiUI> {
  static getMe = once(() => new MgrDayChongzhi(leijichongzhiUI, 'btnLeichong'));
  #paid = 0;
  #got: readonly number[] = [];
  #left = this.clock('labTime', LeftStr);
  override on = this.msgs({
    '28.145': ({ infos, rmb }) => {
      // Both fields are set before the dot and the redraw, because #goals is computed from them on
      // each read.
      [this.#got, this.#paid] = [infos, rmb];
      this.dot(
        this.#goals.some(({ got, can }) => can && !got),
        'DAILYRECHARGE',
      );
      this.Redraw();
    },
  });
  get #goals(): DayGoal[] {
    // Takes the first tier that has not passed yet, so the table must be sorted by daysOpen. With
    // tiers 7 and 14, day 9 gives 14. Beyond the last tier it falls back to 0.
    const tier = rows(DaychargeTpl).find(({ daysOpen }) => daysOpen >= GlobalData.SvrOpenDay)?.daysOpen ?? 0;
    return rows(DaychargeTpl, { daysOpen: tier }).map((tpl) => ({
      tpl,
      paid: this.#paid,
      got: this.#got.includes(tpl.index),
      can: this.#paid >= tpl.rechargeNum,
    }));
  }
  override DrawUI() {
    this.ui.listRwd.array = claimedLast(this.#goals, (goal) => goal);
    // The goals count money paid today, so the clock runs to midnight.
    this.#left.runToMidnight();
  }
}
interface LimitPack {
  tpl: TplLimitShop;
  bought: number;
}
/**
 * The position is the tab's index and one less than the pack's type: "week" is tab 1 and type 2.
 */
const PAGES = ['oneday', 'week', 'limitmonth'];
const FREE_FROM = 306;
const WEEKLY = 17;
/** Packs of the day, of two weeks and of the month; some are free, some show once another one is bought. */
export class MgrShopLimited extends RechargePage<xiangoushangchengUI> {
  static getMe = once(() => new MgrShopLimited(xiangoushangchengUI, 'btnOneDay'));
  override fun = 56;
  /**
   * Stays undefined until the server has told the counts, which keeps the dots dark instead of
   * calling for packs that may be taken already.
   */
  #bought: ReadonlyMap<number, number> | undefined;
  /** Groups whose first pack was bought since the player came in. */
  readonly #unlocked = new Set<number>();
  /**
   * The tab asked for by openByTag, used up by the next Opened.
   */
  #wanted = 0;
  #left = this.clock('labTime', LeftStr);
  /**
   * Must be declared above the message table, which reads this field while the object is being
   * built. A negative nrechargeid marks a free pack, and a dot needs one that is open and not used
   * up.
   */
  #check = () => {
    const free = [1, 2, 3].map((type) => this.#packs(type).some(({ tpl, bought }) => tpl.nrechargeid < 0 && bought < tpl.count));
    const on = (n: number) => this.#bought !== undefined && this.offered && free[n] === true && this.#calls(n);
    this.dot(on(0), 'RedEM_CZ_DAY');
    this.dot(on(1), 'RedEM_CZ_WEEK');
    this.dot(on(2), 'RedEm_Xiangouyue');
  };
  override on = this.msgs({
    '13.36': ({ infos }) => {
      this.#bought = new Map(infos.map(({ nrechargeid, ntimes }) => [nrechargeid, ntimes]));
      // Buying a visible pack of a group reveals the hidden ones of that group. Nothing removes a
      // group again, so they stay listed when a later message resets the counts. This runs before
      // the check and the redraw because #packs reads the set.
      for (const { hideGroup, group, nrechargeid } of rows(TplLimitShop))
        if (!hideGroup && group && this.#bought.get(nrechargeid)) this.#unlocked.add(group);
      this.#check();
      this.Redraw();
    },
    UIE_MainPLev: this.#check,
    '28.29': this.#check,
  });
  /** Free packs of the day call from a day of the server on, those of two weeks from a level on. */
  #calls(page: number) {
    if (!page) return GlobalData.SvrOpenDay >= GlobalID.getVal(FREE_FROM);
    // The month's page, 2, calls at any level. The two-week page waits for the level in its row,
    // or for none if the row is missing.
    return page > 1 || GlobalData.MyLev() >= (row(Tplpagecontrol, WEEKLY)?.level ?? 0);
  }
  #packs(type: number): LimitPack[] {
    const day = GlobalData.SvrOpenDay;
    const bought = (id: number) => this.#bought?.get(id) ?? 0;
    // The span includes its first day and excludes its last: [3, 7] is open on days 3 to 6. A
    // negative end means no end, and an empty openTime is open from day 0 on.
    const open = rows(TplLimitShop).filter(({ openTime: [from = 0, to = -1] }) => day >= from && (to < 0 || day < to));
    return open
      .filter((tpl) => tpl.type === type && (!tpl.hideGroup || this.#unlocked.has(tpl.group)))
      .map((tpl) => ({ tpl, bought: bought(tpl.nrechargeid) }));
  }
  openByTag(tag: string) {
    // An unknown tag gives -1, which is raised to 0, the first tab. It is stored before TurnOn so
    // that Opened can find it.
    this.#wanted = Math.max(0, PAGES.indexOf(tag));
    return this.TurnOn();
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabType.selectedIndex = this.#wanted;
    // Cleared so that a later plain opening starts at the first tab.
    this.#wanted = 0;
  }
  /** In seconds: tomorrow, after two weeks of the server's, with the month. */
  get #resets() {
    const { SvrSecs: now, SvrOpenTime: opened } = GlobalData;
    // The two weeks are counted from the opening of the server, not from the purchase. If it
    // opened 16 days ago, 2 days of the current period are over and 12 remain.
    return [GetNextDayTime(true), now + 14 * DAY - ((now - opened) % (14 * DAY)), nextMonth(now)][this.ui.tabType.selectedIndex];
  }
  override DrawUI() {
    this.ui.listItem.array = this.#packs(this.ui.tabType.selectedIndex + 1);
    this.#left.runTo(this.#resets ?? 0);
  }
}
interface Single extends Claim {
  tpl: LB_WuShuang;
}
/** Rewards for so much money at once. */
export class MgrHDWuShuang extends RechargePage<wushuangkuizengUI> {
  static getMe = once(() => new MgrHDWuShuang(wushuangkuizengUI, 'btnWushuang'));
  #goals: readonly Single[] = [];
  #ends = 0;
  #left = this.clock('FreeCD', LeftStr);
  override on = this.msgs({
    '28.17': ({ infos, nversion: version, nextresettime }) => {
      this.#ends = nextresettime;
      this.#goals = rows(LB_WuShuang, { version }).map((tpl) => {
        // The server lists the rewards that were reached; one it does not mention can be neither
        // claimed nor counted as taken.
        const told = infos.find(({ nindex }) => nindex === tpl.id);
        return { tpl, can: told !== undefined, got: Boolean(told?.hasgot) };
      });
      this.dot(
        this.#goals.some(({ got, can }) => can && !got),
        'RedEm_HD8',
      );
      this.Redraw();
    },
  });
  override tap = this.taps({ btnModel: () => GlobalRef.s_CardTujianMgr?.OpenTJ(this.#hero) });
  get #hero() {
    // Claimed rewards sort last, so this is the hero of the first open one. Once all are claimed
    // it is the first of those, and with no goals it is 0.
    return claimedLast(this.#goals, (goal) => goal)[0]?.tpl.cardID ?? 0;
  }
  override get offered() {
    // With no goals loaded this is false, so the page is not offered until its message has come,
    // nor after the last reward is claimed.
    return super.offered && this.#goals.some(({ got }) => !got);
  }
  override DrawUI() {
    const hero = row(TblCard, { id: this.#hero });
    this.ui.labName.text = hero?.name ?? '';
    this.ui.htmlDesc.html = this.#goals[0]?.tpl.desc ?? '';
    showFigure(this.ui.boxModel, hero && FeatureUtils.getUIModel(hero.uiModel));
    this.ui.listRecharge.array = claimedLast(this.#goals, (goal) => goal);
    this.#left.runTo(this.#ends);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    DailyRechargeCell: DayGoal;
    RTLimitShop: LimitPack;
    wskzCell: Single;
  }
}
cell('DailyRechargeCell', (k, goal) => {
  const { tpl, paid } = goal;
  k.desc.html = tpl.text;
  // Capped at the goal: 100 paid towards 30 reads 30/30.
  k.pro.text = `${Math.min(paid, tpl.rechargeNum)}/${tpl.rechargeNum}${LT('元')}`;
  k.listItem.array = tpl.rwd;
  claim(k.btnGet, goal, () => sendOnce('28.144', { index: tpl.index }), k.tip);
});
cell('RTLimitShop', (k, { tpl, bought }) => {
  const free = tpl.nrechargeid < 0;
  const pack: Pack = {
    rwds: tpl.reward,
    limit: tpl.count,
    bought,
    price: tpl.price,
    reset: true,
    // Free packs are asked for from the server directly, while the others go through payment.
    buy: () => (free ? sendOnce('13.37', { nrechargeid: tpl.nrechargeid }) : EconomySrv.rechargeGoods(tpl.nrechargeid)),
  };
  showPack({ rewards: k.listItem, button: k.btnCharge, left: k.count }, pack);
  // A pack for money whose goods have no row cannot be ordered, so its button is hidden.
  k.btnCharge.visible = free || row(TplReCharge, tpl.nrechargeid) !== undefined;
});
cell('wskzCell', (k, goal) => {
  k.desc.html = `单笔充值${PlatformInterface.getMe().RmbDesc(goal.tpl.rmb)}`;
  k.rwd.array = goal.tpl.rwds;
  claim(k.btnGet, goal, () => sendOnce('28.18', { nindex: goal.tpl.id }), k.tip);
});
