// What draws from a pool cost: the client shows it by these rules, and the stand-in server takes it by them.
import type { TblSummon } from '#gen/tables';
import { LotteryType } from '../../define/ActivityDefine.ts';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { GlobalID } from '../../logic/GlobalData.ts';
import { type Cost, costOf } from '../deals/CostHtml.ts';

export const TEN = 10;
/** The most that one request draws. */
const MOST = 100;
/** Global value: ten draws on the summon screen in premium currency. Everywhere else ten cost ten times as much as one. */
const PRICE_OF_TEN = 269;
const SUMMONS: readonly number[] = [LotteryType.SP_BASIC, LotteryType.SP_ADV];
/** Global values: what is bought with each draw that premium currency pays. */
const BONUS = 408;
const BONUS_COUNT = 409;

/** What so many draws may be paid with: an item, and the currency that takes its place. Some pools have a second item, which goes first. */
export function drawPrices({ type, itemCost, itemCost2, srcCost }: TblSummon, times: number, affords: (cost: Cost) => boolean) {
  const [item, rarer] = [itemCost, itemCost2].map((one) => one && { ...costOf(one), cost: one.cnt * times });
  const ownPrice = times > 1 && srcCost?.type === ResTypeEm.RTE_YB && SUMMONS.includes(type);
  const one = ownPrice ? GlobalID.getVal(PRICE_OF_TEN) / TEN : (srcCost?.value ?? 0);
  return { item: rarer && affords(rarer) ? rarer : item, coin: srcCost && { ...costOf(srcCost), cost: one * times } };
}
/** Of both prices the one that is paid. */
export function drawCost(pool: TblSummon, times: number, affords: (cost: Cost) => boolean): Cost | undefined {
  const { item, coin } = drawPrices(pool, times, affords);
  return coin && !(item && affords(item)) ? coin : item;
}
/** As many draws at once as there are means and places for: for the pool's item, else for premium currency, each at a tenth of the price of ten. */
export function mostDraws(pool: TblSummon, places: number, owned: (cost: Cost) => number) {
  const { item, coin } = drawPrices(pool, TEN, () => false);
  for (const ten of [item, coin]) {
    const price = ten && { ...ten, cost: ten.cost / TEN };
    const times = price ? Math.min(MOST, places, Math.floor(owned(price) / price.cost)) : 0;
    if (price && times > 0) return { times, cost: { ...price, cost: times * price.cost } };
  }
  return undefined;
}
/** What comes with so many draws for premium currency. */
export const drawBonus = (times: number) => ({ id: GlobalID.getVal(BONUS), cnt: GlobalID.getVal(BONUS_COUNT) * times });
