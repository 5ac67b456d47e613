// Currencies and common things: what rewards, costs and the bag are made of.

import { TblEffectConfig, TblItem, TplCoin, TplSelectBox } from '#gen/tables';
import { lookOf } from '../../art/things.ts';
import { ActionID } from '../../src/define/ActionID.ts';
import { lines, type Sample, sample } from '../pack.ts';
import { chests } from '../uses.ts';
import { ways } from './functions.ts';

/** Effects of the highest qualities, from red on. */
const RARE = 12000;
sample(TblEffectConfig, ...[4, 5, 6].map((quality) => ({ id: RARE + quality, motion: 'texiao', addBlend: 1 })));

/** Characters that tell apart what is drawn alike, by their looks. */
const signs = new Map<string, string>();
/** Equipment and gems: their stars and levels tell them apart. */
const PLAIN = [1, 23];
/** Whatever looks like something before it carries a character of its name, but for heroes, who are portraits. */
function signed(icon: string, words: string, { quality, type, cardID }: Sample<TblItem>) {
  const look = `${lookOf(icon)} ${quality}`;
  const taken = signs.get(look);
  if (cardID || PLAIN.includes(Number(type)) || /·.$|^[ -~]+$/u.test(icon)) return icon;
  const sign = taken === undefined ? '' : ([...words].find((c) => /\p{Script=Han}/u.test(c) && !taken.includes(c)) ?? '');
  signs.set(look, (taken ?? '') + sign);
  return sign ? `${icon}·${sign}` : icon;
}

/**
 * A thing, drawn by its own name or by the word behind a stroke in it. It belongs to no camp, lies in stacks
 * behind the common things and is not used from its tip, unless told.
 */
export function thing({ name, ...row }: Sample<TblItem> & { name: string }): Sample<TblItem> {
  const [words = '', icon = words] = name.split('/');
  return {
    name: words,
    icon: signed(icon, words, row),
    smallIcon: icon,
    cardCamp: -1,
    overlapCount: 9999,
    order: 500,
    typeName: '道具',
    desc: '乱世之中，自有用处。',
    descLight: row.useFor ? `{c:c59b5e s:24 ${row.useFor}}` : '',
    effID: Number(row.quality) > 3 ? RARE + Number(row.quality) : 0,
    ...row,
  };
}

/** By resource type; what has no place of its own among the player's values is kept by type. */
const CURRENCIES = lines(
  'id item name wealth quality useFor',
  `
  1 701001 铜钱 3 1 培养英雄与装备的基本花费
  2 701002 元宝 5 3 通行天下的贵重货币
  3 701003 经验 1 1 提升等级
  4 701004 友情点 9 1 好友互赠，可用于友情招募
  6 701005 公会贡献 37 2 学习公会技能，兑换公会商品
  7 701007 竞技积分 11 2 在竞技商店兑换奖励
  8 701013 英雄经验 7 1 提升英雄等级
  10 701010 招募积分 0 3 积满后可换取指定英雄
  12 701012 命钱 15 2 占卜所得，在命格商店兑换奖励
  14 701014 段位积分 0 2 段位赛的战绩
  16 701016 主公经验 0 2 提升主公的等级
  17 701018 精力 23 1 派遣英雄完成悬赏的花费
  18 701031 日常积分 24 1 完成每日目标所得
  19 701021 战功 25 2 征战所得的功勋
  23 701015 许愿点 30 3 在祭坛许愿的花费
  24 701022 段位胜场 31 2 段位赛的胜利次数
  25 701023 令牌 32 2 武神坛竞猜所用
  33 701024 石龙鳞 44 3 供奉石龙的信物
  34 701063 虎贲积分 45 2 提升战令等级
  35 701064 龙骧积分 46 2 提升战令等级
  36 701061 烽火积分 47 2 提升烽火战令等级
  41 701062 自选积分 51 2 提升自选战令等级
  42 701029 金钥匙 0 3 开启命运宝藏的上层
  44 701030 银钥匙 0 2 开启命运宝藏的下层
  48 701043 宝玉 0 3 兑换稀有宝石
  51 701051 犒赏令 58 2 完成犒赏任务所得
  52 701052 御祭帖 0 2 参加御祭的凭证
  53 701053 凌霄币 0 3 在幸运商店兑换奖励
  54 701054 骰子积分/touzi6 0 2 掷骰所得，达到要求可领取奖励
  55 701055 灵饰点 62 2 兑换灵饰
  57 701057 刮刮卡 0 1 刮开有惊喜
  58 701058 灵气 0 2 在凶兽岛讨伐凶兽所得，积满可开启每日宝箱
  59 701059 战令积分_三 66 2 提升战令等级
  60 701060 战令积分_四 67 2 提升战令等级
  61 701006 公会资金 0 2 提升公会等级
  62 701017 领地声望 21 2 扩张领地所需的声望
  63 701020 阅历 20 2 英雄升阶所需的见识
  64 701019 天梯积分 12 2 挑战跨服天梯所得，在跨服商店兑换奖励
  65 701032 回归积分 50 2 提升回归战令等级
  66 701025 征战积分 0 2 在夺宝、夺旗与凶兽岛的商店兑换奖励
  67 701026 将魂 0 3 献祭英雄所得，在献祭商店兑换奖励
  68 701027 战令积分 34 2 提升战令等级
  69 701028 将星 0 3 兑换稀有英雄
  70 701065 砸蛋积分 0 2 砸金蛋所得，在砸蛋积分商店兑换奖励`,
);
/** Where currencies come from; the others are won in an event, and show on its page. */
const WAYS: Readonly<Record<string, string>> = {
  铜钱: `${ActionID.Campaign}_${ways(12, 9)}`,
  元宝: `${ActionID.Recharge}_${ways(22)}`,
  宝玉: String(ActionID.Recharge),
  经验: String(ActionID.Campaign),
  英雄经验: `${ActionID.Campaign}_${ways(12)}`,
  阅历: String(ActionID.Campaign),
  公会资金: ways(1),
  日常积分: ways(22),
  主公经验: ways(12, 113),
  征战积分: ways(41, 146, 139),
  友情点: ways(5),
  公会贡献: ways(1),
  竞技积分: ways(15, 105),
  天梯积分: ways(40),
  段位积分: ways(53),
  段位胜场: ways(53),
  招募积分: ways(26),
  许愿点: ways(43),
  命钱: ways(113),
  将魂: ways(65),
  令牌: ways(87),
  灵气: ways(139),
  战功: ways(146, 129),
  精力: String(ActionID.Campaign),
};
sample(TplCoin, ...CURRENCIES.map(({ id, name, item, wealth }) => ({ id, name, item, wealth })));
sample(
  TblItem,
  ...CURRENCIES.map(({ item, name, quality, useFor }, order) =>
    thing({
      id: item,
      name,
      quality,
      useFor,
      type: 9,
      typeName: '货币',
      order,
      getWay: WAYS[name] ?? '',
    }),
  ),
);

