// What is set into gear and heroes: gems, fate stones, ornaments, seals, spirit treasures and artifacts.
import { LingShiTpl, TblEquip, TblFairy, TblFate, TblGemAttr, TblItem, TblJewel, TplYinZhangBase, TplYinZhangQiangHua } from '#gen/tables';
import { lines, sample, upTo } from '../pack.ts';
import { ways } from './functions.ts';
import { GEAR_SKILLS } from './gear.ts';
import { thing } from './items.ts';

/**
 * Pays for raising the grade of seals.
 */
const JADE = 48;
const GOLD = 1;
/**
 * One is spent to mark a gem, which gems from level 6 on allow.
 */
const CARVER = 400106;
const ESSENCE = 206087;
/** What raises spirit treasures. */
export const TREASURE_EXP = 400161;
/** What breaks them through. */
export const TREASURE_CORE = 400162;

/** A gem for each slot of gear, ten levels each; the id is the item's, too. */
const GEMS = lines(
  'pos name attr base worth',
  `
  0 红宝石 2 40 1
  1 绿宝石 1 400 0.1
  2 蓝宝石 4 8 2
  3 黄宝石 3 30 1.5`,
);
/**
 * A blue gem of level 3 has id 230000 + 100 * 2 + 3 = 230203. Level 1 is already multiplied once:
 * a red gem starts at 40 * 1.5 = 60 and reaches 2307 at level 10. Each colour has a hundred ids,
 * and the level must stay below that.
 */
const gems = GEMS.flatMap((g) =>
  upTo(10).map((lev) => ({
    ...g,
    lev,
    id: 230000 + 100 * +g.pos + lev,
    quality: Math.min(5, Math.ceil(lev / 2)),
    value: Math.round(+g.base * 1.5 ** lev),
  })),
);
sample(
  TblItem,
  ...gems.map((g) =>
    thing({
      id: g.id,
      name: `${g.lev}级${g.name}/${g.name}`,
      type: 23,
      typeName: '宝石',
      quality: g.quality,
      gemID: g.id,
      overlapCount: 1,
      useFor: '镶嵌在装备上',
      getWay: ways(37),
    }),
  ),
);
// `upId` is simply the next id, which works because levels of a colour lie side by side; at level
// 10 it is 0, with all costs. Marking opens at level 6 and the skill at level 8, so level 10 has
// the gem skill at level 3 and two more. `worth` weighs attributes of different size: red 60 * 1
// and green 600 * 0.1 both score 60 at level 1.
sample(
  TblGemAttr,
  ...gems.map((g) => ({
    id: g.id,
    dwBaseId: g.id,
    name: `${g.lev}级${g.name}`,
    icon: g.name,
    typeName: g.name,
    lev: g.lev,
    pos: g.pos,
    attr: `${g.attr}_${g.value}`,
    score: Math.round(+g.worth * g.value),
    upId: g.lev < 10 ? g.id + 1 : 0,
    upSrcCost: g.lev < 10 ? `${GOLD}_${1000 * g.lev}` : 0,
    upItemCost: g.lev < 10 ? `${ESSENCE}_${10 * g.lev}` : 0,
    canUp: g.lev < 10 ? 1 : 0,
    isMax: g.lev < 10 ? 0 : 1,
    canCom: 1,
    comType: +g.pos + 1,
    meltItem: `400108_${2 * g.lev}${g.lev > 5 ? `|207068_${g.lev - 5}` : ''}`,
    canMark: g.lev > 5 ? 1 : 0,
    markAttr: g.lev > 5 ? `13_${100 * g.lev}|19_${100 * g.lev}` : 0,
    markCost: g.lev > 5 ? `${CARVER}_1` : 0,
    skill: g.lev > 7 ? `${GEAR_SKILLS.gem}_${g.lev - 7}${g.lev > 9 ? '|900003_1|900004_1' : ''}` : 0,
  })),
);

