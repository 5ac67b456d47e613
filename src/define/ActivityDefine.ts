// Events: their numbers, counters and commands.

/** Main ids of events: `mainID` of their rows, `mainid` of their commands. */
export const ActivityDefine = {
  AD_FULI: 1, AD_LIMIT: 2, AD_MERAGESVR: 3, AD_KAIFU: 4, AD_PANSHENG: 5, AD_PANSHENG2: 6, AD_LIMITBUY: 7, AD_LIMITZL: 8, AD_FULU: 9,
  AD_FEST: 11, AD_CHOOSELOTTERY: 12, AD_WEEKBOOK: 13, AD_WEEKMINGGE: 14, AD_WEEKBAOSHI: 15, AD_FUDAI: 17, AD_WBOSS: 18, AD_LUCKYGOD: 19,
  AD_MINGGEUP: 20, AD_CUS: 21, AD_WeekCardLinShi: 22, AD_PAYYBRANK: 23, AD_XUNXIAN: 24, AD_ZHUBAORANK: 26, AD_XUYUANRANK: 28,
  AD_WeekCardShenBing: 29, AD_KOIAC: 30, AD_ZL3: 31, AD_ZBRANK: 32, AD_SOMENEWCARD: 34, AD_SHIZHUANG: 36, AD_ZIXUANFANPAI: 37,
  AD_SMXUANZE: 38, AD_MOJINRANK: 39, AD_CHOOSEZL: 40, AD_QIANKUN: 41, AD_MIRRORZL: 43, AD_HONGBAO: 44, AD_FEST3: 45, AD_JJCRANK: 46,
  AD_MINGYUNBAOZANG: 47, AD_FEIMAO: 48, AD_CANGBAOGE: 49, AD_KAOSHANG: 50, AD_TykBox: 51, AD_Shake: 52, AD_GoldEgg: 53,
  AD_WeekCardDuoBao: 54, AD_WeekShenShou: 55,
} as const;

/** What the shared counter of the rotating events counts (13.50). */
export const ACMainIDType = {
  ACMainIDType_CPLAN: 1, ACMainIDType_DIANJIANG: 2, ACMainIDType_DIANSHICHENGJING: 3, ACMainIDType_LEVSTAR: 4,
  ACMainIDType_ALLPEOPLE_GIFT: 5, ACMainIDType_LOOPZHENGZHAN: 6, ACMainIDType_LOOPQFIGHT: 7, ACMainIDType_LOOPXS: 8,
  ACMainIDType_LOOPYUANZHENG: 9, ACMainIDType_LIMIT_ZHANLING: 10, ACMainIDType_LIMIT_BACK: 11, ACMainIDType_MUCHBETTER: 18,
  ACMainIDType_LOOPREFRESH: 21, ACMainIDType_RACETIMES: 22, ACMainIDType_SWEEPTIME: 23, ACMainIDType_FATETIMES: 24,
  ACMainIDType_ZJYJGOAL: 61, ACMainIDType_XIANSHIRANK_ZHAOMU: 92, ACMainIDType_XIANSHIRANK_LIEMING: 93,
  ACMainIDType_XIANSHIRANK_WUXUE: 94, ACMainIDType_XIANSHIRANK_XUYUAN: 95, ACMainIDType_XIANSHIRANK_ZHUGONG: 96,
  ACMainIDType_XIANSHIRANK_ZHUANGBEI: 97, ACMainIDType_XIANSHIRANK_BINGFA: 98,
} as const;

/** What a rewarded advertisement is watched for. */
export const AdvertTypeDefine = {
  ATD_FREE_SUMMON: 0, ATD_MX: 1, ADT_DAYTASK: 2, ATD_JINGBI: 3, TDT_ZHENGZHANPRIZE: 4, ADT_GUOGUAN: 5,
} as const;

/** Pools of the summon, `choukatype` of 3.62. */
export const LotteryType = {
  SP_POINT: 0, SP_YOUQING: 1, SP_BASIC: 2, SP_ADV: 3, LS_WEI: 13, LS_SHU: 14, LS_WU: 15, LS_QUN: 16, LS_YY: 17, SEL_WEI: 44, SEL_SHU: 45,
  SEL_WU: 46, SEL_QUN: 47, WANTED: 49, RARE: 57, WANTED_YY: 99, LUCKY_LOW: 97, LUCKY_HIGH: 98,
} as const;

/** Races that end at a time of their own. */
export const DefTimerEndKind = {
  DK_ZW: 0, DK_ZB: 1, DK_ZhuBaoStone: 2, DK_XuYuan: 3, DK_YBCost: 4, DK_MoJin: 5, DK_QianKun: 6, DK_MGKoi: 7, DK_MerageSvr: 8,
} as const;
