// Equipment of heroes and lords: by slot and quality, with its levels and suits.
import { TblEquip, TblEquipQiangHua, TblItem, TblLordSkill, TblQuanju, TblSkill, TplEquipSuit, TplReinMaster } from '#gen/tables';
import { ActionID } from '../../src/define/ActionID.ts';
import { lines, sample, upTo } from '../pack.ts';
import { ways } from './functions.ts';
import { thing } from './items.ts';

const IRON = 400101;
/**
 * Paid for turning a piece into the next better one; plain iron pays for strengthening.
 */
const BLACK_IRON = 400102;
const GOLD = 1;
/**
 * The chance falls by 400 of 10000 with each level, to 4000 at 15; from 25 on none would be left.
 */
const HIGHEST = 15;
/** One piece a quality, from green to gold; the attribute of the slot, and what its value begins with. */
const HERO_GEAR = lines(
  'index slot type base pieces',
  `
  0 武器 2 60 木剑,铁剑,青钢剑,环首刀,青龙偃月刀,倚天剑
  1 衣服 1 500 布甲,皮甲,锁子甲,明光甲,玄铁战甲,龙鳞甲
  2 鞋子 4 12 草鞋,布靴,皮靴,战靴,追风靴,踏云履
  3 头盔 3 35 布帽,皮盔,铁盔,虎头盔,玄铁盔,紫金冠`,
);
/**
 * What follows a slash goes on to the item with the name, but is cut off for the equipment row.
 */
const LORD_GEAR = lines(
  'index slot type base pieces',
  `
  0 佩剑 2 90 桃木剑,护身剑,镇国剑
  1 袍服 1 800 锦袍/衣服,战袍/衣服,龙袍/衣服
  2 战靴 4 18 行军靴,虎纹靴,腾云靴
  3 冠冕 3 50 纶巾/帽,束发冠,冕旒冠`,
);
const DIVINE_GEAR = lines(
  'index slot type base name',
  `
  0 武器 2 60 轩辕剑
  1 衣服 1 500 麒麟甲
  2 鞋子 4 12 凌霄靴
  3 头盔 3 35 凤翅盔`,
);
/**
 * By slot, so a further slot needs a further entry here.
 */
const LORDS = [0, 10001, 20001, 30001];
/** Three pieces make one that is better. */
const MADE = ways(57);
const DROPS = `${ActionID.Campaign}_${MADE}`;

/**
 * Slot 3 of quality 2 has id 110001 + 3000 + 20 = 113021. The empty way of quality 0 stays, since
 * `??` replaces only what is missing: quality 5, beyond the list, can only be made. Qualities must
 * follow each other within a slot, as the next piece is taken for the better one.
 */
const heroGear = HERO_GEAR.flatMap((g) =>
  g.pieces.split(',').map((name, quality) => ({
    ...g,
    name,
    quality,
    subType: 1,
    id: 110001 + 1000 * +g.index + 10 * quality,
    lord: 0,
    getWay: ['', DROPS, DROPS, DROPS, DROPS][quality] ?? MADE,
  })),
);
/** What a hero wears of each quality, by slot. */
export const GEAR = [0, 1, 2, 3, 4, 5].map((quality) => heroGear.filter((g) => g.quality === quality).map(({ id }) => id));
/**
 * Quality starts at 2, but ids count from the first piece: slot 1, third piece, is 151021.
 */
const lordGear = LORD_GEAR.flatMap((g) =>
  g.pieces.split(',').map((name, i) => ({
    ...g,
    name,
    quality: i + 2,
    subType: 5,
    id: 150001 + 1000 * +g.index + 10 * i,
    lord: LORDS[+g.index]!,
    getWay: i ? MADE : ways(9),
  })),
);
/** Each becomes something higher for two of a single star. */
const divineGear = DIVINE_GEAR.flatMap((g) =>
  ['', '太初·'].map((prefix, n) => ({
    ...g,
    name: prefix + g.name,
    base: +g.base * (1 + n / 2),
    quality: 5,
    subType: 6,
    id: 160001 + n + 1000 * +g.index,
    lord: 0,
    getWay: '',
  })),
);
/**
 * The id is always 2 above that of the first divine weapon of its slot, and the price of raising
 * that weapon relies on this: 160001 asks for `160003_2`.
 */
