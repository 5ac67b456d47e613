// Shops whose goods the server draws anew: each day, when the player asks for it, and for free as time goes by.
import type { CmdIn } from '#gen/net';
import { TplRandShop, TplRandShopPack, TplTurnTablePre } from '#gen/tables';
import {
  Cmd,
  type Cost,
  countStanding,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  LayGotItm,
  LT,
  lacks,
  MgrCmn,
  OddsWindow,
  once,
  raise,
  rows,
  sendOnce,
  sorted,
  type TextName,
} from '#kit';
import { type Counter, periodEnd, SHELF } from './counter.ts';
import type { Ware } from './WareTip.ts';

/** What `resetType` says of a shop. */
const Resets = { daily: 1, costsItem: 2, costsCoin: 4, weekly: 8, monthly: 16, free: 32 };
/** The one shop that shows who could use a book. */
const SECRET = 1;
/**
 * The level at which a fighter has no more use for the book.
 */
const MASTERED = 4;
/**
 * These two are the `querytype` of `Cmd.randomShop`, and come back in its answer.
 */
const REFRESH = 0;
const BUY = 1;
/** Why goods were not drawn anew: too little to pay with, or no more today. */
const REFUSED: Partial<Record<number, TextName>> = { 3: '刷新道具不足', 13: '刷新次数已用完' };
type Told = CmdIn['2.51']['shopinfos'][number];

/**
 * The shortest period wins if several flags are set; 0 means that no time is shown. For 44, which
 * is 8 + 4 + 32, it is the end of the week.
 */
const resetsAt = (kinds: number) =>
  kinds & Resets.daily ? periodEnd(1) : kinds & Resets.weekly ? periodEnd(7) : kinds & Resets.monthly ? periodEnd(30) : 0;
/** The strongest fighter who has not mastered this talent yet; its book has the talent's number. */
const learnerOf = (talent: number) =>
  sorted(
    GlobalRef.s_FormationMgr
      .GetHerosInType(0)
      .filter(({ JueXue }) => JueXue.some(({ skillid, lev }) => skillid === talent && lev < MASTERED)),
    ({ Cp }) => -Cp,
  )[0];
/**
 * Keeps what the server last told of each drawn shop and makes counters of it on demand. Answers
 * change `#told` and raise `shopChanged`; a counter made earlier keeps its old numbers, so it has
 * to be asked for again.
 */
