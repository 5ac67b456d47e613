// What rewards come to, and what the tips tell of an item.
import { TplGetItem } from '#gen/tables';
import { EntityItem } from '../logic/entity/EntityItem.ts';
import { GlobalData } from '../logic/GlobalData.ts';
import { type IdCount, Parse2Itm, row } from '../tables/rows.ts';
import { ItemUtils } from './ItemUtils.ts';
import { LT, ToLev } from './StrUtils.ts';

/** An item that was won; the mark tells of what kind the win was. */
export interface Reward extends IdCount {
  mark?: number | undefined;
}
const DEFENCE = 3;
/** Health, attack, defence, accuracy and evasion. */
const OWN_KINDS = [1, 2, DEFENCE, 18, 19];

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
  /** The same as items with their rows. */
  querySrvItems: (told: readonly IdCount[]) => told.map(({ id, cnt }) => ItemUtils.GetItemData({ id, cnt })),
  /** The item of one piece, such as "1001_5"; none for "0". */
  splitAsItem: (piece: string, part = '_') => Parse2Itm(piece, '|', part).map(ItemUtils.GetItemData)[0],
  /** Another one of its kind at its place, for display. */
  cloneItem: ({ dwBaseId, arAffix, arAffixAttr, Location }: EntityItem, changes?: Partial<EntityItem>): EntityItem =>
    Object.assign(new EntityItem(dwBaseId), { arAffix, arAffixAttr, Location }, changes),

  /** The ways to get one, each with what is wanted there. */
  getAccessList: ({ baseInfo }: Pick<EntityItem, 'baseInfo'>) =>
    (baseInfo?.getWay ?? []).flatMap((id) => {
      const way = row(TplGetItem, { id });
      return way ? { ...way, wanted: baseInfo?.id } : [];
    }),
  /** Milliseconds until it expires. */
  getRestExpireT: ({ endtime }: EntityItem) => (endtime - GlobalData.SvrSecs) * 1000,
  /** Whether the player may use it. */
  available: ({ baseInfo, expired }: EntityItem) => !expired && GlobalData.MyLev() >= (baseInfo?.reqLev ?? 0),
  /** What it asks of the player: rebirths, or a level. */
  getLevStr({ baseInfo, equipInfo }: EntityItem) {
    const rebirths = equipInfo?.reqParagLev;
    return rebirths ? rebirths + LT('转') : ToLev(baseInfo?.reqLev ?? 0);
  },
  bound: ({ btBinding }: EntityItem) => btBinding !== 0,

  /** Health, attack and defence of a piece of equipment, as far as its row gives them. */
  getBaseAttrD: ({ equipInfo }: EntityItem): Partial<Record<number, number>> =>
    Object.fromEntries([1, 2, 3].flatMap((kind) => (equipInfo?.attrDic[kind] ? [[kind, equipInfo.attrDic[kind]]] : []))),
  /** Its additional attributes by kind. */
  getAffixAttrD({ arAffix, arAffixAttr }: EntityItem) {
    const sums: Partial<Record<number, number>> = {};
    for (const [i, kind] of arAffix.entries()) if (arAffixAttr[i]) sums[kind] = (sums[kind] ?? 0) + arAffixAttr[i];
    return sums;
  },
  /** All that it has of one kind. Defence is that of its row alone. */
  getAttr(item: EntityItem, kind: number): number {
    if (!item.equipInfo) return 0;
    const own = OWN_KINDS.includes(kind) ? item.equipInfo.attrDic[kind] : 0;
    return (own ?? 0) + (kind === DEFENCE ? 0 : (ItemTool.getAffixAttrD(item)[kind] ?? 0));
  },
};
