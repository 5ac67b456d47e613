// The three lords with their ranks, techs and mounts, and how players look.
import {
  TblChar,
  TblItem,
  TblRide,
  TblUpgrade,
  TplFeature,
  TplPortBorder,
  TplRelicExp,
  TplRelicLev,
  TplRelicSkill,
  TplRidePellet,
} from '#gen/tables';
import { BagUpgradeDefine as Grows } from '../../src/render/heroes/upgrades.ts';
import { techId } from '../lords.ts';
import { model, mount } from '../models.ts';
import { lines, sample, upTo } from '../pack.ts';
import { LORD_ARTS, lordArt } from './arts.ts';
import { ways } from './functions.ts';
import { HEROES } from './heroes.ts';
import { thing } from './items.ts';

/**
 * Each id is also a base for other numbers: lord tasks take id + 1 to id + 4, and the looks of his
 * mount id + 100 and id + 200, so ids have to stay well apart. The table yields strings, hence
 * `+l.id`; without it `l.id + task` would join texts instead of adding.
 */
export const LORDS = lines(
  'id name desc mount motto story',
  `
  10001 青主 仁德·守成 青骢 得人心者，得天下 东境渔樵之家，乱世中收留流民，以仁义聚天下豪杰，终成一方霸业
  20001 赤主 勇武·征伐 赤炎 兵贵神速，势不可挡 南境将门之后，十五岁随父出征，所到之处战鼓如雷
  30001 玄主 智谋·制衡 乌云 谋定而后动 北境书院的弟子，通晓天文地理，常于灯下推演天下大势`,
).map((l) => ({ ...l, id: +l.id }));
/** As whom players may show themselves, besides heroes: women and men by turns. */
export const LOOKS = ['才女', '侠客', '女将', '谋士', '女侠', '少年', '少女', '隐士'];
/**
 * The twenty names have a single column, so the spaces become line breaks and each name is a row.
 * A grade is the index plus 1. The length of this list also sets the number of lord levels, techs
 * and promotion rows below.
 */
const RANKS = lines(
  'name',
  '布衣 乡勇 亭长 县尉 县令 都尉 郡丞 太守 刺史 州牧 校尉 中郎将 将军 骠骑 大将军 诸侯 国公 霸主 帝王 天命'.replaceAll(' ', '\n'),
).map(({ name }) => name);
const LEVELS = 10;
const GOLD = 1;
/** What lords and their mounts grow by. */
const SEAL = 400120;
const SCROLL = 400121;
const SADDLE = 400122;
sample(
  TblItem,
  thing({ id: SEAL, name: '封侯印/金印', type: 21, quality: 3, useFor: '提升主公的等阶', getWay: ways(9) }),
  thing({ id: SCROLL, name: '治国策/兵法', type: 21, quality: 3, useFor: '购买主公的科技点', getWay: ways(9) }),
  thing({ id: SADDLE, name: '马鞍/赤兔马', type: 21, quality: 2, useFor: '提升坐骑的等阶', getWay: ways(9) }),
);

