// Heroes of all camps and jobs, with their skills and what makes them grow.
import { TblCard, TblSkill, TplAttrtype } from '#gen/tables';
import { model } from '../models.ts';
import { lines, sample, upTo } from '../pack.ts';
import { type Art, artsOf } from './arts.ts';

/** Camps: 0 魏, 1 蜀, 2 吴, 3 群, 4 阴, 5 阳, 6 混沌. Jobs: 0 shield, 1 warrior, 2 mage, 3 support. */
export const HEROES = lines(
  'sign name camp job born title small great',
  `
  1001 荀彧 0 2 5 王佐之才 举荐 驱虎吞狼
  1002 司马懿 0 2 5 隐世谋主 韬光养晦 鹰视狼顾
  1003 张辽 0 1 5 合肥之胆 急袭 威震逍遥津
  1004 典韦 0 0 4 帐前猛士 掷戟 死守宛城
  1005 夏侯惇 0 1 4 独眼将军 怒目 拔箭啖睛
  1006 甄姬 0 3 4 洛水佳人 凌波微步 翩若惊鸿
  1007 郭嘉 0 2 4 军中奇佐 密计 遗书定辽东
  1008 许褚 0 0 3 虎侯 赤膊上阵 裸衣斗马超
  1009 曹仁 0 0 3 铁壁将军 坚守 金锁之阵
  2001 关羽 1 1 5 美髯公 拖刀计 水淹七军
  2002 诸葛亮 1 2 5 卧龙先生 羽扇轻挥 借东风
  2003 赵云 1 1 5 常山银枪 枪出如龙 七进七出
  2004 张飞 1 0 4 燕人 断喝 喝断当阳桥
  2005 马超 1 1 4 锦马超 突骑 西凉铁蹄
  2006 黄忠 1 1 4 老将军 连珠箭 百步穿杨
  2007 黄月英 1 3 4 巧手才女 机关弩 木牛流马
  2008 魏延 1 1 3 汉中太守 冲锋 子午奇谋
  2009 关平 1 0 3 少将军 护父 父子同心
  3001 周瑜 2 2 5 美周郎 抚琴 火烧赤壁
  3002 孙尚香 2 1 5 江东郡主 弯弓 箭如飞凰
  3003 孙策 2 1 5 小霸王 冲阵 横扫江东
  3004 陆逊 2 2 4 书生都督 藏锋 火烧连营
  3005 甘宁 2 1 4 锦帆将军 铃响 百骑劫营
  3006 大乔 2 3 4 乔家长女 清歌 江畔月明
  3007 小乔 2 2 4 乔家次女 采莲 东风花舞
  3008 太史慈 2 1 3 信义之士 快箭 北海突围
  3009 周泰 2 0 3 金疮将军 忍痛 浴血护主
  4001 吕布 3 1 5 温侯 方天画戟 辕门射戟
  4002 貂蝉 3 3 5 拜月佳人 轻舞 连环妙计
  4003 华雄 3 0 4 西凉骁将 挥刀 镇守汜水关
  4004 公孙瓒 3 1 4 白马将军 追击 白马冲阵
  4005 袁绍 3 2 4 四世三公 聚众 万箭齐发
  4006 蔡文姬 3 3 4 塞外才女 悲歌 胡笳十八拍
  4007 颜良 3 1 3 河北名将 斩旗 河北先锋
  4008 文丑 3 0 3 河北名将 断后 延津截杀
  5001 张角 4 2 5 大贤良师 唤雷 黄天当立
  5002 董卓 4 0 5 祸国太师 横征暴敛 火焚洛阳
  5003 贾诩 4 3 5 算无遗策 离间 借刀杀人
  6001 左慈 5 2 5 乌角先生 幻影 掷杯化鹤
  6002 华佗 5 3 5 当世神医 银针 妙手回春
  6003 皇甫嵩 5 0 5 汉室柱石 列阵 长社火攻
  7001 管辂 6 2 5 神卜 卜卦 改命延寿
  7002 司马徽 6 3 5 水镜先生 识人 水镜照心`,
).map((h) => ({
  ...h,
  sign: +h.sign,
  camp: +h.camp,
  job: +h.job,
  born: +h.born,
  quality: +h.born - 1,
  last: { 3: 6, 4: 10, 5: 15 }[h.born]!,
}));
/**
 * The element type after the conversion above, so sign, camp, job, born, quality and last are
 * numbers, and the rest stay strings. A new row needs born 3, 4 or 5, because last is looked up by
 * it.
 */
type Hero = (typeof HEROES)[number];

/** A hero has a row for each star, from the one it is found with. */
export const heroId = (sign: number, star: number) => sign * 100 + star;
/** The item that stands for a hero. */
export const heroItem = (id: number) => 10000000 + id;

/**
 * Indexed by the job number of a hero, so the order must stay as it is. The factors scale the base
 * values in attrs; small and great begin the effect texts of the first two skills.
 */
