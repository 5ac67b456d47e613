// What can be taken apart: three kinds of things, each with its own rows and its own command.
import type { CardLingShi, Id } from '#gen/net';
import { LingShiTpl, LSqianghuaTpl, TblFairy, TblFairyInten, TblJewel, TblJewelInten } from '#gen/tables';
import { Cmd, EntityItem, GlobalData, GlobalRef, type IdCount, ItemEm, row, rows, sendOnce, set, sorted } from '#kit';

export interface Piece {
  id: Id;
  item: EntityItem;
  level: number;
  /** All that it comes to. */
  gains: readonly IdCount[];
  /** Shows what it is. */
  tell(): void;
}
interface Kind {
  pieces(): readonly Piece[];
  /** Takes them apart, at most so many as one request carries. */
  resolve(ids: Id[]): void;
}
type Raised = Pick<EntityItem, 'dwBaseId' | 'param1'>;
export const treasureGains = ({ dwBaseId, param1 }: Raised) => [
  ...((param1 && row(TblJewelInten, dwBaseId)?.[param1]?.backItem) || []),
  ...(row(TblJewel, dwBaseId)?.backItem ?? []),
];
/** It was fed beyond its level, for which nothing comes back. */
export const hasExp = ({ item: { nparm, baseInfo } }: Piece) => nparm > 0 && baseInfo?.subType === ItemEm.ItemEm_Sub_Lingbao;
export const artifactGains = ({ dwBaseId: id, param1: lev }: Raised) => [
  ...(lev ? (rows(TblFairyInten, { id, lev })[0]?.recastItems ?? []) : []),
  ...(rows(TblFairy, { id })[0]?.meltItems ?? []),
];
export const ornamentGains = ({ baseid, intenlv }: Pick<CardLingShi, 'baseid' | 'intenlv'>) => [
  ...((intenlv && row(LSqianghuaTpl, intenlv)?.qhback) || []),
  ...(row(LingShiTpl, baseid)?.resolve ?? []),
];
/** The least valuable first, and whatever has a level last. */
const byWorth = (pieces: readonly Piece[]) =>
  sorted(
    pieces,
    ({ level }) => Number(level > 0),
    ({ item }) => item.baseInfo?.quality ?? 0,
    ({ item }) => item.equipInfo?.star ?? 0,
    ({ item }) => item.equipInfo?.index ?? 0,
    ({ level }) => level,
  );
/** What lies in stacks is material, and cannot be taken apart. */
const gear = (subType: number, gainsOf: (item: EntityItem) => readonly IdCount[]) =>
  byWorth(
    GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).flatMap((item) => {
      const { subType: its = 0, overlapCount = 0 } = item.baseInfo ?? {};
      const gains = its === subType && overlapCount <= 1 ? gainsOf(item) : [];
      return gains.length
        ? [{ id: item.i64Id, item, level: item.param1, gains, tell: () => GlobalRef.SItemTips.showTips(item, false) }]
        : [];
    }),
  );

/** By the order of their tabs. */
export const KINDS: readonly Kind[] = [
  {
    pieces: () => gear(ItemEm.ItemEm_Sub_Lingbao, treasureGains),
    resolve: (itemids) => sendOnce(Cmd.resolveTreasures, { itemids }),
  },
  {
    pieces: () => gear(ItemEm.ItemEm_Sub_Xianqi, artifactGains),
    resolve: (itemonlyids) => sendOnce(Cmd.resolveArtifacts, { itemonlyids }),
  },
  {
    pieces: () =>
      byWorth(
        GlobalRef.s_Bag.GetLingshiBag().map((info) => {
          const attrs = [info.attr?.baseattr, ...(info.attr?.exattrs ?? [])].flatMap((attr) => attr ?? []);
          const item = set(new EntityItem(info.baseid, 1, info.onlyid), {
            param1: info.intenlv,
            arAffix: attrs.map(({ attrtype }) => attrtype),
            arAffixAttr: attrs.map(({ attrvalue }) => attrvalue),
          });
          return {
            id: info.onlyid,
            item,
            level: info.intenlv,
            gains: ornamentGains(info),
            tell: () => GlobalRef.LingshiTips.Open({ info, infos: item }, false, true, 0, true),
          };
        }),
      ),
    resolve: (fjitms) => sendOnce(Cmd.ornament, { optype: 6, cardoid: 0, fjitms }),
  },
];
export const kindOf = (item: EntityItem) =>
  Math.max(0, [ItemEm.ItemEm_Sub_Lingbao, ItemEm.ItemEm_Sub_Xianqi].indexOf((item.baseInfo?.subType ?? 0) as 2 | 4));
