// Exchanges: what an event gives for its currencies, each so many times.
import type { TplActivitySub } from '#gen/tables';
import type { CellRecords } from '#gen/ui';
import { set } from '../../engine/set.ts';
import { once } from '../../frame/once.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { sorted } from '../../utils/by.ts';
import { LT, ShowCoinStr, ShowPrice, type TextName } from '../../utils/StrUtils.ts';
import { affordable, type Cost, costOf, lacks, owned } from '../deals/CostHtml.ts';
import { BuyTip, type Offer } from '../dialogs/BuyTip.ts';
import { showIcon } from '../icons/cells.ts';
import { cell } from '../windows/cell.ts';
import { type ActEntry, lineName, take } from './ActEntry.ts';

/** How many of it one exchange may take at once where no limit bounds it. */
const MOST = 99;

export interface Trade {
  readonly item: CellRecords['RTIconGridWithName1'];
  readonly price: Cost;
  /** How often it may be had, and how often it was. */
  readonly limit: number;
  readonly bought: number;
  /** It is not for sale yet: the words that it shows, and what the player is told. */
  readonly lock?: { words: string; why: TextName };
  readonly badge?: boolean;
  /** As it is sold now, if it still is. */
  now(): Trade | undefined;
  /** What the request to buy it names. */
  readonly about: string;
  buy(count: number): void;
}
/** The shop of lucky bags: its lines tell their order. */
const BAGS = 94;
const listed = ({ tpl, lines }: ActEntry) => (tpl.subType === BAGS ? sorted(lines, ({ param4 }) => param4) : lines);
/**
 * The lines of an event as goods: they cost an item, or else a resource. Where the server `marks` what is used up, that holds however often it
 * was counted; elsewhere a mark is a single exchange, and lines may have a badge.
 */
export const tradesOf = (act: ActEntry, { marks = false } = {}): Trade[] => listed(act).flatMap((tpl) => tradeOf(act, tpl, marks) ?? []);
function tradeOf(act: ActEntry, tpl: TplActivitySub, marks: boolean): Trade | undefined {
  const [item] = tpl.rwd0;
  const [need] = tpl.needItems;
  const limit = tpl.limitCnt || Number.POSITIVE_INFINITY;
  if (!item) return undefined;
  return {
    item,
    price: need ? costOf(need) : { coinType: tpl.param3, cost: tpl.param1 },
    limit,
    bought: marks && act.marked(tpl) ? limit : act.taken(tpl),
    badge: !marks && tpl.param2 !== 0,
    now: () => tradeOf(act, tpl, marks),
    about: lineName(tpl),
    buy: (count) => void take(tpl, count),
  };
}
const leftOf = ({ limit, bought }: Trade) => Math.max(0, limit - bought);

/** Asks how often the player wants to exchange. */
export class CmnShopTip extends BuyTip<Trade> {
  static getMe = once(() => new CmnShopTip());
  /** What tells how often things were had: their owners hear it first. */
  readonly #told = () => this.later(() => this.drawAnew());
  override onOpen = this.whileOpen({ '28.22': this.#told, '28.98': this.#told });
  protected override now(trade: Trade) {
    const now = trade.now();
    return now && leftOf(now) ? now : undefined;
  }
  protected override offer(trade: Trade): Offer {
    const { item, price, limit, about, buy } = trade;
    const left = leftOf(trade);
    const most = Math.min(left, affordable(price));
    return { item, price, max: Number.isFinite(most) ? most : MOST, ...(Number.isFinite(limit) && { limit: left }), about, buy };
  }
}
/** Opens the dialog, or says why there is nothing to be had. */
function choose(trade: Trade) {
  const { price, lock } = trade;
  if (lock) FlowTextUtils.messageLocal(lock.why);
  else if (!leftOf(trade)) FlowTextUtils.messageLocal('购买次数已用完#101663');
  else if (!lacks(price)) CmnShopTip.getMe().open(trade);
}
declare module '#gen/ui' {
  interface CellRecords {
    CmnShopCell: Trade;
    /** Shows how much of it the player has. */
    ScoreCoin: Cost;
  }
}
cell('CmnShopCell', (k, trade, self) => {
  const { price, bought, limit, lock, badge = false } = trade;
  const icon = showIcon(k.ctn, trade.item);
  const soldOut = !leftOf(trade);
  k.name.text = icon?.info?.baseInfo?.name ?? '';
  k.limit.text = lock ? lock.words : Number.isFinite(limit) ? `${LT('限购')} ${Math.min(bought, limit)}/${limit}` : '';
  k.soldout.visible = soldOut;
  k.badge.visible = badge && !soldOut;
  self.gray = soldOut || lock !== undefined;
  set(k.wealthType, { price, _tip: false });
  k.money.text = ShowPrice(price.cost);
  k.imgPrice.visible = price.cost > 0;
  self.tap = () => choose(trade);
});
cell('ScoreCoin', (k, coin) => {
  k.icon.price = coin;
  k.num.text = ShowCoinStr(owned(coin));
});
/** The currencies of an exchange, each once. */
export const coinsOf = (trades: readonly Trade[]) => [
  ...new Map(trades.flatMap(({ price }) => (price.cost ? [[`${price.coinType}/${price.itemID}`, price]] : []))).values(),
];