const unlit = DIVINE_GEAR.map((g) => ({
  ...g,
  name: `未启·${g.name}`,
  quality: 4,
  subType: 6,
  id: 160003 + 1000 * +g.index,
  lord: 0,
  getWay: '',
}));
/**
 * These keep one star in spite of their quality of 4, and get no `topLimit`.
 */
const ONE_STAR = unlit.map(({ id }) => id);
/**
 * Each quality multiplies the base by 1.8: 60 at quality 3 gives 349.92, so 350. The order
 * matters, because the next better piece is looked up by position.
 */
const all = [...heroGear, ...lordGear, ...divineGear, ...unlit].map((g) => ({ ...g, value: Math.round(+g.base * 1.8 ** g.quality) }));

sample(
  TblItem,
  ...all.map(({ id, name, quality, subType, slot, getWay }) =>
    thing({
      id,
      name,
      quality,
      subType,
      type: 1,
      typeName: slot,
      overlapCount: quality ? 1 : 999,
      useFor: `${subType === 5 ? '主公' : '英雄'}的${slot}`,
      getWay,
      sellPrice: `${GOLD}_${200 * (quality + 1) ** 2}`,
      meltMat: `${GOLD}_${200 * (quality + 1) ** 2}`,
      canMelt: 1,
      disposeFun: 1,
    }),
  ),
);
sample(
  TblEquip,
  ...all.map(({ id, name, quality, slot, index, type, value, lord, subType }, i) => {
    // The neighbour counts only within the same slot and kind, so the last of each slot, and the
    // very last piece, get 0.
    const better = all[i + 1]?.index === index && all[i + 1]?.subType === subType ? all[i + 1]!.id : 0;
    // 0 stands for nothing in the optional columns. Piece 110031 has value 350 and becomes 110041
    // by `110041_3_4000`. Kind 6 has no such recipe, but a second attribute of a quarter: 1134
    // gives `2_1134|56_284`. `suitID` is the quality itself, from 3 on.
    return {
      id,
      name: name.split('/')[0]!,
      typeName: slot,
      index,
      type: 1,
      grade: quality + 1,
      star: ONE_STAR.includes(id) ? 1 : Math.max(1, quality),
      attrs: subType === 6 ? `${type}_${value}|56_${Math.round(value / 4)}` : `${type}_${value}`,
      cp: 10 * value,
      suitID: quality > 2 && subType !== 5 ? quality : 0,
      classtype: subType === 6 ? '0_21_300|1_15_800|2_20_300|3_24_500' : 0,
      desc: subType === 6 ? '上古神兵，铸灵之后威力更盛。' : subType === 5 ? '唯有主公方可穿戴。' : '英雄穿戴后可提升属性。',
      inlayGem: quality > 1 ? 1 : 0,
      qianghuaLimit: quality > 0 ? HIGHEST : 0,
      canMelt: 1,
      leadroleId: lord,
      com: better && subType !== 6 ? `${better}_3_${1000 * (quality + 1)}` : 0,
      tupoDstEquipId: better,
      tupoConsumeProp: better ? (subType === 6 ? `${id + 2}_2` : `${BLACK_IRON}_${5 * (quality + 1)}`) : 0,
      tupoConsumeRes: better && subType !== 6 ? `${GOLD}_${5000 * (quality + 1)}` : 0,
      topLimit: subType === 6 && !ONE_STAR.includes(id) ? 1000 : 0,
      addprogress: subType === 1 ? 20 * (quality + 1) : 0,
    };
  }),
);
// Quality 0 is left out, matching its limit of 0. `attr` is the whole gain at a level, not the
// step: value 350 gives 350 more at level 10. `rate` and `strSuccessRate` tell the same chance,
// 8000 and 80% at level 5, and must change together.
sample(
  TblEquipQiangHua,
  ...all
    .filter((g) => g.quality > 0)
    .flatMap(({ id, type, value }) =>
      [0, ...upTo(HIGHEST)].map((lev) => ({
        id,
        lev,
        attr: lev ? `${type}_${Math.round(value * 0.1 * lev)}` : 0,
        rate: 10000 - 400 * lev,
        strSuccessRate: `${100 - 4 * lev}%`,
        consumeProp: `${IRON}_${1 + lev}`,
        consumeRes: `${GOLD}_${500 * (lev + 1)}`,
        backItem: lev ? `${IRON}_${lev}` : 0,
      })),
    ),
);
sample(
  TplReinMaster,
  ...[3, 6, 9, 12, 15].map((needLev, n) => ({ index: n + 1, lev: n + 1, needLev, attr: `1_${800 * (n + 1)}|2_${200 * (n + 1)}` })),
);
/**
 * The place decides the `suitID`, 3 to 5, which must match the qualities that equipment rows use.
 */
