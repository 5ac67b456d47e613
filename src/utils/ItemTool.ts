// What rewards come to, and what the tips tell of an item.
import type { GemRecord } from '#gen/net';
import { TplGetItem } from '#gen/tables';
import { EntityItem } from '../logic/entity/EntityItem.ts';
import { GlobalData } from '../logic/GlobalData.ts';
import { type IdCount, Parse2Itm, row } from '../tables/rows.ts';
import { LT, ToLev } from './StrUtils.ts';

/** An item that was won; the mark tells of what kind the win was. */
export interface Reward extends IdCount {
  mark?: number | undefined;
}
export const ItemTool = {
  Parse2Itm,
  /** What the server tells of items, as icons take it; with `newList` each item once, with all that there is of it. */
  srv2Client(told: readonly Reward[], newList = false): Reward[] {
    const items = told.map(({ id, cnt, mark }) => ({ id, cnt, mark }));
    if (!newList) return items;
    const once = new Map<number, Reward>();
    for (const item of items) {
      const first = once.get(item.id);
      if (first) first.cnt += item.cnt;
      else once.set(item.id, item);
    }
    return [...once.values()];
  },
  /** A gem of the player's as the bag lists it. */
  GetGemLB: (gem: GemRecord) => ({ ...gem, isGem: true, gemLev: gem.lev, data: new EntityItem(gem.gemitemid, 1, gem.gemonlyid) }),
  /** The ways to get one. */
  getAccessList: ({ baseInfo }: Pick<EntityItem, 'baseInfo'>): TplGetItem[] =>
    (baseInfo?.getWay ?? '').split('_').flatMap((id) => (Number(id) && row(TplGetItem, { id })) || []),
  /** Milliseconds until it expires. */
  getRestExpireT: ({ endtime }: EntityItem) => (endtime - GlobalData.SvrSecs) * 1000,
  /** Whether the player may use it. */
  available: ({ baseInfo, expired }: EntityItem) => !expired && GlobalData.MyLev() >= (baseInfo?.reqLev ?? 0),
  /** What it asks of the player: rebirths, or a level. */
  getLevStr({ baseInfo, equipInfo }: EntityItem) {
    const rebirths = equipInfo?.reqParagLev;
    return rebirths ? rebirths + LT(100722) : ToLev(baseInfo?.reqLev ?? 0);
  },
};