/** Fate stones have an item and ten levels each. Some are only devoured, some are for places of their own, some are made of two others. */
const FATES = lines(
  'id name icon quality attr base kind',
  `
  610001 青龙 玉佩 4 2 120 plain
  610002 白虎 虎符 4 15 200 plain
  610003 朱雀 羽扇 4 20 150 plain
  610004 玄武 铁甲 4 1 1500 plain
  610005 贪狼 弓 3 13 150 plain
  610006 武曲 剑 3 2 80 plain
  610007 文曲 书 3 56 70 plain
  610008 天府 宝箱 2 3 50 plain
  610009 天机 莲花 2 4 10 plain
  610010 七杀 战旗 1 2 30 plain
  610011 星屑 水晶 1 2 0 fodder
  610012 月华 莲花 4 56 90 fairy
  610013 日曜 令 3 20 100 fairy
  610014 龙虎 虎符 5 2 260 double
  610015 雀武 羽扇 5 1 3200 double`,
);
// One item stands for all levels of a stone; `fateID` ties it to the rows by level below.
sample(
  TblItem,
  ...FATES.map(({ id, name, icon, quality }) =>
    thing({
      id,
      name: `命格·${name}/${icon}·${name[0]}`,
      quality,
      type: 13,
      typeName: '命格',
      fateID: id,
      useFor: '由英雄佩戴，提升属性',
      getWay: ways(28),
    }),
  ),
);
// `id` comes from the place in `FATES`: level 3 of the first stone is 103, so new stones belong at
// the end, or the ids of later ones shift. `fateID` stays the same through all levels. Fodder has
// a single level, since it isn't raised. To rise from level 3, a stone of quality 4 has an `upExp`
// of 100 * 3 * 5 = 1500.
sample(
  TblFate,
  ...FATES.flatMap(({ id, name, quality, attr, base, kind }, n) =>
    upTo(kind === 'fodder' ? 1 : 10).map((level) => ({
      fateID: id,
      id: 100 * (n + 1) + level,
      name,
      level,
      type: n + 1,
      attr: `${attr}_${+base * level}`,
      attr3: `${attr}_${+base * level}`,
      upExp: 100 * level * (+quality + 1),
      exp: kind === 'fodder' ? 500 : 50 * (+quality + 1),
      exRes: `12_${50 * (+quality + 1)}`,
      desc2: `可被其他命格吞噬，提供${50 * (+quality + 1)}点经验`,
      exCP: +quality > 3 ? 50 * level : 0,
      desc: kind === 'double' ? '两种命格之力合而为一' : 0,
      isLibra: 1,
      isExpProp: Number(kind === 'fodder'),
      isFairy: Number(kind === 'fairy'),
      isRonghe: Number(kind === 'double'),
    })),
  ),
);

/** The shop has the plain ones; they are made better, or won. */
const PLAIN = 2;
/**
 * Ids go by tens for the part and by ones for the stuff: 紫玉佩 is 280001 + 10 + 1 = 280012, of
 * quality 3. The stuffs must stand from plain to best, because an upgrade goes to the next id.
 */
const ORNAMENTS = ['簪', '佩', '镯', '坠'].flatMap((part, pos) =>
  ['碧玉', '紫玉', '赤玉'].map((stuff, i) => ({
    id: 280001 + 10 * pos + i,
    name: stuff + part,
    icon: ['羽', '玉佩', '环', '水晶'][pos]!,
    part,
    pos,
    quality: i + PLAIN,
  })),
);
sample(
  TblItem,
  ...ORNAMENTS.map(({ id, name, icon, quality }) =>
    thing({
      id,
      name: `${name}/${icon}`,
      quality,
      type: 28,
      subType: 28,
      typeName: '灵饰',
      overlapCount: 1,
      useFor: '英雄佩戴的灵饰',
      getWay: quality === PLAIN ? ways(9) : '',
    }),
  ),
);
// Quality 4 is the last of the three stuffs, so it has neither `upgrade` nor `newid`. From quality
// 2 the way up costs 400109_100|400108_10. A fourth stuff would need the limit of 4 raised in both
// columns.
sample(
  LingShiTpl,
  ...ORNAMENTS.map(({ id, name, part, pos, quality }) => ({
    index: id,
    name,
    quality,
    pos,
    posname: part,
    star: quality,
    drawstar: 3 + quality,
    inten: 20,
    score: 800 * quality,
    resolve: `400109_${5 * quality}`,
    wash: '400109_10',
    washlock: '400109_5',
    washnum: 4,
    identify: '400105_2',
    upgrade: quality < 4 ? `400109_${50 * quality}|400108_${5 * quality}` : 0,
    newid: quality < 4 ? id + 1 : 0,
    des: '温润有灵',
  })),
);

