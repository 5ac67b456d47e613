// The home screen's share of the sample data: which icons there are, and from which level.
import { TplBtnPos } from '#gen/tables';
import { lines, sample } from '#stand/pack';

sample(
  TplBtnPos,
  ...lines(
    'id type order name level func',
    `
    1 2 1 btnFuli 1 福利
    2 2 2 btnChongzhi 1 充值
    8 2 3 btnNewSrv 5 新服活动
    7 2 4 btnLimit 10 限时活动
    11 2 5 btnLuxFC 1 首充豪礼
    12 2 6 btnDayFC 10 每日首充
    60 2 7 btnRebate 1 返利
    5 1 1 btnAddLog 1 登录奖励
    13 1 2 btnChlgBook1 30 挑战书
    17 1 3 btnChlgBook2 30 隐藏首领
    6 1 4 btnZhanLing 10 战令
    9 1 5 btnRise 5 攀登计划
    10 1 6 btnGrowGift 5 成长礼
    15 1 7 btnQiyu 5 奇遇
    70 1 8 btnStrong 20 强者宝藏
    14 1 9 btnAllGift 10 全民抢购
    21 1 10 btnFreeCard 1 免费招募
    22 1 11 btnOption 10 自选招募
    46 1 12 btnNewCard 10 新将登场
    85 1 13 btnNewCards 10 群英荟萃
    16 1 14 btnTurn 20 宝物转盘
    20 1 15 btnFest 10 节日庆典
    69 1 16 btnFest2 10 盛典
    52 1 17 btnHefu 10 合服活动
    58 1 18 btnReturn 1 老友回归
    34 1 19 btnRaceRank 20 限时榜
    33 1 20 btnYBRank 20 消费榜
    36 1 21 btnGodStoneRank 20 神石榜
    38 1 22 btnWishRank 20 许愿榜
    43 1 23 btnFateRank 20 命格榜
    62 1 24 btnMoJinRank 20 秘境榜
    65 1 25 btnQiankunRank 20 乾坤榜
    40 1 26 btnKOI 10 锦鲤
    42 1 27 btnLuckBox 10 幸运宝箱
    77 1 28 btnBlindBox 10 盲盒
    82 1 29 btnScrape 10 刮刮乐
    80 1 30 btnGoldEgg 10 砸金蛋
    78 1 31 btnShake 10 掷骰寻宝
    56 1 32 btnFanPai 10 翻牌
    18 1 33 btnFanPai1 10 翻牌好礼
    71 1 34 btnFateTreasure 20 命格宝藏
    57 1 35 btnYinYang 20 阴阳抉择
    73 1 36 btnFatCat 10 招财猫
    81 1 37 btnJuBaoPen 20 聚宝盆
    74 1 38 btnCangBaoGe 20 藏宝阁
    75 1 39 btnSalable 10 热销
    89 1 40 btnHappyShop 10 欢乐商店
    76 1 41 btnKaoShang 10 犒赏令
    68 1 42 btnHongBao 5 红包
    27 1 43 btnLuckyBag 10 福袋
    30 1 44 btnFateUp 20 命格特惠
    31 1 45 btnCustom 10 定制礼包
    28 1 46 btnLuckGod 10 财神
    29 1 47 btnWorldBoss 30 世界首领
    23 1 48 btnWeekRune 20 兵书周卡
    24 1 49 btnWeekFate 20 命格周卡
    25 1 50 btnWeekGem 20 宝石周卡
    39 1 51 btnWeekEquip 20 装备周卡
    32 1 52 btnWeekAni 20 坐骑周卡
    83 1 53 btnWeekLinShi 20 灵饰周卡
    84 1 54 btnWeekShenBing 20 神兵周卡
    88 1 55 btnWeekDuoBao 20 夺宝周卡
    90 1 56 btnWeekShenShou 20 神兽周卡
    41 1 57 btnZhanLing2 10 限时战令
    54 1 58 btnSzZhanLing 25 时装战令
    87 1 59 btnRobot 20 机关战
    91 1 60 btnGameCenter 10 小游戏
    61 1 61 btnActNotice 1 活动预告
    86 1 62 btnOff 1 线下活动
    53 1 63 btnZSHL 1 专属好礼
    47 1 64 btnVipMM 1 专属客服
    48 1 65 btnShare 1 分享
    55 1 66 btnWebShare 1 邀请好友
    49 1 67 btnFollow 1 关注
    50 1 68 btnFavor 1 收藏
    51 1 69 btnDesk 1 添加桌面
    59 1 70 btnLive 1 直播任务
    63 1 71 btnQQGift 1 礼包
    79 1 72 btnMacBox 1 盒子好礼`,
  ),
);