// Ids run through all lords without a gap: with 20 ranks the first lord has 1 to 20, the second
// starts at 20 * 1 + 0 + 1 = 21. Even grades carry a reward, so grade 2 gives 701002_100. Only the
// first grade lists tasks, and these are the `TblAch` indexes that quests.ts builds as lord + i +
// 1.
sample(
  TblChar,
  ...LORDS.flatMap((l, at) =>
    RANKS.map((gradeName, n) => ({
      id: RANKS.length * at + n + 1,
      relicID: l.id,
      grade: n + 1,
      gradeName,
      name: l.name,
      desc: l.desc,
      motto: l.motto,
      story: l.story,
      icon: l.name,
      uiModelC: model(l.id, { name: l.name, quality: 4 }).uiModel,
      sceneEff: l.id,
      baseAttr: `1_${3000 * (n + 1)}|2_${300 * (n + 1)}|3_${150 * (n + 1)}`,
      growAttr: `1_${120 + 30 * n}|2_${12 + 3 * n}|3_${6 + n}|4_1`,
      maxLev: LEVELS * (n + 1),
      actSkillGrp: n + 1,
      rwd: n % 2 ? `701002_${50 * (n + 1)}` : 0,
      tasks: n
        ? 0
        : upTo(4)
            .map((task) => l.id + task)
            .join('|'),
    })),
  ),
);
// Covers levels 1 to 200, which is the `maxLev` of the last rank. Both tables of levels use the
// same product, so they grow together when a rank is added.
sample(
  TplRelicExp,
  ...LORDS.flatMap(({ id }) => upTo(LEVELS * RANKS.length).map((lev) => ({ id, lev, cost: `16_${100 * lev}`, limit: 5000 * lev }))),
);
sample(TplRelicLev, ...upTo(LEVELS * RANKS.length).map((id) => ({ id, atk: 1 + id / 200, def: 1 + id / 250, hp: 1 + id / 200, spd: 1 })));

/** The techs of a rank: three skills with each of the first four, then what makes him stronger. */
const GAINS = lines(
  'name icon kind fixed',
  `
  强攻 debuff_锐 2 120
  坚守 ward_守 3 60
  养民 buff_民 1 1500
  疾行 buff_疾 4 5
  练兵 debuff_兵 2 150
  筑城 ward_城 3 80`,
);
/**
 * `rank` counts from 1 and `pos` from 0. Past the end of `LORD_ARTS` there is no art, and the tech
 * becomes a gain in attributes. Even ranks take the first three rows of `GAINS`, odd ones the last
 * three: rank 5, pos 0 gives 15 % 6 = 3, so 疾行 with `actAttr` 4_25 and `actScale` 4_2000.
 */
const techAt = (rank: number, pos: number) => {
  const art = LORD_ARTS[3 * (rank - 1) + pos];
  const { name, icon, kind, fixed } = GAINS[(3 * rank + pos) % GAINS.length]!;
  if (art)
    return {
      isActive: 1,
      icon: art.icon,
      name: art.name,
      desc: art.desc,
      skillInfo: `${lordArt(3 * (rank - 1) + pos)}_1`,
      actAttr: `2_${50 * rank}`,
    };
  return {
    icon,
    name: `${name}·${RANKS[rank - 1]}`,
    desc: '永久提升主公的属性',
    actAttr: `${kind}_${+fixed * rank}`,
    actScale: `${kind}_${1000 * (pos + 2)}`,
  };
};
sample(
  TplRelicSkill,
  ...LORDS.flatMap(({ id }) =>
    RANKS.flatMap((_, n) =>
      [0, 1, 2].map((pos) => ({ id: techId(id, n + 1, pos), pos, relicID: id, charGrade: n + 1, gradeIndex: n, ...techAt(n + 1, pos) })),
    ),
  ),
);

const COATS = ['#8fa3a8', '#b4553a', '#5a5568'];
// The two ids made here are the ones that `uiRes` and `battleRes` of `TblRide` point to, so the
// offsets must change in both places. Coats go by the order of `LORDS`.
for (const [n, { id, name }] of LORDS.entries()) {
  mount(id + 100, COATS[n]!);
  mount(id + 200, COATS[n]!, { name, quality: 4 });
}
const STAGES = ['幼驹', '良驹', '骏马', '宝马', '神驹'];
const STEPS = 10;
// Levels count from 1, hence the `lev - 1`: level 10 is still `jieBig` 1 with `jieSmall` 9, level
// 11 is `jieBig` 2 with `jieSmall` 0 and is named 良驹. Up to level 10 the name is that of a picture
// instead of a text.
sample(
  TblRide,
  ...upTo(STEPS * STAGES.length).flatMap((lev) =>
    LORDS.map(({ id, mount }) => ({
      lev,
      leadroleId: id,
      name: lev > STEPS ? `${mount}·${STAGES[Math.floor((lev - 1) / STEPS)]}` : `title_${mount}.png`,
      jieBig: 1 + Math.floor((lev - 1) / STEPS),
      jieSmall: (lev - 1) % STEPS,
      attrs: `1_${400 * lev}|2_${40 * lev}|3_${20 * lev}`,
      uiRes: id + 100,
      battleRes: id + 200,
    })),
  ),
);
sample(TplRidePellet, ...upTo(STEPS * STAGES.length).map((id) => ({ id, attr: `1_${5 * id}|2_${5 * id}|3_${5 * id}|4_${id}` })));