/** Three grades for everybody, and the best of each type. */
const SEALS = ['虎威', '龙骧', '鹰扬', '凤仪'].flatMap((name, i) => [
  ...upTo(3).map((starlev) => ({
    id: 270000 + 10 * i + starlev,
    name: `${name}将军印`,
    type: i + 1,
    starlev,
    quality: starlev + 1,
    levels: 10,
    fodder: starlev > 1 ? `${270000 + 10 * i + 1}_${2 * (starlev - 1)}` : 0,
  })),
  { id: 270000 + 10 * i + 9, name: `${name}天印`, type: i + 1, starlev: 20, quality: 6, levels: 50, fodder: 0 },
]);
sample(
  TblItem,
  ...SEALS.map(({ id, name, quality }) =>
    thing({
      id,
      name: `${name}/印章·${name[0]}`,
      quality,
      type: 30,
      typeName: '印章',
      yzid: id,
      overlapCount: 1,
      useFor: '主公佩戴的印章',
      getWay: ways(133),
    }),
  ),
);
// The check for grades below 3 covers two cases: the third grade is the last that can be reached,
// and the best seal, with `starlev` 20, stands apart with no way up. Its score follows the same
// rule and comes to 30000. `fanhui` counts in seals of the first grade: 270001_2 for the second
// grade, 270001_4 for the third.
sample(
  TplYinZhangBase,
  ...SEALS.map((s) => ({
    id: s.id,
    name: s.name,
    type: s.type,
    starlev: s.starlev,
    pinzhi: s.quality,
    pinfen: 1500 * s.starlev,
    desc: '见印如见将军',
    newid: s.starlev < 3 ? s.id + 1 : 0,
    xiaohao: s.starlev < 3 ? '2_2' : 0,
    ziyuan: s.starlev < 3 ? `${JADE}_${100 * s.starlev}` : 0,
    fanhui: s.fodder,
  })),
);
// Row 0 is needed for a seal that hasn't been strengthened yet. `qhbackdec` is the sum of all
// `qhdec` paid so far: level 3 has cost 2 + 4 + 6 = 12, and 3 * 4 = 12 comes back. Change both
// formulas together, or players gain or lose material by resetting. The index leaves room for 99
// levels per seal, of which the best uses 50.
sample(
  TplYinZhangQiangHua,
  ...SEALS.flatMap((s) =>
    [0, ...upTo(s.levels)].map((qhlev) => ({
      index: 100 * s.id + qhlev,
      id: s.id,
      qhlev,
      zgdec: `30_${80 * s.starlev + 10 * qhlev}|20_${100 * s.starlev + 20 * qhlev}`,
      wjdec: `2_${100 * s.starlev + 20 * qhlev}|1_${1000 * s.starlev + 200 * qhlev}|3_${60 * s.starlev + 10 * qhlev}|4_${5 * s.starlev + qhlev}`,
      bilijia: 100 * qhlev,
      qhdec: qhlev < s.levels ? `400110_${2 * (qhlev + 1)}` : 0,
      qhbackdec: qhlev ? `400110_${qhlev * (qhlev + 1)}` : 0,
    })),
  ),
);

/**
 * Worn in the fifth slot and the sixth: treasures of heroes, then artifacts. Treasures of kind 1 belong to a camp, those of kind 2 to a
 * hero; all others also feed them.
 */