const SUITS = ['虎贲', '玄铁', '龙吟'];
// Two rows a suit, for two pieces and for all four slots: suit 3 has ids 30 and 31. `equipLev` is
// a grade, one more than the quality.
sample(
  TplEquipSuit,
  ...SUITS.flatMap((name, i) =>
    [2, 4].map((process, step) => ({
      id: 10 * (i + 3) + step,
      suitID: i + 3,
      name: `${name}套装`,
      suitLev: step + 1,
      process,
      equipLev: i + 4,
      desc: `${process}件套`,
      attrs: step ? `6_${500 * (i + 1)}` : `5_${500 * (i + 1)}`,
    })),
  ),
);
// by grade: what full soul casting adds to a divine weapon, in ten-thousandths
sample(TblQuanju, { id: 756, strValue: '6_2000|7_2500' });

/** Skills that come with a gem, and with a lord's equipment. */
export const GEAR_SKILLS = { gem: 900001, piece: 900002 };
/**
 * Shared by the three tables below. Ids of the last one leave room for ten levels; an eleventh
 * would take the id of the next skill's first.
 */
const GEAR_SKILL_LEVELS = 4;
/** Statuses have no more. */
const MOST = 3;
// The statuses in `showBuff` are numbers written by hand, the same as in `S` of the arts. Level 4
// still shows `3_3`, because of `MOST`.
sample(
  TblSkill,
  ...upTo(GEAR_SKILL_LEVELS).flatMap((level) => {
    const last = level === GEAR_SKILL_LEVELS;
    const common = { level, typeName: '被动技能', quality: level + 1 };
    return [
      {
        ...common,
        id: GEAR_SKILLS.gem,
        name: '宝光护体',
        resID: '护盾',
        effDesc: `战斗开始时获得护盾，可抵挡相当于生命{c:29794f ${5 * level}%}的伤害`,
        showBuff: `3_${Math.min(MOST, level)}`,
        upDesc: last ? '已达到最高等级' : `{c:aa6c47 s:22 升级条件：宝石达到${8 + level}级}`,
      },
      {
        ...common,
        id: GEAR_SKILLS.piece,
        name: '烈焰破军',
        resID: '火',
        effDesc: `普通攻击有{c:29794f ${10 * level}%}的机会使目标灼烧；攻击已灼烧的目标时，有一半的机会使其破甲，并使我方攻击最高的英雄获得激励。每回合最多触发一次。`,
        showBuff: [1, 9, 8].map((status) => `${status}_${Math.min(MOST, level)}`).join('|'),
        upDesc: last ? '已达到最高等级' : `{c:aa6c47 s:22 升级条件：装备强化至+${5 * (level + 1)}}`,
      },
    ];
  }),
);
/** More that pieces can come with; some only those of lords. */
const PIECE_SKILLS = lines(
  'id name picture lord effect',
  `
  900003 铁骨 盾 0 受到的伤害降低
  900004 追风 战靴 0 速度提高
  900005 饮血 剑 0 造成伤害时恢复其
  900006 王者之威 冠 1 主公领军时，全队攻击提高
  900007 天命所归 玉玺 1 主公领军时，全队生命提高`,
);
// The percentage is put right behind the effect, 12% at level 4, so each text must end where a
// number can follow.
sample(
  TblSkill,
  ...PIECE_SKILLS.flatMap(({ id, name, picture, effect }) =>
    upTo(GEAR_SKILL_LEVELS).map((level) => ({
      id,
      level,
      name,
      resID: picture,
      typeName: '被动技能',
      quality: level + 1,
      effDesc: `${effect}{c:29794f ${3 * level}%}`,
    })),
  ),
);
// The skill of `GEAR_SKILLS.piece` is put in front as order 0, since it is not in the list. The id
// comes from the order: 900005 is third, so its level 2 is 32, and a skill inserted earlier shifts
// it.
sample(
  TblLordSkill,
  ...[{ id: GEAR_SKILLS.piece, lord: 0 }, ...PIECE_SKILLS].flatMap(({ id, lord }, order) =>
    upTo(GEAR_SKILL_LEVELS).map((skillLev) => ({ id: 10 * order + skillLev, skillId: id, skillLev, order, isBelongLeadrole: lord })),
  ),
);
