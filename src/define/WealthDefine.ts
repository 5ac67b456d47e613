// The player's amounts as the server numbers them, and what costs and shops call them.
import { look } from './look.ts';

const itemOf = look({ 1: 701003, 3: 701001, 5: 701002, 7: 701013, 21: 701017, 37: 701005 }, undefined);

/** Among them: experience now and what the next level needs (`EXP`), premium currency (`YB`), contribution to the guild (`GONGXIAN`). */
export const WealthDefine = {
  WT_None: 0, WT_EXP1: 1, WT_EXP2: 2, WT_JINBI: 3, WT_YB: 5, WT_DENGJI: 6, WT_CARDEXP: 7, WT_FEXP: 9, WT_YUANZHENGPOINT: 10,
  WT_JINGJIPOING: 11, WT_LSCORE: 12, WT_JINGSHENDIAN: 13, WT_MINGQIAN: 15, WT_JJ_1: 16, WT_JJ_2: 17, WT_JJ_3: 18, WT_TIANSHUSCORE: 19,
  WT_PREST: 20, WT_DOMAIN: 21, WT_OJINGLI: 23, WT_DAYSCORE: 24, WT_WARSCORE: 25, WT_COIN1: 26, WT_COIN2: 27, WT_COIN3: 28, WT_LIKES: 29,
  WT_XUYUANPOINT: 30, WT_DW_WINTIME: 31, WT_DWLINGPAI: 32, WT_POING6: 33, WT_ZLPOING: 34, WT_CARDREBONE: 35, WT_RANKRED: 36,
  WT_GONGXIAN: 37, WT_SHILONG: 44, WT_ZHANLI1: 45, WT_ZHANLI2: 46, WT_XIANSHI_ZL_POINT: 47, WT_KUAFUPOINT1: 49, WT_PLAYERZHANLING: 50,
  WT_JIANGLI: 51, WT_GONGXUN: 53, WT_DAYTIMES: 54, WT_ZHANLI3: 66, WT_ZHANLI4: 67, WT_YUANZHENGPOING2: 997, WT_MINGGEPOING: 998,
  /** By the short numbers of some tables. */
  getTypeByBaseInfo: look({ 1: 3, 2: 5, 6: 37 }, -1),
  /** The item that shows an amount on icons and in tips. */
  GetResID: (wealth: number) => itemOf(wealth) ?? wealth,
  /** Its picture among those of the interface. */
  GetHBIcon: look({ 3: 'jinbi.png', 5: 'yuanbao.png', 7: 'shengjidan.png', 37: 'gongxun.png' }, undefined),
} as const;

/** Amounts that come with the player's base values, by the field that holds them. */
export const BASE_WEALTH = {
  fund3: WealthDefine.WT_JJ_2, fund4: WealthDefine.WT_JJ_3, experience: WealthDefine.WT_MINGQIAN, shengwang: WealthDefine.WT_PREST,
  xzpoints: WealthDefine.WT_XUYUANPOINT, dwrplayval: WealthDefine.WT_DWLINGPAI, zppoints: WealthDefine.WT_POING6,
  contribution: WealthDefine.WT_GONGXIAN, dwLevel: WealthDefine.WT_DENGJI, i64NowExp: WealthDefine.WT_EXP1,
  i64MaxExp: WealthDefine.WT_EXP2, dwGold: WealthDefine.WT_JINBI, dwZhuGold: WealthDefine.WT_YB, dwFship: WealthDefine.WT_FEXP,
  takeawayVal: WealthDefine.WT_OJINGLI, EPVal: WealthDefine.WT_YUANZHENGPOINT, jjpoints: WealthDefine.WT_JINGJIPOING,
  partnerspirit: WealthDefine.WT_JINGSHENDIAN, fund2: WealthDefine.WT_JJ_1,
} as const;

/** Kinds of wealth by the cost types of the level tables, -1 for none. */
export const NewWealthDefine = { getVctType: look([0, 3, 5, 15, 9, 5, 37, 11, 7, 23, -1, -1, -1, 20, -1], undefined) } as const;

/** Kinds of the shop's tabs. */
export const ShopKindDef = {
  SK_NormalItm: 0, SK_SomePoint: 1, SK_Skill: 2, SK_Fashion: 3, SK_Baoshi: 4, SK_ShiLianTa: 6, SK_YuanZheng: 7, SK_WuJingShiLian: 8,
  SK_LianYu: 9, SK_XiYou: 10,
} as const;
