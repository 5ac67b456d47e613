// Packs that may be bought so many times in a day, two weeks or a month.
import { TplLimitShop, Tplpagecontrol, TplReCharge } from '#gen/tables';
import { xiangoushangchengUI } from '#gen/ui';
import {
  Cmd,
  cell,
  EconomySrv,
  FunctionID,
  GetNextDayTime,
  GlobalData,
  GlobalID,
  LeftStr,
  once,
  type Pack,
  row,
  rows,
  sendOnce,
  showPack,
} from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';
import { periodsEnd } from './periods.ts';

/**
 * Lists the packs of the chosen tab with how often each was bought, and lets the player take the
 * free ones or pay for the others. Message 13.36 delivers the counts, opens hidden groups, and
 * then updates the red dots and the list. Dots and list both draw on #packs, which filters the
 * table by opening days, type and group, so the two agree. The selected tab decides the type, its
 * index plus one, and the time the countdown runs to.
 */
interface LimitPack {
  tpl: TplLimitShop;
  bought: number;
}
const PAGES = ['oneday', 'week', 'limitmonth'];
const FREE_FROM = 306;
const WEEKLY = 17;
/** Packs of the day, of two weeks and of the month; some are free, some show once another one is bought. */
export class MgrShopLimited extends RechargePage<xiangoushangchengUI> {
  static getMe = once(() => new MgrShopLimited(xiangoushangchengUI, 'btnOneDay'));
  override fun = FunctionID.FID_Xianshishangdian;
  /**
   * Undefined until 13.36 first arrives. #check needs that to keep the dots dark, since missing
   * counts read as 0 and would make free packs look untaken.
   */
  #bought: ReadonlyMap<number, number> | undefined;
  /** Groups whose first pack was bought since the player came in. */
  readonly #unlocked = new Set<number>();
  #wanted = 0;
  #left = this.clock('labTime', { ...LeftStr, before: '剩余时间 ' });
  /**
   * Has to be declared above on, whose initialiser reads this field at once.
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
      // Groups are added but not removed, so their hidden packs stay when a later message no
      // longer lists the first one.
      for (const { hideGroup, group, nrechargeid } of rows(TplLimitShop))
        if (!hideGroup && group && this.#bought.has(nrechargeid)) this.#unlocked.add(group);
      this.#check();
      this.Redraw();
    },
    '2.47': this.#check,
    UIE_MainPLev: this.#check,
    '28.29': this.#check,
  });
  /** Free packs of the day call from a day of the server on, those of two weeks from a level on. */
  #calls(page: number) {
    if (!page) return GlobalData.SvrOpenDay >= GlobalID.getVal(FREE_FROM);
    // The third page, index 2, has no condition; a missing table row counts as level 0.
    return page > 1 || GlobalData.MyLev() >= (row(Tplpagecontrol, WEEKLY)?.level ?? 0);
  }
  #packs(type: number): LimitPack[] {
    const day = GlobalData.SvrOpenDay;
    const bought = (id: number) => this.#bought?.get(id) ?? 0;
    // The first day is included and the last is not: 3 and 7 mean days 3 to 6, and a negative or
    // absent end means no end.
    const open = rows(TplLimitShop).filter(({ openTime: [from = 0, to = -1] }) => day >= from && (to < 0 || day < to));
    return open
      .filter((tpl) => tpl.type === type && (!tpl.hideGroup || this.#unlocked.has(tpl.group)))
      .map((tpl) => ({ tpl, bought: bought(tpl.nrechargeid) }));
  }
  openByTag(tag: string) {
    // An unknown tag gives -1 and so the first tab. The index waits here until Opened applies it
    // and sets it back to 0.
    this.#wanted = Math.max(0, PAGES.indexOf(tag));
    return this.TurnOn();
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabType.selectedIndex = this.#wanted;
    this.#wanted = 0;
  }
  get #resets() {
    return [GetNextDayTime(true), ...periodsEnd(GlobalData.SvrSecs, GlobalData.SvrOpenTime)][this.ui.tabType.selectedIndex];
  }
  override DrawUI() {
    this.ui.listItem.array = this.#packs(this.ui.tabType.selectedIndex + 1);
    this.#left.runTo(this.#resets ?? 0);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTLimitShop: LimitPack;
  }
}
cell('RTLimitShop', (k, { tpl, bought }) => {
  const free = tpl.nrechargeid < 0;
  const pack: Pack = {
    rwds: tpl.reward,
    limit: tpl.count,
    bought,
    price: tpl.price,
    reset: true,
    buy: () => (free ? sendOnce(Cmd.takeFreeGoods, { nrechargeid: tpl.nrechargeid }) : EconomySrv.rechargeGoods(tpl.nrechargeid)),
  };
  showPack({ rewards: k.listItem, button: k.btnCharge, left: k.count }, pack);
  k.tip.visible = free && bought < tpl.count;
  k.btnCharge.visible = free || row(TplReCharge, tpl.nrechargeid) !== undefined;
});
