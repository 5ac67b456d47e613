// The best packs of all shops on one page, a present each day, and a prize for who buys them all.
import { Cmd } from '#gen/net';
import { TplReCharge, TplSalable } from '#gen/tables';
import { salableUI } from '#gen/ui';
import {
  ButtonIdDefine,
  cell,
  EconomySrv,
  GameAction,
  GlobalData,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  type IdCount,
  LayGotItm,
  LT,
  MgrCmn,
  moneyPack,
  once,
  type Pack,
  Parse2Itm,
  parseDate,
  row,
  rows,
  rowWhere,
  sendOnce,
  set,
  showIcon,
  sorted,
} from '#kit';
import { selectionOf } from './selection.ts';

/** Rows for young servers. */
const Young = { packs: 1, tips: 2 } as const;
/** Rows for older ones. */
const Old = { packs: 3, tips: 4 } as const;
/** So long a server is young. */
const YOUNG_DAYS = 28;
/**
 * As the first value of showday it keeps a row shown on any day.
 */
const ALWAYS = -1;
/** From here on a day is a date: 20260131. */
const DATES = 10_000;
/** Global value: what is free each day. */
const FREE = 475;
/** Global value: what comes to who has bought all. */
const ALL = 476;
/**
 * Packs from this table bring their own count and purchase through moneyPack(); for others the
 * count comes from the daily selection.
 */
const COUNTED = 'rmbgifts_vq';

interface Offer {
  tpl: TplSalable;
  rwds: Pack['rwds'];
  price: string;
  sold: boolean;
  /** It was bought at least once. */
  had: boolean;
  /**
   * False for a bundle of the daily selection once one of its parts was bought; goods the
   * selection does not note keep true.
   */
  can: boolean;
  buy(): void;
}
/**
 * The start counts and the end does not: 1_8 shows a row on days 1 to 7 of the server. With dated
 * set, a start above DATES makes both ends calendar dates, compared in seconds.
 */
function isShown({ showday: [from = 0, to = 0] }: TplSalable, dated: boolean) {
  if (from === ALWAYS) return true;
  const isDate = dated && from > DATES;
  const now = isDate ? GlobalData.SvrSecs : GlobalData.SvrOpenDay;
  const at = (day: number) => (isDate ? (parseDate(String(day)) ?? 0) : day);
  return at(from) <= now && now < at(to);
}
/** What is in a pack, and how often it is sold: its row names the table and the columns that tell it. */
function contentsOf({ hooktbl: [table = '', rewards = '', goods = '', limit = '0'], rechargeid }: TplSalable) {
  // Finds the row of the named table whose goods column holds this recharge id. A limit column of
  // '0' means there is none, and the pack is sold once; a negative limit such as -1 becomes
  // infinity.
  const cells = rowWhere(table, goods, String(rechargeid));
  const most = limit === '0' ? 1 : Number(cells?.(limit) ?? 1);
  return { rwds: Parse2Itm(cells?.(rewards) ?? ''), limit: most < 0 ? Number.POSITIVE_INFINITY : most };
}

/**
 * The news 28.53 fills #told, and from it, the tables and the daily selection the offers are
 * worked out anew at each reading, so no list has to be kept in step. #changed() then sets the red
 * dot and redraws.
 */
