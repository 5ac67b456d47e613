// What can be paid and given: items, and amounts of the player.
import { TplCoin } from '#gen/tables';
import { Parse2Itm, row } from '../src/tables/rows.ts';
import { ResTypeEm } from '../src/utils/ResTypeEm.ts';

/** An item by its id, or an amount by its kind of wealth. */
export type Goods = { id: number; cnt: number } | { wealth: number; cnt: number };

/** What tables write as resources with their amounts: "1_500|2_10". */
export const resources = (text: string): Goods[] => Parse2Itm(text).map(({ id, cnt }) => ({ wealth: ResTypeEm.GetVctType(id), cnt }));

/** Each kind once. An item that stands for an amount counts as that; items have no wealth. */
export function sums(goods: readonly Goods[]) {
  const all = new Map<string, { wealth: number; id: number; cnt: number }>();
  for (const g of goods) {
    const wealth = 'wealth' in g ? g.wealth : (row(TplCoin, { item: g.id })?.wealth ?? 0),
      id = 'id' in g && !wealth ? g.id : 0,
      known = all.get(`${wealth}/${id}`);
    if (known) known.cnt += g.cnt;
    else all.set(`${wealth}/${id}`, { wealth, id, cnt: g.cnt });
  }
  return [...all.values()];
}