/**
 * Gives every lord the rows 0 to `levels`, both ends included, with his id as `param`. What `step`
 * returns is spread last; an empty object leaves a row without costs, which ends the ladder.
 */
const ofEach = (
  levels: number,
  step: (lev: number) => { srcCost?: string; itemCost?: string; exp?: number; reqExp?: number },
  id: number,
) => LORDS.flatMap(({ id: param }) => Array.from({ length: levels + 1 }, (_, lev) => ({ id, lev, param, reqType: 2, ...step(lev) })));
// Promotion from grade 19 costs 1_380000 and 400120_95, and grade 20 has no price. For mounts
// `reqExp` rises from 10 to 50 within the first five levels and then stays, while `exp` is 10
// throughout. The 60 rows for techs match three techs in each of 20 ranks; level 0 costs one
// scroll, level 59 sixty.
sample(
  TblUpgrade,
  ...ofEach(
    RANKS.length,
    (lev) => (lev < RANKS.length ? { srcCost: `${GOLD}_${20_000 * lev}`, itemCost: `${SEAL}_${5 * lev}` } : {}),
    Grows.CHAR,
  ),
  ...ofEach(
    STEPS * STAGES.length,
    (lev) =>
      lev < STEPS * STAGES.length
        ? {
            exp: 10,
            reqExp: 10 * Math.min(5, 1 + lev),
            srcCost: `${GOLD}_${2000 * (lev + 1)}`,
            itemCost: `${SADDLE}_${1 + Math.floor(lev / 5)}`,
          }
        : {},
    Grows.RIDE,
  ),
  ...upTo(60).map((n) => ({ id: Grows.LordTF, lev: n - 1, reqType: 1, itemCost: `${SCROLL}_${n}` })),
);

/** Looks that all may choose, the sixth of them at first; then those of heroes who have come far. */
sample(
  TplFeature,
  ...LOOKS.map((name, i) => ({
    id: 1001 + i,
    head: name,
    headFrame: name,
    ShowName: name,
    ...model(901 + i, { name }),
    IsShow: 1,
  })),
  ...HEROES.map((h) => ({
    id: 10000 + h.sign,
    head: h.name,
    headFrame: h.name,
    ShowName: h.name,
    ...model(h.sign, h),
    IsShow: 1,
    req0: h.sign,
    req1: h.born,
    LockDesc: `拥有${h.born}星英雄${h.name}`,
  })),
);
/** Frames of heads: the plain one, and some that are earned, one of them for a time. */
const FRAMES = ['素木', '青铜', '白银', '赤金', '群雄'];
// The position is the id and starts at 0. For the plain frame `id && {...}` is 0, and spreading 0
// adds nothing, so it has neither attributes nor `expireT`.
sample(
  TplPortBorder,
  ...FRAMES.map((name, id) => ({
    id,
    name: `${name}头像框`,
    pic: `headkuang${id}`,
    desc: id ? '{c:ffc45d 活动}中赢得的头像外框' : '人人都有的头像外框',
    IsShow: 1,
    sortIndex: id,
    ...(id && { attr: `1_${100 * id}|2_${10 * id}`, expireT: id === 2 ? 604800 : 0 }),
  })),
);