export class RandomShops extends MgrCmn {
  static getMe = once(() => new RandomShops());
  /**
   * By the row's `type`, which is the server's number for the shop, not by the `type2` under which
   * a window asks for it.
   */
  #told = new Map<number, Told>();
  /** The places that were bought from, in the order of the answers to come. */
  #places: number[] = [];
  override on = this.msgs({
    '2.47': () => {
      // Purchases still waiting are forgotten here. An entry left over would give each later
      // answer the place of the one before.
      this.#places = [];
    },
    '2.51': ({ shoptype, shopinfos }) => {
      // A negative type announces the full list, so shops that are not in it must go; otherwise
      // only the one named is replaced.
      if (shoptype < 0) this.#told.clear();
      for (const shop of shopinfos) this.#told.set(shoptype < 0 ? shop.shoptype : shoptype, shop);
      raise('shopChanged');
    },
    '2.53': ({ thecode, querytype, shoptype, itemupdate }) => {
      // Taken off before the result is looked at: a refused purchase has its entry too, and
      // leaving it would shift those that follow.
      const place = querytype === BUY ? this.#places.shift() : undefined;
      const why = querytype === REFRESH && REFUSED[thecode];
      if (why) return FlowTextUtils.messageLocal(why);
      if (thecode) return FlowTextUtils.StrErr('2.53', thecode);
      if (querytype !== BUY || !itemupdate) return;
      const entry = this.#told.get(shoptype)?.items[place ?? -1];
      // The shop may have been drawn anew between purchase and answer; then the place holds other
      // goods, whose count must not be touched.
      if (entry?.itemid === itemupdate.itemid) entry.buyedcount = itemupdate.buyedcount;
      LayGotItm.getMe().OpenLay([{ itemid: itemupdate.itemid, itemcount: itemupdate.itemcount }]);
      raise('shopChanged');
    },
  });
  override MgrInit() {
    countStanding(() => [...this.#told.values()].flatMap(({ items }) => items.map(({ itemid }) => itemid)).join());
  }
  /** Of several rows of a department, the highest that the player has come to. */
  shop(type: number, sub: number): Counter | undefined {
    // A window without departments passes -1, which stands for `ptTab` 0 here.
    const all = rows(TplRandShop, { type2: type, ptTab: Math.max(sub, 0) }).filter(
      ({ lev, dwOpenLev, dwOpenDay }) => GlobalData.MyLev() >= Math.max(lev, dwOpenLev) && GlobalData.SvrOpenDay > dwOpenDay,
    );
    const tpl = sorted(all, ({ lev }) => -lev)[0];
    if (!tpl) return undefined;
    // Undefined until the server has told of this shop; the counter then has a name but no wares.
    const told = this.#told.get(tpl.type);
    return {
      name: tpl.shopName,
      wares: told?.items.flatMap((_, place) => this.#ware(tpl, place) ?? []) ?? [],
      coin: { itemID: tpl.cost1, coinType: tpl.cost1 ? 0 : tpl.cost2, cost: 0 },
      resets: resetsAt(tpl.resetType),
      refresh: this.#refresh(tpl, told),
      odds: showOdds,
    };
  }
  /**
   * Joins three sources: the drawn entry has the goods and the count bought, the pack has the
   * price, and the slot of the shop's row has the limits. If one is missing the place is left out.
   */
  #ware(tpl: TplRandShop, place: number): Ware | undefined {
    const drawn = this.#told.get(tpl.type)?.items[place];
    if (!drawn) return undefined;
    const { itemid, itemcount, itempack, buyedcount } = drawn;
    const pack = rows(TplRandShopPack, { packID: itempack }).at(-1);
    const line = pack?.items.find(([id]) => Number(id) === itemid);
    const slot = tpl.items[place];
    if (!pack || !line || !slot) return undefined;
    // A slot of `0_1_8000_0_0` gives a limit of 1, a discount of 8000 and 0 for `single`.
    const [, limit = 0, discount = 0, , single = 0] = slot.map(Number);
    const { resetType: kinds, type: shoptype } = tpl;
    // Names the place and not the item, so waiting for one place doesn't hold up another that
    // sells the same.
    const about = `place ${place} of shop ${shoptype}`;
    const period = kinds & Resets.daily ? '每日限购' : kinds & Resets.weekly ? '每周限购' : kinds & Resets.monthly ? '每月限购' : '限购';
    return {
      learner: shoptype === SECRET ? learnerOf(itemid) : undefined,
      item: { id: itemid, cnt: itemcount },
      limit,
      bought: buyedcount,
      period: LT(period),
      single,
      vip: 0,
      discount: discount / 1000,
      price: { itemID: pack.cost1, coinType: pack.cost1 ? 0 : pack.cost2, cost: Number(line[3]) },
      now: () => {
        // Looked up afresh, as the goods may have changed. Undefined tells an open dialog that its
        // goods are gone; a new count bought still passes as the same ware.
        const ware = this.#ware(tpl, place);
        return ware?.item.id === itemid && ware.item.cnt === itemcount ? ware : undefined;
      },
      about,
      buy: (buynum) => {
        // Queued only if the request went out, since a repetition that is held back gets no
        // answer. Buying at places 2, 2 and 1 in a row leaves 2 and 1 in the queue.
        if (sendOnce(Cmd.randomShop, { querytype: BUY, shoptype, itemindex: place, buynum }, about)) this.#places.push(place);
      },
    };
  }
  #refresh(tpl: TplRandShop, told: Told | undefined): Counter['refresh'] {
    const { resetType: kinds, resetCost, type: shoptype, free: mostFree, resetTime: most, freeTime } = tpl;
    const { freerefreshcount: had = 0, costrefreshcount: used = 0, lastrefreshfreecounttime: since = 0 } = told ?? {};
    // Works out what has come back since the last message, without asking the server. With a
    // `freeTime` of 7200, none left at 1000 and the time now 16000, two are back. It never falls
    // below 0, even if the clock is behind `since`.
    const comeBack = freeTime && had < mostFree ? Math.max(0, Math.floor((GlobalData.SvrSecs - since) / freeTime)) : 0;
    const free = Math.min(mostFree, had + comeBack);
    const [what = 0, cost = 0] = resetCost;
    const price: Cost = kinds & Resets.costsItem ? { itemID: what, cost } : { coinType: what, cost };
    const left = Math.max(0, most - used);
    // In that example, with at most three, the next one is due at 1000 + 3 * 7200 = 22600.
    const more = (kinds & Resets.free) > 0 && freeTime > 0 && free < mostFree; // others come with a new day
    // A shop with none of these flags gets no refresh button.
    if (!(kinds & (Resets.costsItem | Resets.costsCoin | Resets.free))) return undefined;
    const query = () => sendOnce(Cmd.randomShop, { querytype: REFRESH, shoptype }, SHELF);
    return {
      ...(free ? { label: `${LT('免费刷新(')}${free}/${mostFree})` } : { label: '刷新商品', price }),
      left: `${left}/${most}`,
      nextFree: more ? since + (comeBack + 1) * freeTime : 0,
      run() {
        // Free ones go first, then the daily number is checked, and the purse last, so nobody is
        // told to find money for a refresh he can't have.
        if (free) query();
        else if (!left) FlowTextUtils.messageLocal('刷新次数已用完');
        else if (!lacks(price)) query();
      },
    };
  }
}
const ODDS = 99;
/** What may be drawn, and how likely, on this day of the server. */
function showOdds() {
  // Rows whose day has passed are dropped, and the nearest day comes first. Of rows for days 7, 30
  // and 9999, day 10 leaves those of 30 in front.
  const all = sorted(
    rows(TplTurnTablePre, { type: ODDS }).filter(({ kfdaynum }) => kfdaynum >= GlobalData.SvrOpenDay),
    ({ kfdaynum }) => kfdaynum,
  );
  // Only the rows of that nearest day count; without rows the list is empty.
  const prizes = all.filter(({ kfdaynum }) => kfdaynum === all[0]?.kfdaynum);
  // Probabilities are hundredths of a percent: 900 is shown as 9.
  OddsWindow.getMe().open([
    { name: '', shelves: [{ prizes: prizes.map(({ dwBaseId: id, probability }) => ({ id, chance: probability / 100 })) }] },
  ]);
}