export class ManagerSalable extends MgrCmn<salableUI> {
  static getMe = once(() => new ManagerSalable(salableUI));
  #told = { freeawardgot: false, allbuyawardgot: false, todaybuy: [] as readonly number[] };
  /** What he has asked for, until the server calls it claimed. */
  #asked: { gift: 'freeawardgot' | 'allbuyawardgot'; items: readonly IdCount[] } | undefined;
  override cfg = { free: true, hideSheildTip: true };
  override on = this.msgs({
    '2.47': () => this.homeBtn(ButtonIdDefine.BID_SALABLE, true),
    '28.53': (b) => {
      // The gift window waits for the news that calls the gift claimed, not for the answer to the
      // request. #asked is cleared before the window opens, so further news with the same flag
      // does not open it again.
      const asked = this.#asked;
      this.#told = b;
      this.#changed();
      if (!asked || !b[asked.gift]) return;
      this.#asked = undefined;
      LayGotItm.getMe().OpenLay(asked.items);
    },
    '2.6:28.52': ({ dwRet }) => {
      // A refused claim is forgotten, or later news could open the window for it.
      if (dwRet) this.#asked = undefined;
    },
    '28.29': () => this.#changed(),
    lecgiftchange: () => this.#changed(),
    mrjxchange: () => this.#changed(),
  });
  override tap = this.taps({
    btnDfree: () => this.#claim(true, Parse2Itm(GlobalID.getStrVal(FREE))),
    btnget: () => this.#claim(false, Parse2Itm(GlobalID.getStrVal(ALL))),
  });
  get #kinds() {
    // Day 28 still counts as young; the rows for older servers begin on day 29.
    return GlobalData.SvrOpenDay > YOUNG_DAYS ? Old : Young;
  }
  /** The cheapest first. */
  get #packs(): Offer[] {
    const { todaybuy } = this.#told;
    const selection = selectionOf(GlobalRef.s_DayJingXuan.jxInfo, todaybuy);
    const shown = rows(TplSalable, { type: this.#kinds.packs }).filter((tpl) => isShown(tpl, true));
    const money = ({ rechargeid }: TplSalable) => row(TplReCharge, rechargeid)?.needMoney ?? 0;
    return sorted(shown, money).map((tpl) => {
      const { rwds, limit } = contentsOf(tpl);
      const { can = true, count: times = 0 } = selection.get(tpl.rechargeid) ?? {};
      const pack = tpl.hooktbl[0] === COUNTED ? moneyPack(tpl.rechargeid) : undefined;
      // A bought value of 0 from moneyPack() still wins, as ?? passes on only a missing one.
      const count = pack?.bought ?? times;
      // With a count the limit decides: 2 of 3 is still on sale, 3 of 3 is sold out. Without one,
      // a purchase today closes a pack with a finite limit, while an unlimited one stays open.
      const today = todaybuy.includes(tpl.rechargeid);
      return {
        tpl,
        rwds: pack?.rwds ?? rwds,
        can,
        price: row(TplReCharge, tpl.rechargeid)?.name ?? '',
        had: today || Boolean(count),
        sold: count ? count >= limit : today && Number.isFinite(limit),
        buy: () => (pack ? pack.buy() : EconomySrv.rechargeGoods(tpl.rechargeid)),
      };
    });
  }
  get #prize() {
    // It is enough to have bought each shown pack once; an unlimited pack never has to be sold
    // out.
    return { got: this.#told.allbuyawardgot, can: this.#packs.every(({ had }) => had) };
  }
  #changed() {
    const { got, can } = this.#prize;
    this.dot(!this.#told.freeawardgot || (can && !got), 'RedEm_SALABLE_TAB0');
    this.Redraw();
  }
  #claim(isfree: boolean, items: readonly IdCount[]) {
    // The answer itself needs no handling, since the handler of 28.53 opens the window.
    const toldByNews = () => {};
    // The gift is noted only if the request really went out, so a tap that sends nothing leaves an
    // earlier note alone.
    if (sendOnce(Cmd.claimBestseller, { isfree }, 'bestsellers', toldByNews))
      this.#asked = { gift: isfree ? 'freeawardgot' : 'allbuyawardgot', items };
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.#turn();
    greyWhileAsked('bestsellers', this.ui.btnDfree, this.ui.btnget);
  }
  #turn() {
    const { tabType, boxSalable, boxRecom } = this.ui;
    boxSalable.visible = tabType.selectedIndex !== 1;
    boxRecom.visible = tabType.selectedIndex === 1;
  }
  override Opened() {
    this.ui.tabType.selectedIndex = 0;
    // Called directly as well, so that the boxes fit the tab even if setting the same index does
    // not call selectHandler.
    this.#turn();
  }
  override DrawUI() {
    const { ui } = this;
    const { got, can } = this.#prize;
    const { freeawardgot } = this.#told;
    ui.listSalable.array = this.#packs;
    // Tips are passed with dated false, so their showday is read as days since the server opened.
    ui.listRecom.array = rows(TplSalable, { type: this.#kinds.tips }).filter((tpl) => isShown(tpl, false));
    showIcon(ui.ctn, Parse2Itm(GlobalID.getStrVal(FREE))[0]);
    ui.ctn.gray = ui.btnDfree.disabled = freeawardgot;
    ui.btnDfree.label = LT(freeawardgot ? '已领取#100254' : '领取#100255');
    ui.dFreeDot.visible = !freeawardgot;
    ui.dayASell.array = Parse2Itm(GlobalID.getStrVal(ALL));
    ui.dayASell.gray = got;
    ui.btnget.label = LT(got ? '已领取#100254' : '领取#100255');
    ui.btnget.disabled = got || !can;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    SalableListBox: Offer;
    RecomListBox: TplSalable;
    SalablePrize: IdCount;
  }
}
cell('SalableListBox', (k, { tpl, rwds, price, sold, can, buy }) => {
  k.desc.html = tpl.desc;
  k.rwds.array = rwds;
  GameAction.lead(k.details, tpl.actionid);
  // A pack that can no longer be had keeps its price on the disabled button; only a sold one
  // changes the label.
  set(k.btnBuy, {
    label: sold ? LT('已售罄#101971') : price,
    disabled: sold || !can,
    tap: buy,
  });
});
cell('RecomListBox', (k, tpl) => {
  k.desc.html = tpl.desc;
  k.rwds.array = tpl.rwd;
  GameAction.lead(k.btnGo, tpl.actionid);
});
cell('SalablePrize', (k, item) => void showIcon(k.ctn, item));