const JOBS = [
  { role: '前排承伤', hp: 1.5, attack: 0.8, armour: 1.4, speed: 0.9, small: '嘲讽敌人，自身减伤', great: '震慑敌方前排，并护住全队' },
  { role: '单体爆发', hp: 1.1, attack: 1.2, armour: 1, speed: 1.1, small: '重击一名敌人', great: '连续斩击敌方单体，击倒时再战一次' },
  { role: '群体输出', hp: 0.9, attack: 1.3, armour: 0.8, speed: 1, small: '攻击敌方后排', great: '攻击敌方全体，有机会使其灼烧' },
  { role: '治疗增益', hp: 1, attack: 0.9, armour: 1, speed: 1.2, small: '治疗生命最低的同伴', great: '治疗我方全体，并提升攻击' },
] as const;
/** Attributes of a job, as the tables write them. */
export const attrs = (job: number, scale: number) => {
  // 关羽 as he is found has job 1 and scale 1 + (4 + 5) / 10 = 1.9, which gives
  // 1_1881|2_251|3_114|4_84. The number before each underscore is the enum of ATTRS below.
  // growth.ts calls this with scales under 0.1, where rounding weighs much more.
  const { hp, attack, armour, speed } = JOBS[job]!;
  return [
    `1_${Math.round(900 * hp * scale)}`,
    `2_${Math.round(110 * attack * scale)}`,
    `3_${Math.round(60 * armour * scale)}`,
    `4_${Math.round(40 * speed * scale)}`,
  ].join('|');
};

/** Talents, and skills of those who come to assist: two suit each job. */
const talentsFor = (job: number) => [800 + 2 * job, 801 + 2 * job];
/**
 * Only the parity of the job counts: jobs 0 and 2 share 820 and 821, jobs 1 and 3 share 822 and
 * 823. The cards below use them for camp 6 alone.
 */
const assistsFor = (job: number) => [820 + 2 * (job % 2), 821 + 2 * (job % 2)];

/**
 * Both the cap in skillsAt and the number of rows written for each skill, so that every level a
 * card names has its row.
 */
const SKILL_LEVELS = 4;
/**
 * A piece of art without a state shows no buff and gets 0; otherwise the first element of the
 * state is named, with _1 behind it.
 */
const lookOf = ({ look, state }: Art) => ({ ...look, showBuff: state ? `${state[0]}_1` : 0 });
/**
 * The place in this list makes the id: 1003 has 10031, 10032 and 10033. Add new skills at the end,
 * since huntingSkill on the card counts on the first one ending in 1.
 */
const skillsOf = (h: Hero) => {
  const job = JOBS[h.job]!;
  const { small, great } = artsOf(h.sign, h.job);
  return [
    { name: h.small, typeName: '主动技能', ...lookOf(small), castWord: h.small, cd: 3, does: job.small, power: 120 },
    { name: h.great, typeName: '必杀技', ...lookOf(great), castWord: `${h.great}_`, cd: 4, does: job.great, power: 180 },
    { name: `${h.name}之魂`, typeName: '被动技能', castMotion: '0', cd: 0, does: '提升自身生命与攻击', power: 8 },
  ].map((skill, i) => ({ ...skill, id: h.sign * 10 + i + 1 }));
};
/** Skills grow with every second star. */
const skillsAt = (h: Hero, star: number) => {
  // A hero found with 5 stars has level 1 at 5 and 6, level 2 at 7, and level 4 from 11 up to 15,
  // where the cap holds it. One found with 3 ends at 6 stars and so at level 2.
  const level = Math.min(SKILL_LEVELS, 1 + Math.floor((star - h.born) / 2));
  // All three skills share the level: 张辽 with 7 stars gets 10031_2|10032_2|10033_2.
  return skillsOf(h)
    .map(({ id }) => `${id}_${level}`)
    .join('|');
};
// The levels of a skill share its id, so a row is told by id and level together. does and power
// are taken out first because they only feed the text and are no columns of the row. The star in
// upDesc, born + 2 * level, must agree with skillsAt: level 1 names born + 2, just where level 2
// begins there.
sample(
  TblSkill,
  ...HEROES.flatMap((h) =>
    skillsOf(h).flatMap(({ does, power, ...skill }) =>
      upTo(SKILL_LEVELS).map((level) => {
        // Each level adds a sixth of the power, rounded up: 120 goes 120, 140, 160, 180, and 8
        // goes 8, 10, 12, 14.
        const effect = `${does}（${power + Math.ceil(power / 6) * (level - 1)}%）`;
        return {
          ...skill,
          level,
          resID: skill.name,
          effSum: effect,
          effDesc: effect,
          desc: effect,
          quality: h.quality,
          upDesc: level < SKILL_LEVELS ? `{c:aa6c47 s:22 升级条件：英雄达到${h.born + 2 * level}星}` : '已达到最高等级',
          alvieDesc: `获得${h.name}后激活`,
          bonusCP: 500 * level,
          targetNum: 1,
        };
      }),
    ),
  ),
);

