// What opens when, and the ways that lead to things.
import { TplFuncOpen, TplGetItem } from '#gen/tables';
import { actionOf } from '../../src/define/ActionID.ts';
import { lines, sample } from '../pack.ts';

export const FUNCTIONS = lines(
  'funcID dwOpenLevel funcName funcDesc',
  `
  1 18 公会 与志同道合者并肩作战
  2 7 排行榜 看看谁是天下第一
  5 4 好友 广结天下豪杰
  6 25 稀有商店 商城「稀有」中每日刷新的商品
  7 1 月卡 每日领取元宝
  9 3 商城 各色商品应有尽有
  12 10 日常副本 在试炼中每日获取大量资源
  14 20 爬塔 城中高塔，逐层挑战，越高奖励越好
  15 8 竞技场 与同服主公一较高下
  16 30 世界首领 在首领大厅合力讨伐强敌
  17 28 个人首领 在首领大厅独自挑战强敌
  22 2 每日目标 每天完成目标，领取活跃奖励
  23 32 公会首领 与公会成员一起讨伐
  25 45 公会战 公会之间的较量
  26 1 招募 招揽天下英雄
  28 38 命格 在英雄详情中佩戴，在铜雀台占卜
  31 50 冠军赛 全服最强者的舞台
  33 24 主公培养 在主公页提升主公
  34 42 无尽试炼 在试炼中看你能坚持多少波
  35 36 远征 在试炼中率领英雄远赴他乡
  37 40 宝石副本 在试炼中挑战，赢取宝石
  38 5 合成 三件装备合成一件更高阶的
  39 40 宝石 镶嵌在英雄的装备上
  40 60 跨服天梯 与各服高手对决
  41 50 夺宝 在跨服战场夺取宝物碎片
  42 2 签到 每日签到领好礼
  43 30 祭坛 许下心愿换取英雄
  45 20 宝物转盘 在活动的探宝转盘试试手气
  46 35 高级转盘 在探宝转盘赢取稀有宝物
  47 55 水晶 在王宫共鸣英雄的力量
  48 15 切磋 点击玩家头像，与他比试
  49 50 灵宝 佩戴灵宝，所向披靡
  50 12 成长基金 在福利中投入，越早回报越多
  51 22 悬赏 在征战途中派遣英雄完成委托
  53 50 段位赛 各服高手，逐段晋升
  54 30 过关斩将 限时挑战名将，逐关击败首领
  55 15 录像大厅 回看精彩对决
  56 18 限购礼包 在充值中购买，过时不候
  57 5 合成 三件装备合成一件更高阶的
  58 1 招募 招揽天下英雄
  59 25 稀有商店 商城「稀有」中每日刷新的商品
  60 8 竞技场 与各路主公一较高下
  61 18 公会 与志同道合者并肩作战
  62 10 日常副本 每日获取大量资源
  63 20 爬塔 城中高塔，逐层挑战，越高奖励越好
  64 30 祭坛 许下心愿换取英雄
  65 25 王宫 为英雄升星，献祭多余的英雄
  66 26 铜雀台 主公在此修炼，获得主公经验
  67 55 跨服混战 乱世中的混战
  68 50 跨服战场 各服豪杰汇聚之城
  69 30 英雄回退 在王宫退回培养所用的资源
  70 1 免费招募 每日免费招募英雄
  72 1 招募演武 英雄登场的英姿
  73 11 包子铺 在福利中按时领取一日三餐
  74 33 桃园 逐颗挑战，摘取仙桃
  75 25 时装商店 在英雄列表中为众将换上新装
  76 50 连续占卜 一键占卜命格
  77 28 农场 在征战途中播种收获
  78 34 阵法 在主公页提升全队的阵法
  79 40 VIP首领 VIP专属的强敌
  80 60 命格融合 融合两种命格之力
  81 44 多人首领 全服合力讨伐强敌
  82 20 盲盒 在活动中拆开，有何宝物才见分晓
  85 48 神器 唤醒上古神器
  87 60 武神争霸 争夺武神之名
  90 60 跨服冠军赛 各服冠军的对决
  91 60 跨服首领 合各服之力讨伐
  92 1 宝玉充值 获取宝玉
  93 15 资源找回 在福利中找回昨日错过的资源
  94 45 英雄置换 在王宫置换同阵营的英雄
  95 1 回归礼 欢迎主公归来
  97 1 每日返利 当日充值返利
  98 1 累计返利 累计充值返利
  100 1 活动预告 提前知晓精彩活动
  101 50 护送粮草 押送物资，提防劫匪
  102 1 神秘意见 说说主公的想法
  103 1 专属豪礼 专属好友的礼物
  104 45 诸王之争 问鼎中原
  105 52 组队竞技 二人同心，其利断金
  106 35 农场管家 在农场一键收种
  107 45 公会战报名 为公会出战
  108 45 试炼许愿 心想事成
  109 40 批量招募 不满意可以重来
  110 35 神兵转盘 在探宝转盘赢取神兵
  111 11 包子铺补领 补领错过的包子
  112 20 仓库 在背包中存放贵重物品
  113 26 铜雀台 主公在此修炼，获得主公经验
  114 30 坐骑 在主公页培养，日行千里
  115 36 主公羁绊 在主公页让英雄与主公同心
  116 28 首领大厅 所有首领一览
  117 50 悬赏首领 讨伐悬赏令上的强敌
  119 55 群雄逐鹿 跨服战场汇总
  121 1 功能预告 即将开启的玩法
  122 48 副将 为主将配备副将
  123 6 装备强化 在英雄详情中强化所穿的装备
  125 50 灵饰 佩戴灵饰
  126 48 公会封魔 合力封印妖魔
  127 54 信仰 点亮星宿
  128 58 双城之战 两城之间的较量
  129 58 城池争夺 攻城掠地
  130 20 聚宝盆 在活动中让元宝越攒越多
  132 50 统御 统领三军
  133 52 印章 雕刻印章
  134 60 炼狱塔 强者的试炼
  136 46 助战 助战英雄随时支援
  137 1 系统手册 不懂就看这里
  138 56 神兽 与神兽并肩
  139 60 凶兽岛 登岛讨伐凶兽
  140 58 神兽斗武 让神兽一较高下
  141 60 英雄封印 镌刻英雄之印
  143 40 答题大逃杀 答对的人留到最后
  146 24 夺旗 三人同心，争夺战旗
  147 1 活动提醒 不错过任何活动`,
);
/** Parts of what is told at the same time, and what no way leads to at that level. */
const UNTOLD = ['42', '56', '67', '91', '104', '111', '113', '116', '120', '143', '146'];
/** What a new level tells of, each by one of its entries. */
export const toldAt = (level: number) =>
  FUNCTIONS.filter(
    (f, i) =>
      +f.dwOpenLevel === level && !UNTOLD.includes(f.funcID) && FUNCTIONS.findIndex(({ funcName }) => funcName === f.funcName) === i,
  );
const FURTHER: Record<string, object> = {
  49: { worldLev: 60 },
  60: { idAfterOpen: 4 },
  5: { idAfterOpen: 3 },
  76: { reqVip: 5 },
  79: { reqVip: 3 },
  125: { maxStar: 6 },
  25: { daysOpen: 3 },
  31: { daysOpen: 5 },
};
export const pictureOf = ({ funcName = '' } = {}) => `fun_${funcName}`;
// a stage of 0 would close a function for a player who has passed none
sample(TplFuncOpen, ...FUNCTIONS.map((f) => ({ ...f, enableImg: pictureOf(f), ...FURTHER[f.funcID] })));

/** A building and what is done there share a way: it has the name that comes last. */
const WAYS = new Map(FUNCTIONS.map((f) => [actionOf(+f.funcID), f]));
sample(TplGetItem, ...[...WAYS].map(([id, { funcID, funcName }]) => ({ id, desc: funcName, funid: funcID, showBtn: 1 })));
/** Ways to a thing: the functions that give it. */
export const ways = (...functions: number[]) => functions.map(actionOf).join('_');
