// What heroes cost: levels, grades, stars, and the pieces and items that stand for heroes.
import {
  TblFragment,
  TblItem,
  TblSkill,
  TplCardAttr,
  TplCardBack,
  TplCardLev,
  TplCardQua,
  TplCardStar,
  TplCardStarItem,
  TplCardStarTask,
  TplFateGrid,
} from '#gen/tables';
import { lines, sample, upTo } from '../pack.ts';
import { ways } from './functions.ts';
import { attrs, forms, HEROES, heroId, heroItem } from './heroes.ts';
import { thing } from './items.ts';

/** Resource types and items that are spent. */
const GOLD = 1;
const HERO_EXP = 8;
const INSIGHT = 20; // by the player's value, as the grades want it
const GRADE_PILL = 400107;
const ESSENCE = 400108;
const EXP_BOOK = 206006;

/** Heroes rise up to this level. */
const LEVELS = 300;
/** A grade for every 20 levels; the first comes with a hero. */
const GRADES = 14;
const gradeFor = (level: number) => Math.min(GRADES, Math.floor((level - 1) / 20));
const spent = { gold: 0, exp: 0 };
sample(
  TplCardLev,
  ...upTo(LEVELS).map((id) => {
    const gold = Math.round((100 * id ** 1.6) / 10) * 10;
    const exp = Math.round((60 * id ** 1.7) / 10) * 10;
    spent.gold += gold;
    spent.exp += exp;
    const grade = gradeFor(id);
    return {
      id,
      insqua: grade,
      star: grade < 5 ? 3 : grade,
      cost: `${GOLD}_${gold}|${HERO_EXP}_${exp}`,
      totalCost: `${GOLD}_${spent.gold}|${HERO_EXP}_${spent.exp}`,
    };
  }),
);
sample(
  TplCardQua,
  ...upTo(GRADES).map((id) => ({
    id,
    level: id * 20,
    star: id < 5 ? 3 : id,
    costWealth: `${INSIGHT}_${500 * id * id}`,
    costItem: `${GRADE_PILL}_${10 * id}`,
    totalCostWealth: `63_${upTo(id).reduce((sum, n) => sum + 500 * n * n, 0)}`,
    totalCostItem: `${GRADE_PILL}_${upTo(id).reduce((sum, n) => sum + 10 * n, 0)}`,
  })),
);
/** Anybody of his camp serves a hero, and the one who is next to him there. */
const friendOf = ({ sign, camp }: (typeof HEROES)[number]) => {
  const own = HEROES.filter((h) => h.camp === camp);
  return own[(own.findIndex((h) => h.sign === sign) + 1) % own.length]!.sign;
};
sample(
  TplCardAttr,
  ...HEROES.map((h) => ({
    id: h.sign,
    attrs: attrs(h.job, 0.05 * (1 + h.quality / 10)),
    fujiang: `1_${h.camp}|2_${friendOf(h)}|1_${h.camp}|1_${h.camp}`,
  })),
);

/** Places that open around a hero: 1 for runes, by level and by star; then by star 2 for talents, 3 for deputies, 5 for insights. */
const PLACES = { 1: [0, 7], 2: [5, 7, 10, 13], 3: [6, 7, 8, 9], 5: [8, 10, 12, 16] };
sample(
  TplFateGrid,
  ...Object.entries(PLACES).flatMap(([type, stars]) =>
    stars.map((star, gid) => ({ id: +type * 100 + gid, gid, type, star, lev: star ? 0 : 60 })),
  ),
);