/** The instance that leads to the next star. */
export const tribulation = (star: number) => 29000 + star;

/** Nobody is found with more stars: rows beyond name no item. */
const FOUND = 5;
/** Every star that a hero can have, from the one it is found with. */
export const forms = HEROES.flatMap((h) =>
  upTo(h.last - h.born + 1).map((n) => ({ ...h, star: h.born + n - 1, id: heroId(h.sign, h.born + n - 1) })),
);
// Fields that model returns replace those written above its spread and yield to those below it, so
// its place matters. riseIns is set from star 11 to the one before the last, while riseRwd starts
// at 12, with 400108_200|400107_40|206002_5. starFixed grows by 15000 a star: a hero found with 5
// has 130000 at 7.
sample(
  TblCard,
  ...forms.map((h) => ({
    id: h.id,
    sign: h.sign,
    star: h.star,
    starUp: h.star - h.born,
    name: h.name,
    title: h.title,
    camp: h.camp,
    job: h.job,
    quality: h.quality,
    jobName: JOBS[h.job]!.role,
    jobNameColor: h.job + 1,
    icon: h.name,
    bigIcon: h.name,
    pic: h.name,
    pic2: h.name,
    ...model(h.sign, h),
    skillPort: h.name,
    actID: h.star > FOUND ? 0 : heroItem(h.id),
    lowID: heroId(h.sign, h.born),
    skills: skillsAt(h, h.star),
    showSkills: skillsAt(h, h.star),
    skill: talentsFor(h.job).join('|'),
    suggestWx: [0, 2, 4].map((n) => 800 + ((2 * h.job + n) % 8)).join('|'),
    suggestMg: '610001|610002|610003|610005|610006|610007',
    AssistSk: h.camp === 6 ? assistsFor(h.job).join('|') : 0,
    resolveItem: `400108_${h.star}`,
    riseIns: h.star > 10 && h.star < h.last ? tribulation(h.star) : 0,
    riseRwd: h.star > 11 ? `400108_${100 * (h.star - 10)}|400107_${20 * (h.star - 10)}|206002_5` : 0,
    huntingSkill: `${h.sign * 10 + 1}_1`,
    attrs: attrs(h.job, 1 + (h.quality + h.star) / 10),
    starFixed: [1, 2, 3, 4].map((type) => `${type}_${100000 + 15000 * (h.star - h.born)}`).join('|'),
    rare: h.camp > 3 ? 1 : 0,
    zizhi: 60 + 10 * h.quality,
    inBook: h.star === h.born ? 1 : 0,
    canBeatDown: 1,
    CanWearLingBao: 1,
    canBack: 1,
    isFreeRecovery: 1,
    isShow: 1,
    putOut: 1,
  })),
);

/**
 * Rows 1 to 4 carry the numbers that attrs writes, in the same order; renumber them only together
 * with it. The numbering has gaps, so look rows up by enum and not by their place.
 */
const ATTRS = lines(
  'enum name precent zhanli display leadShow',
  `
  1 生命 0 0.1 1 1
  2 攻击 0 1 1 1
  3 防御 0 1.5 1 1
  4 速度 0 2 1 1
  5 生命加成 1 0 0 1
  6 攻击加成 1 0 0 1
  7 防御加成 1 0 0 1
  8 速度加成 1 0 0 0
  9 额外生命 1 0 0 0
  10 额外攻击 1 0 0 0
  11 额外防御 1 0 0 0
  12 额外速度 1 0 0 0
  13 暴击 1 0.3 1 0
  14 抗暴 1 0.3 1 0
  15 暴击伤害 1 0.3 1 0
  16 格挡 1 0.3 1 0
  17 破挡 1 0.3 1 0
  18 命中 1 0.3 1 0
  19 闪避 1 0.3 1 0
  20 伤害加成 1 0.5 1 1
  21 伤害减免 1 0.5 1 1
  22 控制 1 0.3 1 0
  23 免控 1 0.3 1 0
  24 治疗加成 1 0.3 1 0
  25 受疗加成 1 0.3 1 0
  26 吸血 1 0.3 1 0
  27 反弹 1 0.3 1 0
  30 最终减伤 1 0.5 1 1
  54 成长速度 1 0 0 0
  55 灵力共鸣 1 0 0 0
  56 灵力攻击 0 1 1 0
  57 灵力防御 0 1 1 0
  60 额外灵攻 1 0 0 0
  61 额外灵防 1 0 0 0
  62 灵攻加成 1 0 0 0
  63 灵防加成 1 0 0 0`,
);
// The rows go in just as they were parsed, without the number conversion that HEROES gets, so the
// header words above must be the column names of the table.
sample(TplAttrtype, ...ATTRS);
