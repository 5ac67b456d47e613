// Resources: amounts of the player as he sees them, each with an item that gives its name and pictures.
import { TblItem, TplCoin } from '#gen/tables';
import { GlobalRef } from '#refs';
import { GlobalData } from '../logic/GlobalData.ts';
import { row, rows } from '../tables/rows.ts';
import { FIRST_LORD } from './CardCommand.ts';
import { WealthDefine } from './WealthDefine.ts';

const Types = {
  RTE_NONE: 0,
  RTE_JINBI: 1,
  RTE_YB: 2,
  RTE_JINGYAN: 3,
  RTE_YOUQING: 4,
  RTE_GONGXIAN: 6,
  RTE_JINGJI: 7,
  RTE_KAPAIJINGYAN: 8,
  RTE_ZHAOMU: 10,
  RTE_MINGQIAN: 12,
  RTE_RANKPOINT: 14,
  RTE_NewLordExp: 16,
  RTE_RIJIFEN: 17,
  RTE_SCORE: 18,
  RTE_WARSCORE: 19,
  RTE_XUYUAN: 23,
  RTE_DUANWEIWIN: 24,
  RTE_LINGPAI: 25,
  RTE_SHILONG: 33,
  RTE_SCORE3: 34,
  RTE_KAPAI4: 35,
  RTE_ZHANLING1: 36,
  RTE_KAPAI3: 41,
  RTE_GOLDKEY: 42,
  RTE_SLIVERKEY: 44,
  RTE_PBAOSHI: 48,
  RTE_YUJITIE: 52,
  RTE_LingXiao: 53,
  RTE_LSPoint: 55,
  RTE_GUAGUAcard: 57,
  RTE_XSDLQ: 58,
  RTE_ZlPoint3: 59,
  RTE_ZlPoint4: 60,
} as const;
/** Resources of the kinds of wealth that no row names. */
const UNNAMED: Partial<Record<number, number>> = { 3: 1, 15: 12, 23: 17, 5: 2, 7: 8, 62: 55 };
/** Kinds of wealth that hold the points of the die and the keys of fate, where their rows name none. */
const HELD: Partial<Record<number, number>> = { 54: 61, [Types.RTE_GOLDKEY]: 53, [Types.RTE_SLIVERKEY]: 54 };
const GetResLoaderBase = (resource: number) => row(TplCoin, resource);
const itemOf = (resource: number) => row(TblItem, { id: GetResLoaderBase(resource)?.item ?? 0 });
/** Those that count the points of passes and of the spirit stones, whatever the rows say. */
const POINTS: Partial<Record<number, number>> = {
  [Types.RTE_SCORE]: WealthDefine.WT_DAYSCORE,
  [Types.RTE_WARSCORE]: WealthDefine.WT_WARSCORE,
  [Types.RTE_DUANWEIWIN]: WealthDefine.WT_DW_WINTIME,
  [Types.RTE_SCORE3]: WealthDefine.WT_ZHANLI1,
  [Types.RTE_KAPAI4]: WealthDefine.WT_ZHANLI2,
  [Types.RTE_ZHANLING1]: WealthDefine.WT_XIANSHI_ZL_POINT,
  [Types.RTE_KAPAI3]: WealthDefine.WT_JIANGLI,
  [Types.RTE_LSPoint]: 62,
};
const GetVctType = (resource: number) => POINTS[resource] || row(TplCoin, { id: resource })?.wealth || HELD[resource] || 0;
/** Most are a kind of wealth; features keep some, and the record the rest. */
function held(resource: number) {
  if (resource === Types.RTE_ZHAOMU) return GlobalRef.s_SummonMgr?.ChouKaJiFen;
  if (resource === Types.RTE_NewLordExp) return GlobalRef.EntityLeadroleMgr?.findEntity(FIRST_LORD)?.exp;
  const wealth = resource === Types.RTE_GONGXIAN ? WealthDefine.WT_GONGXIAN : GetVctType(resource);
  return wealth ? GlobalData.CoinRes.GetValue(wealth) : GlobalData.coinCotainer.get(resource);
}

export const ResTypeEm = {
  ...Types,
  /** The most gold that a player may hold. */
  Max_JINBI: 2_000_000_000,

  /** The resource that a kind of wealth counts, 0 for none. */
  GetResType: (wealth: number) => rows(TplCoin, { wealth })[0]?.id ?? UNNAMED[wealth] ?? 0,
  /** The kind of wealth that holds a resource, 0 for none. */
  GetVctType,
  GetResLoaderBase,
  GetResItemID: (resource: number) => GetResLoaderBase(resource)?.item ?? resource,
  GetResItemName: (resource: number) => itemOf(resource)?.name ?? '',
  GetItemNormalIcon: (item: number) => row(TblItem, { id: item })?.icon ?? '',
  GetResItemSmallIconStr: (resource: number) => itemOf(resource)?.smallIcon ?? '',
  GetResSmallIcon: (resource: number) => ResTypeEm.GetResItemSmallIconStr(resource),

  /** How much of it the player has. */
  GetOwnResNum: (resource: number) => (resource > 0 ? Math.max(held(resource) ?? 0, 0) : 0),
  /** Shows where more of it comes from: gold and premium currency have screens of their own. */
  GetResGainTip(resource: number) {
    const shop = resource === Types.RTE_YB ? GlobalRef.s_YBShopMgr : resource === Types.RTE_JINBI ? GlobalRef.s_GoldMgr : undefined;
    const item = ResTypeEm.GetResItemID(resource);
    if (shop) shop.TurnOn();
    else if (item) GlobalRef.GetWayTip?.openID(item);
  },
};