/** What the crystal's bonus takes. */
export const CRYSTAL = 400163;
/** Things that features ask for by their ids, and what else a bag holds. */
const THINGS = lines(
  'id name type quality useFor',
  `
  206001 小还丹 2 0 恢复少量精力
  206002 回春丹 2 1 恢复大量精力
  206003 九转金丹 2 3 精力尽复
  206004 挑战令 21 1 竞技场额外挑战一次
  206005 改名帖 21 2 为主公更换姓名
  206006 练兵手册 2 1 使用后获得英雄经验
  206007 兵法残卷 2 2 使用后获得大量英雄经验
  206033 转盘令 21 1 转动宝物转盘
  206034 高级转盘令 21 3 转动高级转盘
  206038 回溯丹 21 3 英雄回退的花费
  206058 英雄礼盒 14 3 打开可得英雄碎片
  206087 宝石精华 21 2 在宝石商店兑换宝石
  206110 夺宝令 21 1 额外夺宝一次
  206116 神兵转盘令 21 4 转动神兵转盘
  206150 体力丹 21 1 恢复5点夺宝体力
  207000 续命灯/丹 21 3 远征中救回倒下的英雄
  207001 必胜符/令 21 3 远征中不战而胜一次
  207012 高级招募令 21 3 高级招募一次
  207013 许愿签/令 21 3 在祭坛许愿一次
  207014 许愿灯/花 21 3 在祭坛许愿一次
  207015 招募令 21 2 普通招募一次
  207021 急行军令 21 2 立即获得两小时的挂机收益
  207044 免战牌 21 2 使用后不受他人抢夺
  207068 祈福香/灵魄 21 2 点亮信仰的祭品
  207076 普通刻刀/刻刀石 21 2 雕刻印章的工具
  207077 精细刻刀/刻刀石 21 3 雕刻更好的印章
  207078 大师刻刀/刻刀石 21 4 雕刻最好的印章
  400042 灵宝置换符 21 3 置换灵宝的花费
  400045 灵宝精魄 21 4 置换珍稀灵宝的花费
  400101 精铁矿石 21 1 强化装备的材料
  400102 玄铁矿石 21 2 突破装备的材料
  400103 陨铁矿石 21 3 突破神兵的材料
  400105 洗练石 21 2 洗练符文的材料
  400106 刻刀石 21 3 雕琢宝石的材料
  400107 升阶丹 21 2 英雄升阶的材料
  400108 精元石 21 3 飞升的材料
  400109 灵饰碎玉 21 2 强化灵饰的材料
  400110 印泥/印章 21 2 雕刻印章的材料
  400111 神器灵魄 21 4 唤醒神器的材料
  400112 仙草/种子 21 2 喂养坐骑
  400117 虎符 21 4 统御三军的信物
  400118 探宝铲 21 1 在藏宝阁中探宝一次
  400119 金锤/锤子 21 2 敲开金蛋
  400126 刷新令 21 2 刷新一次悬赏的订单
  400163 水晶原石/水晶 21 3 提升水晶加成的材料
  430000 探宝令 21 3 在命运宝藏中探宝一次
  430001 命运金钥匙/金印 21 3 开启命运宝藏
  430002 命运银钥匙/印 21 2 开启命运宝藏
  430006 幸运匣钥/印 21 3 打开幸运宝匣
  430008 骰子/touzi5 21 2 掷一次骰子
  500001 木宝箱 14 0 打开可得铜钱与材料
  500002 青铜宝箱 14 1 打开可得材料
  500003 白银宝箱 14 2 打开可得稀有材料
  500004 黄金宝箱 14 3 打开可得珍稀奖励
  500005 装备宝箱 26 2 随机获得一件装备
  500006 神装宝箱 26 4 随机获得一件神装
  500007 宝石宝箱 26 3 随机获得一颗宝石
  500011 名将自选箱 15 4 任选一名英雄
  500012 宝石自选箱 15 3 任选一颗宝石
  500013 符文自选箱 15 3 任选一个符文
  500014 材料自选箱 15 2 任选一份材料
  500015 百宝自选箱 15 4 任选一只自选箱或宝箱
  500021 密信 31 1 任务物品，须交给收信人
  500022 军旗 31 1 任务物品，收集齐后可交付
`,
);
const USED: Record<string, string> = { 2: '使用', 14: '打开', 15: '选择', 26: '打开' };
const TYPE_NAMES: Record<string, string> = { 2: '丹药', 14: '宝箱', 15: '自选宝箱', 21: '材料', 26: '随机宝箱', 31: '任务物品' };
/** The resource that a thing gives when it is used; gold, where nothing is told. */
const GIVES: Record<string, number> = { 206001: 17, 206002: 17, 206003: 17, 206006: 8, 206007: 8 };
/** Shovels, hammers, keys and dice, common chests, and what quests hand out: the shop does not sell them. */
const NOT_SOLD = /^(40011[89]|4300..|50000[1-36]|500015|50002.)$/;
/** Targets and their chests bring these, too. */
const FROM_TARGETS = /^(206004|206006|207012|207013|207015|400101|400107|500003|500004)$/;
/** The box whose gifts are chosen from a list. */
const LISTED = '500014';
/** Small pictures that the client asks for by the names of their files. */
const FILES: Record<string, string> = { 207021: 'sicon_10496' };
sample(
  TblItem,
  ...THINGS.map((t, order) => {
    const useStr = USED[t.type];
    return thing({
      ...t,
      order,
      typeName: TYPE_NAMES[t.type]!,
      getWay: ways(...(FROM_TARGETS.test(t.id) ? [22] : []), ...(NOT_SOLD.test(t.id) ? [] : [9])),
      getResType: GIVES[t.id] ?? 0,
      subType: t.id === LISTED ? 1 : 0,
      ...(FILES[t.id] && { smallIcon: FILES[t.id] }),
      ...(useStr && { useStr, canBatch: t.type === '14' ? 0 : 1, maxCnt4Batch: 999, redDot2Use: 1, redDotLev: 1, vault: 1 }),
      ...(t.type === '21' && {
        canMelt: 1,
        canSold: 1,
        sellPrice: `1_${100 * (+t.quality + 1)}`,
        meltMat: `1_${100 * (+t.quality + 1)}`,
        vault: 1,
      }),
    });
  }),
);
sample(
  TplSelectBox,
  { id: 500011, items: '10100105_1|10200105_1|10300105_1|10400105_1' },
  { id: 500012, items: '230005_1|230105_1|230205_1|230305_1' },
  { id: 500013, items: '800001_1|800002_1|800005_1' },
  { id: 500014, items: '400101_20|400102_10|400103_3|400105_5|400106_3|400107_10' },
  { id: 500015, items: '500011_1|500012_1|500013_1|500014_2|500001_20|500002_10|500003_5|500004_2|500005_3|500006_1|500007_2' },
);
for (const [id, inside] of Object.entries({
  206058: '20200903_5|20200604_3|20200305_1',
  500001: '701001_2000|400101_3',
  500002: '400101_5|400102_2|400107_2',
  500003: '400103_1|400105_3|400106_1',
  500005: '110011_1|111011_1|112021_1|113021_1',
  500006: '110041_1|111041_1|112041_1|113041_1',
  500007: '230005_1|230105_1|230205_1|230305_1',
}))
  chests.set(Number(id), inside);
