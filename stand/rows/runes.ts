// Books that heroes carry as runes: plain ones, two that break through and rise by stars, and the best of all, which can be refined.
import { globals } from '#gen/globals';
import { TblItem, TblQuanju, TblRuneAttr, TblRuneInten, TblSkill, TplRuneCom, TplRuneSkill } from '#gen/tables';
import { lines, sample, upTo } from '../pack.ts';
import { ways } from './functions.ts';
import { thing } from './items.ts';

const GOLD = 1;
const WASH = 400105;
/**
 * `SUPER` is also part of the price of further stars and comes back when a book of quality 5 is
 * taken apart.
 */
const [SUPER, CHOSEN_ATTRS, CHOSEN_SKILLS] = [400131, 400132, 400133];
/**
 * Set into the last row of `BOOKS` and compared again when attributes are built, where this book
 * takes a way of its own.
 */
const FODDER = 800102;
const SKILL_LEVELS = 5;

/** By quality, counted from 1. */
const SKILLS = lines(
  'id quality name effect',
  `
  85001 1 强身 生命提高
  85002 1 疾行 速度提高
  85003 1 砺刃 攻击提高
  85011 2 破甲 攻击时无视目标部分防御
  85012 2 回春 每回合恢复生命
  85013 2 明察 命中提高
  85021 3 连击 普通攻击后有机会再次出手
  85022 3 反震 受到攻击时反弹伤害
  85023 3 饮血 造成伤害时恢复生命
  85031 4 不屈 首次受到致命伤害时保住性命并恢复生命
  85032 4 惊雷 每三回合以雷击打击生命最低的敌人，造成伤害并有机会使其眩晕一回合；目标生命低于三成时必定眩晕
  85033 4 神佑 战斗开始时免疫控制并减少伤害`,
);
// Five rows for each skill, one per level. The unary plus matters in `+quality + 1`: the tables
// hold strings, and '1' + 1 would be '11'.
sample(
  TblSkill,
  ...SKILLS.flatMap(({ id, quality, name, effect }) =>
    upTo(SKILL_LEVELS).map((level) => {
      // Quality 2 at level 3 reads 2 * 3 + 2 * 3 = 12%. The share is worked out for this text only
      // and isn't stored as a number in the row.
      const text = `${effect}（${+quality * 3 + 2 * level}%）`;
      return {
        id,
        level,
        name,
        resID: name,
        quality: +quality + 1,
        typeName: '符文技能',
        effSum: text,
        effDesc: text,
        upDesc: '符文进阶时有机会提升',
        bonusCP: 150 * +quality * level,
      };
    }),
  ),
);
// `type` runs against quality: 0 for the best skills, 3 for the plainest. Only qualities 3 and 4
// get `select` 1.
sample(
  TplRuneSkill,
  ...SKILLS.map(({ id, quality }, n) => ({ index: n + 1, id, lev: 1, quality, type: 4 - +quality, select: Number(+quality > 2) })),
);

/** `next` is what it breaks through into, or the one with a star more. */
const BOOKS = lines(
  'id name quality star broken next',
  `
  800001 孙子兵法 4 0 0 800006
  800006 孙子兵法·真 5 0 1 800007
  800007 孙子兵法·真 5 1 1 800008
  800008 孙子兵法·真 5 2 1 800009
  800009 孙子兵法·真 5 3 1 0
  800002 孟德新书 4 0 0 800011
  800011 孟德新书·真 5 0 1 800012
  800012 孟德新书·真 5 1 1 800013
  800013 孟德新书·真 5 2 1 800014
  800014 孟德新书·真 5 3 1 0
  800003 太平要术 5 0 0 0
  800004 遁甲天书 5 0 0 0
  800005 青囊书 3 0 0 0
  800021 六韬 3 0 0 0
  800022 三略 2 0 0 0
  800023 尉缭子 2 0 0 0
  800024 司马法 1 0 0 0
  800025 吴子 1 0 0 0
  800033 无字天书 5 5 1 0
  ${FODDER} 兵法残页 2 0 0 0`,
);
// Books that have broken through are reached from another book, so they name no way to get them.
// The one with five stars is broken too but is nobody's `next`, which is why the check on stars
// lets it keep its way. `BookID` equals the item's id and leads to the row in `TblRuneAttr`.
sample(
  TblItem,
  ...BOOKS.map(({ id, name, quality, broken, star }) =>
    thing({
      id,
      name: `${name}/兵法·${name![0]}`,
      quality,
      type: 20,
      typeName: '符文',
      BookID: id,
      overlapCount: 1,
      useFor: '英雄可随身携带',
      getWay: +broken && +star < 5 ? 0 : ways(57),
    }),
  ),
  thing({ id: SUPER, name: '天工石/水晶', type: 21, quality: 4, useFor: '重铸符文时直接进行超级重铸' }),
  thing({ id: CHOSEN_ATTRS, name: '定灵符/符', type: 21, quality: 4, useFor: '重铸符文时指定属性' }),
  thing({ id: CHOSEN_SKILLS, name: '传道简/书', type: 21, quality: 4, useFor: '重铸符文时自选技能' }),
);
sample(
  TblQuanju,
  { id: globals.runeAttrs, value: CHOSEN_ATTRS, desc: '符文指定属性的道具' },
  { id: globals.runeSkills, value: CHOSEN_SKILLS, desc: '符文自选技能的道具' },
  { id: 389, value: 10, desc: '单次分解符文的上限' },
);

