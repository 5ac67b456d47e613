// Functions that open by and by, and the buttons of events on the home screen.

/** Keys of the function table; 0 stands for a function that is always open. */
export const FunctionID = {
  FID_Clan: 1, FID_Rank: 2, FID_HaoYou: 5, FID_Shenmishangdian: 6, FID_Yueka: 7, FID_Shangdian: 9, FID_RiChangIns: 12, FID_Shilianta: 14,
  FID_JingjiChang: 15, FID_WBoss: 16, FID_RBoss: 17, FID_RTable: 21, FID_RiChangTask: 22, FID_CBoss: 23, FID__CBattle: 25, FID_Chouka: 26,
  FID_Yunshi: 28, FID_Guanjunsai: 31, FID_Lord: 33, FID_WuJing: 34, FID_YuanZheng: 35, FID_GemIns: 37, FID_Hecheng: 38, FID_SysGem: 39,
  FID_KuafuLadder: 40, FID_Kuafutianti: 40, FID_Grab2: 41, FID_Qiandao: 42, FID_Xuyuan: 43, FID_BasicZhuanpan: 45, FID_HiLevZhuanpan: 46,
  FID_Shuijing: 47, FID_Qiecuo: 48, FID_Lingbao: 49, FID_Jijin: 50, FID_XS: 51, FID_Chaofan: 53, FID_Tiaozhanshu: 54, FID_Records: 55,
  FID_Xianshishangdian: 56, FID_Com: 57, FID_RKZhaoHuan: 58, FID_RK_Shenmishangdian: 59, FID_RKRace: 60, FID_RKClan: 61, FID_RKIns: 62,
  FID_RKShilianta: 63, FID_RKXuanyuan: 64, FID_RKGongdian: 65, FID_TongQueTai: 66, FID_RKRift: 67, FID_RKCS: 68, FID_Huitui: 69,
  FID_Shilian: 70, FID_SAni: 72, FID_Baozi: 73, PEACH: 74, FID_FashionS: 75, FID_Fengkuangxuyuan: 76, FID_Nongchang: 77, FID_Zhenfa: 78,
  FID_VBoss: 79, FID_Yunshironghe: 80, FID_MBoss: 81, FID_Graph: 81, FID_Manghe: 82, FID_Xianqi: 85, FID_WGOD: 87, FID_Kuafuguanjun: 90,
  FID_KuafuBoss: 91, FID_JADECHARGE: 92, FID_Ziyuanzhaohui: 93, FID_Yingxiongzhihuan: 94, FID_Huigui: 95, FID_CGOD: 96,
  FID_DVFanliDay: 97, FID_DVFanliAll: 98, FID_SZ: 99, FID_Huodongyugao: 100, FID_Junxu: 101, FID_Shenmiyijian: 102,
  FID_Shouqzhuanshu: 103, FID_zhuwang: 104, FID_Zudui: 105, FID_Nongchangquanshou: 106, FID_Nongchangquanzhong: 106,
  FID_shilianxuyuan: 108, FID_CRAZYSUMMON: 109, FID_Sbzhuanpan: 110, FID_BaoZiPu: 111, FID_Cangku: 112, FID_Xiulian: 113, FID_zuoqi: 114,
  FID_zhugongjiban: 115, FID_Bossrukou: 116, FID_RewardBoss: 117, FID_AutoSaf: 118, FID_QXZL: 119, FID_SMTX: 120, FID_FunPre: 121,
  FID_FuJiang: 122, FID_ZhuangBeiQiangHua: 123, FID_ShanHeSheJiTu: 124, FID_LingShi: 125, FID_FM: 126, FID_XinYang: 127, FID_Qdrq: 128,
  FID_Yxzz: 129, FID_JuBaoPen: 130, FID_GXHJ: 131, FID_TongYu: 132, FID_YZ: 133, FID_LianYu: 134, FID_ZhuZhan: 136, FID_ShouCe: 137,
  FID_beast: 138, FID_XiongShouDao: 139, FID_beastfight: 140, FID_cardSeal: 141, FID_ChiJi: 143, FID_FightFlag: 146, FID_GeCao: 146,
  FID_NoticeEvent: 147,
} as const;

/** Entry buttons of the home screen, as `SetButtonStateMainLay` takes them. */
export const ButtonIdDefine = {
  BID_Fuli: 1, BID_Chongzhi: 2, BID_7DayLogin: 5, BID_NorZhanLing: 6, BID_XianShiHuoDong: 7, BID_XinFu: 8, BID_Rise: 9,
  BID_ChengZhangGift: 10, BID_HaoHuaChongZhi: 11, BID_RiChong: 12, BID_TiaoZhanShu: 13, BID_QuanMingGift: 14, BID_Qiyu: 15,
  BID_ZhuanPan: 16, BID_CHLG2: 17, BID_FanPai: 18, BID_Fest: 20, BID_FreeChouKa: 21, BID_ZiXuanChouKa: 22, BID_Zhouka_Shenshi: 23,
  BID_Zhouka_LieMing: 24, BID_Zhouka_Baoshi: 25, BID_FuDai: 27, BID_LuckGod: 28, BID_Shijieboss: 29, BID_LieMingUp: 30, BID_CusAct: 31,
  BID_ZhouKaAni: 32, BID_YBCostRank: 33, BID_XianShiBang: 34, BID_ShenShiCostRank: 36, BID_KF_XuYuanRank: 38, BID_Zhouka_Equip: 39,
  BID_KOI: 40, BID_XianshiZhanling2: 41, BID_Tong: 42, BID_KF_LieMingRank: 43, BID_NewCard: 46, BID_VipMM: 47, BID_FenXiang: 48,
  BID_GuanZhu: 49, BID_MyFavor: 50, BID_AddToDesk: 51, BID_HeFuAC: 52, BID_ZhuanShuHaoLi: 53, BID_SzZhanling: 54, BID_WebShare: 55,
  BID_ZiXuanFanPai: 56, BID_YYZuanZe: 57, BID_PSsion: 58, BID_ZhiBo: 59, BID_FanLi: 60, BID_ActNotice: 61, BID_KF_MoJin: 62,
  BID_SQ_Gift: 63, BID_KeFu: 64, BID_QianKunRank: 65, BID_HongBao: 68, BID_Fest23: 69, BID_QiangZheBaoZang: 70, BID_MINGYUNBAOZANG: 71,
  BID_ZHAOCAIMAO: 73, BID_CANGBAOGE: 74, BID_SALABLE: 75, BID_KAOSHANGLING: 76, BID_TykBox: 77, BID_Shake: 78, BID_MacBox: 79,
  BID_GoldEgg: 80, BID_JuBaoPen: 81, BID_Scrape: 82, BID_WeekCard_LinShi: 83, BID_WeekCard_ShenBing: 84, BID_BtnNewCards: 85,
  BID_BtnOff: 86, BID_BtnRobot: 87, BID_WeekCard_duobao: 88, BID_HappyShop: 89, BID_WeekCard_shenshou: 90, BID_GameCenter: 91,
} as const;
