// What can be paid and given: items, and amounts of the player.
import { TplCoin } from '#gen/tables';
import { ResTypeEm } from '../src/define/ResTypeEm.ts';
import type { Cost } from '../src/render/deals/CostHtml.ts';
import { type AttrPair, parseAttrs, row } from '../src/tables/rows.ts';

/** An item by its id, a resource by its type, or an amount by its kind of wealth. */
export type Goods = { id: number; cnt: number } | { res: number; cnt: number } | { wealth: number; cnt: number };
/** What the client shows as a price. */
export const goodsOf = ({ coinType = 0, itemID = 0, cost: cnt }: Cost): Goods => (coinType ? { res: coinType, cnt } : { id: itemID, cnt });
/** One of the three, the others are 0. */
export interface Sum {
  id: number;
  res: number;
  wealth: number;
  cnt: number;
}
/** Resources with their amounts, as rows have them, or as their text "1_500|2_10". */
export const resources = (money: string | readonly AttrPair[]): Goods[] =>
  (typeof money === 'string' ? parseAttrs(money) : money).map(({ type, value }) => ({ res: type, cnt: value }));

/** Each kind once. Items that stand for a resource count as that, and resources as the wealth that holds them. */
export function sums(goods: readonly Goods[]): Sum[] {
  const all = new Map<string, Sum>();
  for (const { cnt, ...g } of goods) {
    const res = 'res' in g ? g.res : 'id' in g ? (row(TplCoin, { item: g.id })?.id ?? 0) : 0;
    const wealth = 'wealth' in g ? g.wealth : res && ResTypeEm.GetVctType(res);
    const sum = { id: 'id' in g && !res ? g.id : 0, res: wealth ? 0 : res, wealth, cnt };
    const key = `${sum.id}/${sum.res}/${sum.wealth}`;
    const known = all.get(key);
    if (known) known.cnt += cnt;
    else all.set(key, sum);
  }
  return [...all.values()];
}
