// What rewards come to, and what the tips tell of an item.
import { TplGetItem } from '#gen/tables';
import type { EntityItem } from '../logic/entity/EntityItem.ts';
import { GlobalData } from '../logic/GlobalData.ts';
import { type IdCount, Parse2Itm, row } from '../tables/rows.ts';
import { LT, ToLev } from './texts.ts';

export const ItemTool = {
  Parse2Itm,
  /** Each item once, with all that there is of it. */
  sum<I extends IdCount>(items: readonly I[]): I[] {
    const sums = new Map<number, I>();
    for (const item of items) sums.set(item.id, { ...item, cnt: (sums.get(item.id)?.cnt ?? 0) + item.cnt });
    return [...sums.values()];
  },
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