/** From this star on heroes rise by tasks. */
const ASCENDS = 11;
/** Up to this one the palace promotes them. */
const PROMOTED = 5;
const STEPS = upTo(10);
const ascending = forms.filter(({ star, last }) => star >= ASCENDS && star < last);
const taskId = (hero: number, step: number) => hero * 100 + step;
/** How a price names all camps. */
const ANY = -1;
/** The next star takes a copy as it was found, and others of the same star, from the fourth on of his camp. */
sample(
  TplCardStar,
  ...forms.map(({ sign, camp, star, born, last, id }) => ({
    id,
    way: star <= PROMOTED && star < last ? 1 : 2,
    task: star >= ASCENDS && star < last ? STEPS.map((step) => taskId(id, step)).join('|') : 0,
    newID: star < last ? id + 1 : 0,
    cost1: star < last ? `${heroId(sign, born)}_${star < 9 ? 1 : 2}` : 0,
    cost2: star < last ? `${star === 3 ? ANY : camp}_${Math.min(star, 6)}_${star < 9 ? 2 : 3}` : 0,
    srcCost: star < last && star > 7 ? `${ESSENCE}_${50 * (star - 7)}` : 0,
  })),
);
/** Skills that ascending heroes may choose, better with each star. */
const IMMORTAL_ARTS = lines(
  'id name does',
  `
  90001 天罡诀 每回合开始时清除自身一个负面状态，并获得护盾，持续两回合。生命低于一半时护盾翻倍，受到的伤害降低
  90002 地煞诀 造成的伤害提高
  90003 太极诀 每回合恢复生命
  90004 两仪诀 暴击率提高
  90005 四象诀 速度提高`,
);
sample(
  TblSkill,
  ...IMMORTAL_ARTS.flatMap(({ id, name, does }) =>
    upTo(4).map((level) => {
      const effect = `${does}${5 * level}%`;
      return {
        id,
        level,
        name,
        resID: name,
        typeName: '仙术',
        quality: 5,
        desc: effect,
        effDesc: effect,
        effSum: effect,
        bonusCP: 1000 * level,
      };
    }),
  ),
);
/** In turns: copies, others of his camp, essence, and pills or cards as the player likes; every fifth offers two immortal skills. */
sample(
  TplCardStarTask,
  ...ascending.flatMap(({ id, sign, camp, star, born }) =>
    STEPS.map((step) => {
      const size = (star - ASCENDS) * STEPS.length + step;
      return {
        id: taskId(id, step),
        selfCnt: step % 4 === 1 ? 1 : 0,
        cardCost1: step % 4 === 1 ? `${heroId(sign, born)}_1` : 0,
        cardCost2: step % 4 === 2 ? `${camp}_5_${star - 9}` : 0,
        itemCost1: `${ESSENCE}_${20 * size}`,
        itemCost3: step % 4 === 3 ? `${GRADE_PILL}|${EXP_BOOK}` : 0,
        itemCost3Num: step % 4 === 3 ? 10 + size : 0,
        attr: `${1 + (step % 4)}_${2000 + 100 * size}`,
        levMax: 5,
        desc: `${['生命', '攻击', '防御', '速度'][step % 4]}_+${(2 + size / 10).toFixed(1)}%`,
        optBuff:
          step % 5 ? 0 : [0, 1].map((n) => `${IMMORTAL_ARTS[(step / 5 + camp + n) % IMMORTAL_ARTS.length]!.id}_${star - 10}`).join('|'),
      };
    }),
  ),
);
sample(
  TplCardBack,
  ...upTo(15).map((star) => ({ id: star, star, cost1: `${HERO_EXP}_${100 * star ** 2}`, cost2: `${ESSENCE}_${star}|701026_${2 * star}` })),
);

sample(
  TblItem,
  ...forms.map((h) =>
    thing({
      id: heroItem(h.id),
      name: h.name,
      type: 7,
      typeName: '英雄',
      quality: h.quality,
      cardID: h.id,
      cardCamp: h.camp,
      useFor: `获得${h.star}星英雄${h.name}`,
      getWay: h.star === h.born ? ways(26, 43) : ways(65),
    }),
  ),
);

/** Pieces of a hero as he is found: thirty make one of three stars, more the rarer ones. */
const found = forms.filter((h) => h.star === h.born);
export const pieceOf = (id: number) => 20000000 + id;
sample(
  TblItem,
  ...found.map((h) =>
    thing({
      id: pieceOf(h.id),
      name: `${h.name}碎片/${h.name}`,
      type: 19,
      typeName: '英雄碎片',
      quality: h.quality,
      cardID: h.id,
      cardCamp: h.camp,
      isPatch: 1,
      canMelt: 1,
      meltMat: `35_${h.born}`,
      useFor: `集齐后可合成英雄${h.name}`,
      getWay: ways(9),
    }),
  ),
);
sample(
  TblFragment,
  ...found.map((h) => ({
    id: pieceOf(h.id),
    reqNum: 10 * h.born,
    products: `${h.id}_1`,
    rdTip: 1,
    starNum: h.born,
    job: h.job,
    camp: h.camp,
  })),
);

/** Souls that stand in for any hero of a camp and star: 101 for all camps, 103 for 阴 and 阳. */
const SOULS: [camp: number, name: string][] = [
  [0, '魏'],
  [1, '蜀'],
  [2, '吴'],
  [3, '群'],
  [4, '阴'],
  [5, '阳'],
  [101, '万能'],
  [103, '阴阳'],
];
const souls = SOULS.flatMap(([camp, name]) =>
  [3, 4, 5, 6, 9].map((star) => ({ id: 410000 + 100 * camp + star, camp, star, name: `${name}·${star}星将魂` })),
);
sample(TplCardStarItem, ...souls.map(({ id, camp, star }) => ({ id, camp, star })));
sample(
  TblItem,
  ...souls.map(({ id, camp, star, name }) =>
    thing({
      id,
      name: `${name}/虎符`,
      type: 22,
      typeName: '将魂',
      quality: Math.min(5, star - 2),
      cardCamp: camp,
      isSpirit: 1,
      useFor: `升星时可替代一名${star}星英雄`,
      getWay: ways(43),
    }),
  ),
);
