// What using, opening and selling items comes to. Each gives its result code, and changes nothing when it refuses.
import type { Id } from '#gen/net';
import { TblEquipQiangHua, TblItem, TplSelectBox } from '#gen/tables';
import { ItemEm } from '../src/define/ItemEm.ts';
import { WealthDefine } from '../src/define/WealthDefine.ts';
import { type IdCount, Parse2Itm, row } from '../src/tables/rows.ts';
import { type Item, Refusal } from './Bag.ts';
import type { Me } from './feature.ts';
import { type Goods, resources } from './goods.ts';
import type { Player } from './player.ts';

/** What is in a chest, by the chest's id. */
export const chests = new Map<number, string>();
/** What the use of some items does, in place of giving something. */
export const effects: { of(tpl: TblItem): boolean; run(me: Me, cnt: number, id: number): void }[] = [];

/** What so many draws come to. The prizes take turns, from any place on. */
export const draws = (prizes: readonly IdCount[], times: number, from: number): IdCount[] =>
  prizes.slice(0, times).map((_, n) => {
    const { id, cnt } = prizes[(from + n) % prizes.length]!;
    return { id, cnt: cnt * Math.ceil((times - n) / prizes.length) };
  });

/** A chest gives what is in it; anything else some of its resource, the more the higher its quality. */
export function use(p: Player, i64Id: Id, cnt: number, me: Me): number {
  const item = p.bag.items().get(i64Id);
  const tpl = item && row(TblItem, item.dwBaseID);
  if (!tpl || cnt < 1 || cnt > item.dwCount || p.amount(WealthDefine.WT_DENGJI) < tpl.reqLev) return Refusal.impossible;
  if (item.endtime && item.endtime <= me.now) return Refusal.expired;
  const effect = effects.find(({ of }) => of(tpl));
  if (effect) {
    p.bag.take(item, cnt);
    effect.run(me, cnt, tpl.id);
    return 0;
  }
  const inside = chests.get(tpl.id);
  const gains = inside ? draws(Parse2Itm(inside), cnt, item.dwCount) : [{ res: tpl.getResType || 1, cnt: 100 * cnt * (tpl.quality + 1) }];
  if (!p.hasRoom(...gains)) return Refusal.noRoom;
  p.bag.take(item, cnt);
  p.win(...gains);
  return 0;
}

/** Opens a box for each gift that is picked, by its place in the box. */
export function open(p: Player, box: number, picks: readonly IdCount[]): number {
  const gifts = row(TplSelectBox, box)?.items ?? [];
  const gains = picks.flatMap(({ id: place, cnt }) => {
    const gift = gifts[place];
    return gift && cnt > 0 ? { id: gift.id, cnt: gift.cnt * cnt } : [];
  });
  if (!picks.length || gains.length < picks.length) return Refusal.impossible;
  return p.trade([{ id: box, cnt: picks.reduce((n, { cnt }) => n + cnt, 0) }], gains);
}

/** Equipment brings its price and what was put into it; all else what it melts to. */
function worth({ dwBaseID, histopintenlev = 0, gemstoneID }: Item): Goods[] {
  const { type, sellPrice, meltMat = [], meltItem = [] } = row(TblItem, dwBaseID) ?? {};
  if (!sellPrice) return [...resources(meltMat), ...meltItem];
  if (type !== ItemEm.ItemEm_Wuqi) return resources(meltMat.length ? meltMat : [sellPrice]);
  const spent = histopintenlev ? row(TblEquipQiangHua, dwBaseID)?.[histopintenlev]?.backItem : [];
  return [...resources([sellPrice]), ...(spent ?? []), ...(gemstoneID ? [{ id: gemstoneID, cnt: 1 }] : [])];
}
/** All of them or none. Fragments go by their item id; of all else the answer alone tells what has gone. */
export function sell(p: Player, ids: readonly Id[], counts: readonly number[]): number {
  const sales = ids.flatMap((id, n) => {
    const stack = p.bag.items().get(id);
    const item = stack ?? { i64ItemID: id, dwBaseID: Number(id), dwCount: p.bag.fragments.get(Number(id)) ?? 0 };
    const cnt = counts[n] ?? 0;
    const gains = cnt > 0 && cnt <= item.dwCount ? worth(item).map((gain) => ({ ...gain, cnt: gain.cnt * cnt })) : [];
    return gains.length ? { stack, id: item.dwBaseID, cnt, gains } : [];
  });
  if (sales.length < ids.length || new Set(ids).size < ids.length) return Refusal.impossible;
  for (const { stack, id, cnt } of sales) {
    if (stack) p.bag.takeUntold(stack, cnt);
    else p.bag.remove(id, cnt);
  }
  p.give(...sales.flatMap(({ gains }) => gains));
  return 0;
}