/** What a rune of the lowest quality has, by the kind of attribute. */
const BASE: Readonly<Record<number, number>> = { 1: 500, 2: 60, 3: 40, 4: 5, 13: 80, 15: 100, 20: 60, 56: 50, 57: 40 };
/**
 * Scales `BASE` by quality: `pool(4, 1, 2)` gives 1_2000|2_240. A type that `BASE` lacks would
 * turn into NaN within the text, so add it there first.
 */
const pool = (quality: number, ...types: readonly number[]) => types.map((type) => `${type}_${quality * BASE[type]!}`).join('|');
/**
 * All skills of one quality, each at level 1. If none has that quality the cell is 0, as for books
 * of quality 1, which ask for skills of quality 0.
 */
const skillPool = (quality: number) => SKILLS.flatMap((s) => (+s.quality === quality ? `${s.id}_1` : [])).join('|') || 0;
/** The options of refining: a fifth of the best, a half, and the best. */
const options = (...types: readonly number[]) =>
  types
    .flatMap((type) => [2000, 5000, 10000].map((share) => `${type}_${Math.round((share / 10000) * 8 * BASE[type]!)}_0_${share}`))
    .join('|');
/** From two stars on, by ten-thousandths. */
const RAISED = [1, 2, 3, 4, 13, 15, 20, 56, 57].map((type) => `${type}_2000`).join('|');

// A book moves on in two ways that exclude each other. Before breaking through it has `breakId`:
// 800001 leads to 800006 for 1_200000. After that it has `upGradeId`: 800006 leads to 800007 for
// 400105_50|400131_1 and 1_100000. Where `next` is 0 the costs are 0 as well.
sample(
  TblRuneAttr,
  ...BOOKS.map((book) => {
    const { id, name } = book;
    // These must be numbers: the string '0' counts as true, so `broken ? 0 : next` and `star ? ...
    // : 0` would choose wrongly with the raw columns.
    const [quality, star, broken, next] = [+book.quality, +book.star, +book.broken, +book.next];
    // True for 800033 alone. It gets the options of refining, which for type 1 are 800, 2000 and
    // 4000, out of 8 * 500.
    const refined = star === 5;
    const words = refined ? '天书无字，唯有缘者得见' : '前人的智慧，尽在其中';
    const common = { id, dwBaseId: id, name, icon: `兵法·${name[0]}`, quality, lev: quality, star, itemDesc: words, itemDesc2: words };
    // Leaves before any attributes or skills are given: this book is worth nothing but experience,
    // as much as one of quality 5.
    if (+id === FODDER) return { ...common, isExp: 1, exp: 500 };
    return {
      ...common,
      score: 1000 * quality + 2000 * broken + 500 * star,
      exp: 100 * quality,
      canInten: 1,
      addAttr: star > 1 ? RAISED : 0,
      attr1: pool(quality, 1, 2),
      attr2: quality > 1 ? pool(quality, 3, 4, 13) : 0,
      attr3: star ? pool(quality, 15, 20, 56, 57) : 0,
      skill1: skillPool(Math.min(4, quality - 1)),
      skill2: quality > 4 ? skillPool(3) : 0,
      upSkill1: star === 3 || refined ? 1 : 0,
      breakId: broken ? 0 : next,
      upSrcCost: !broken && next ? `${GOLD}_200000` : 0,
      broke: broken,
      upGradeId: broken ? next : 0,
      upGradeItemCost: broken && next ? `${WASH}_${50 * (star + 1)}|${SUPER}_${star + 1}` : 0,
      upGradeSrcCost: broken && next ? `${GOLD}_${100000 * (star + 1)}` : 0,
      itemCost: `${WASH}_${2 * quality}`,
      srcCost: `${GOLD}_${2000 * quality}`,
      attrItemCost: broken ? `${WASH}_${quality}` : 0,
      attrSrcCost: broken ? `${GOLD}_${5000 * quality}` : 0,
      superitem: quality > 3 ? `${SUPER}_1` : 0,
      superCnt: quality > 3 ? 20 : 0,
      refineArr: refined ? options(1, 2, 3, 4) : 0,
      magicArr: refined ? options(56, 57) : 0,
      resolveEquips: quality > 1 ? `${WASH}_${10 * quality}${quality > 4 ? `|${SUPER}_1` : ''}` : 0,
    };
  }),
);
// `reqExp` is 200 for level 1, 600 for level 2 and 42000 for level 20.
sample(
  TblRuneInten,
  ...upTo(20).map((lev) => ({ lev, attr: `1_${500 * lev}|2_${50 * lev}|3_${30 * lev}|4_${lev}`, reqExp: 100 * lev * (lev + 1) })),
);

/** What merging runes of a quality comes to. */
const MERGED = [0, 800022, 800005, 800001, 800003];
/** How often it succeeds, in ten-thousandths. */
const RATES = [2500, 4500, 6500, 8500];
// Two to five runes of one quality go in, and one of the next quality comes out: `MERGED` is
// indexed by quality, so its first entry only fills place 0. Lower qualities succeed more often:
// two runes of quality 1 have 2500 + 900 = 3400, five of quality 4 have 8500. The highest rate is
// 9400, still below certainty.
sample(
  TplRuneCom,
  ...upTo(4).flatMap((quality) =>
    RATES.map((rate, n) => ({
      index: 10 * quality + n,
      type: 20,
      quality,
      lev: quality,
      cnt: n + 2,
      rate: rate + 300 * (4 - quality),
      sucItems: MERGED[quality]!,
      cost: `${GOLD}_${5000 * quality * (n + 2)}`,
      failItems: `${WASH}_${2 * quality * (n + 2)}`,
      reqLev: 20 + 10 * quality,
    })),
  ),
);