const WORN = lines(
  'id name subType index quality attr kind camp card',
  `
  400141 传国玉玺 2 4 5 2_1500|1_15000 0 -1 0
  400142 太极玉环 2 4 5 56_800|57_800 0 -1 0
  400143 七星宝刀 2 4 4 2_1200 1 0 0
  400144 白玉璧 2 4 3 1_8000 0 -1 0
  400145 青铜符 2 4 2 4_60 0 -1 0
  400171 黄龙钩镰/戟 2 4 5 2_1900|15_300 2 0 1003
  400172 青龙偃月刀/偃月 2 4 5 2_2000|20_400 2 1 2001
  400173 羽扇纶巾/羽扇 2 4 5 2_1800|56_600 2 1 2002
  400174 龙胆亮银枪/枪 2 4 5 2_1900|4_80 2 1 2003
  400175 焦尾琴/书 2 4 5 2_1800|57_600 2 2 3001
  400176 镇岳霸王枪/枪 2 4 5 2_2000|13_300 2 2 3003
  400177 方天画戟/戟 2 4 5 2_2200|20_500 2 3 4001
  400178 闭月罗扇/扇 2 4 5 1_20000|24_600 2 3 4002
  400179 太平九节杖/令 2 4 5 2_2100|56_700 2 4 5001
  400180 遁甲玉简/书 2 4 5 2_2100|57_700 2 5 6001
  400201 轩辕剑 4 5 5 2_2000|15_500 0 0 0
  400202 射日弓 4 5 5 2_1800|13_600 0 0 0
  400203 昆仑玉镜 4 5 4 3_900|21_400 0 0 0
  400204 八卦丹炉 4 5 4 1_20000 0 0 0`,
).map(({ name, ...w }) => ({ ...w, name: name.split('/')[0]!, drawn: name }));
// `subType` is compared as a string, since the table holds nothing else. Whatever isn't '2' is
// taken for an artifact here.
sample(
  TblItem,
  ...WORN.map(({ id, drawn, subType, quality }) =>
    thing({
      id,
      name: drawn,
      quality,
      subType,
      type: 1,
      typeName: subType === '2' ? '灵宝' : '神器',
      overlapCount: 1,
      useFor: '英雄佩戴后大幅提升战力',
      getWay: subType === '2' ? ways(49) : ways(9),
    }),
  ),
);
// `index` counts slots from 0, so 4 is the fifth. The id is the same as in `TblItem`, and also in
// the table of treasures or of artifacts below, which add what is special to each sort.
sample(
  TblEquip,
  ...WORN.map(({ id, name, subType, index, quality, attr }) => ({
    id,
    name,
    index,
    type: 2,
    typeName: subType === '2' ? '灵宝' : '神器',
    attrs: subType === '4' ? 0 : attr, // artifacts have theirs by level
    star: quality,
    grade: quality,
    cp: 5000 * +quality,
  })),
);
// `rank` puts quality first: the kind adds 2000 at most, less than the 5000 between two qualities,
// so quality 5 of kind 2 has 27000 and quality 4 of kind 1 has 21000. `kind` also picks the
// description, so it must stay within 0 to 2. A treasure of quality 5 feeds 500 points as it is,
// but gives back only 250 of `TREASURE_EXP`, at one point each.
sample(
  TblJewel,
  ...WORN.filter((w) => w.subType === '2').map(({ id, name, quality, kind, camp, card }) => ({
    id,
    name,
    quality,
    rank: 5000 * +quality + 1000 * +kind,
    type: kind,
    desc: ['通用灵宝', '阵营灵宝', '专属灵宝'][+kind]!,
    camp,
    card,
    eatexp: 100 * +quality,
    backItem: `${TREASURE_EXP}_${50 * +quality}`,
    idesc: kind === '1' ? '由其他阵营的英雄佩戴时，属性减半' : '天地所钟，人间难得',
  })),
);
sample(
  TblItem,
  thing({
    id: TREASURE_EXP,
    name: '灵宝精华/水晶',
    quality: 2,
    type: 21,
    typeName: '材料',
    useFor: '强化灵宝，每份提供1点经验',
    getWay: ways(9),
  }),
  thing({ id: TREASURE_CORE, name: '灵宝玉髓/玉佩', quality: 4, type: 21, typeName: '材料', useFor: '突破灵宝的材料', getWay: ways(9) }),
);
// The filter comes before the numbering, so `index` counts artifacts alone, from 1 to 4, wherever
// they stand in `WORN`.
sample(
  TblFairy,
  ...WORN.filter((w) => w.subType === '4').map(({ id, name }, i) => ({
    index: i + 1,
    id,
    name,
    type: '神器',
    desc: '佩戴者习得对应仙术后激活',
    itemDesc: '上古遗物，威力无穷',
    meltItems: '400111_50',
  })),
);
