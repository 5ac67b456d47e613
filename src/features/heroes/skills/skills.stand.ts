// Talents and assist skills on the stand-in server.
import type { stSingleCardInfo } from '#gen/net';
import { TblAssistSkill, TblItem, TblOperTip, TblQuanju, TblSkill, TplCardSkill } from '#gen/tables';
import { GlobalID, Parse2Itm, row } from '#kit';
import { type Hero, type Me, stand } from '#stand/feature';
import { type Goods, resources } from '#stand/goods';
import { lines, sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { finery } from '#stand/seasoned';

/**
 * Talents and assist skills both get rows for levels 1 to 5. Raising a skill at level 5 looks for
 * a row 6, finds none and is refused.
 */
const LEVELS = 5;
const GOLD = 1;
const ORDER = 431002;
const BELL = 431003;
const TALENTS = lines(
  'name effect',
  `
    铜墙铁壁 受到的伤害降低
    以守为攻 格挡后反击敌人
    势如破竹 击倒敌人后攻击提升
    一骑当千 对生命低于一半的敌人伤害提升
    神机妙算 必杀技伤害提升
    料敌先机 首回合先于敌人行动
    仁心仁术 治疗效果提升
    同仇敌忾 同伴倒下时全队攻击提升`,
);
const ASSISTS = lines(
  'name effect',
  `
    天降甘霖 降临时治疗全队
    雷霆万钧 降临时攻击敌方全体
    混沌护体 降临时为生命最低的同伴加上护盾
    乾坤倒转 降临时驱散敌方的增益`,
);
/**
 * Talents take the ids 800 to 807 and assist skills 820 to 823. The price tables below work out
 * the same ids from the position in each list, so the offsets have to stay equal.
 */
const known = [...TALENTS.map((skill, n) => ({ ...skill, id: 800 + n })), ...ASSISTS.map((skill, n) => ({ ...skill, id: 820 + n }))];
sample(
  TblSkill,
  ...known.flatMap(({ id, name, effect }) =>
    upTo(LEVELS).map((level) => {
      // Level 3 reads 15%.
      const text = `${effect}（${5 * level}%）`;
      return {
        id,
        level,
        name,
        resID: name,
        quality: 2 + (id % 3),
        typeName: '被动技能',
        effSum: text,
        effDesc: text,
        bonusCP: 200 * level,
      };
    }),
  ),
);
// Each level has its own price in books and what a reset gives back for all levels so far. Level 3
// costs 15 books; reaching it took 5 + 10 + 15 = 30, and a reset returns 4 + 8 + 12 = 24 for 30000
// coins. The index stays unique while levels are below 100.
sample(
  TplCardSkill,
  ...TALENTS.flatMap((_, n) =>
    upTo(LEVELS).map((lev) => ({
      index: 100 * n + lev,
      id: 800 + n,
      lev,
      quality: 2 + (n % 3),
      itemCost: `${800 + n}_${5 * lev}`,
      srcCost: `${GOLD}_${10000 * lev}`,
      itemReturn: `${800 + n}_${upTo(lev).reduce((sum, l) => sum + 4 * l, 0)}`,
      itemRecovery: `${800 + n}_${upTo(lev).reduce((sum, l) => sum + 4 * l, 0)}`,
    })),
  ),
);
// The first level's price is the price of unlocking: 5 orders, then 10, up to 25.
sample(
  TblAssistSkill,
  ...ASSISTS.flatMap((_, n) => upTo(LEVELS).map((lev) => ({ index: 100 * n + lev, id: 820 + n, lev, unLockItm: `${ORDER}_${5 * lev}` }))),
);
sample(
  TblItem,
  // a talent's book has its number
  ...TALENTS.map(({ name }, n) =>
    thing({ id: 800 + n, name: `${name}/兵法·${name![0]}`, type: 21, quality: 3, useFor: `领悟与升级武学“${name}”` }),
  ),
  thing({ id: ORDER, name: '助战令/令', type: 21, quality: 3, useFor: '解锁与升级助战技能' }),
  thing({ id: BELL, name: '混沌铃/铃', type: 21, quality: 3, useFor: '提升混沌英雄降临的概率' }),
);
// One rise of the odds costs two bells; 2000 is a base chance of 20%, as the client divides by
// 100.
sample(TblQuanju, { id: 809, strValue: `${BELL}_2` }, { id: 810, value: 2000 });
/**
 * The last part of a key is the code in the answer, so 6, 4 and 5 must match Done and 1 must match
 * Refused.
 */
const SAID = {
  '3.97.1': '该武学无法领悟',
  '3.97.6': '领悟成功',
  '3.98.1': '该武学无法重置',
  '3.98.4': '重置成功',
  '3.99.1': '武学已达最高等级',
  '3.99.5': '升级成功',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

/** The result codes of a yes. */
const Done = { Learned: 6, Reset: 4, Raised: 5 };
/** And that of a no. */
const Refused = 1;
/** Takes a price, and puts another talent into a place of a hero, or none. */
function put(me: Me, { cardonlyid, pos }: { cardonlyid: number; pos: number }, done: number, next: (old?: Talent) => Change | undefined) {
  const p = me.of(player);
  const hero = p.hero(cardonlyid);
  const talents = (hero?.juexue ?? []) as Talent[];
  // `next` sees the talent now in the place, or undefined, and decides alone whether the change is
  // allowed. It returns nothing to refuse, and that happens before anything is spent.
  const change = next(talents.find((one) => one.pos === pos));
  if (!hero || !change) return Refused;
  const lacking = p.spend(...change.price);
  // What spend reports as lacking becomes the answer's code, and the hero has not been touched
  // yet.
  if (lacking) return lacking;
  // Drops whatever was in the place and adds the new talent there. A change without a talent
  // leaves the place empty, which is what a reset is.
  p.grow(hero, { juexue: [...talents.filter((one) => one.pos !== pos), ...(change.talent ? [{ ...change.talent, pos }] : [])] });
  p.give(...(change.returned ?? []));
  return done;
}
type Talent = stSingleCardInfo['juexue'][number];
interface Change {
  price: readonly Goods[];
  talent?: Omit<Talent, 'pos'>;
  returned?: readonly Goods[];
}
const level = (id: number, lev: number) => row(TplCardSkill, { id, lev });

export const skillServer = stand(() => ({
  /** Levels of the assist skills, by id. */
  state: { assists: new Map<number, number>() },
  sync: {
    '3.173': ({ assists }, me) => ({
      skillinfos: [...assists].map(([skillid, skilllev]) => {
        // The player's skills are stored without their wearer, so he is found among the heroes; 0
        // stands for nobody.
        const wearer = me.of(player).heroes.find((h) => h.assistfightinfo?.skills?.[0]?.skillid === skillid);
        return { skillid, skilllev, cardonlyid: wearer?.cardonlyid ?? 0 };
      }),
    }),
  },
  on: {
    '3.97'(ask, _, push, me) {
      const first = level(ask.skillid, 1);
      // Refuses a place that is taken and a skill without a first level.
      const learn = (old?: Talent) => (old || !first ? undefined : { price: first.itemCost, talent: { skillid: ask.skillid, lev: 1 } });
      // The answer repeats the request's fields and adds the code.
      push('3.97', { ...ask, thecode: put(me, ask, Done.Learned, learn) });
    },
    '3.98'(ask, _, push, me) {
      const reset = (old?: Talent) => {
        const now = old && level(old.skillid, old.lev);
        // The price is the coin cost of the present level, joined back into text such as 1_30000
        // for `resources`; the books come back as goods.
        return now && { price: resources(now.srcCost.join('_')), returned: now.itemReturn };
      };
      push('3.98', { ...ask, thecode: put(me, ask, Done.Reset, reset) });
    },
    '3.99'(ask, _, push, me) {
      const raise = (old?: Talent) => {
        const next = old && level(old.skillid, old.lev + 1);
        // Pays for the level to be reached, not the present one: from 2 to 3 costs 15 books.
        return next && { price: next.itemCost, talent: { skillid: next.id, lev: next.lev } };
      };
      push('3.99', { ...ask, thecode: put(me, ask, Done.Raised, raise) });
    },
    '3.170'({ opttype, skillid, cardonlyid }, { assists }, _, me) {
      // Raising an assist skill names no hero, so he may be missing here until the check further
      // down.
      const p = me.of(player);
      const hero = p.hero(cardonlyid);
      const odds = hero?.assistfightinfo?.alternateodds ?? 0;
      // Merges into what is there, so a change of skill keeps the odds and a change of odds keeps
      // the skill.
      const change = (who: Hero, more: object) => p.grow(who, { assistfightinfo: { ...who.assistfightinfo, ...more } });
      if (opttype === 0) {
        // A skill not yet owned counts as level 0, so unlocking and raising take the same path.
        const lev = (assists.get(skillid) ?? 0) + 1;
        const next = row(TblAssistSkill, { id: skillid, lev });
        // No such level is refused; otherwise the code is what spend returns, and 0 lets the level
        // rise.
        const code = next ? p.spend(...next.unLockItm) : Refused;
        if (!code) {
          assists.set(skillid, lev);
          // Heroes carry their own copy of the level, which would stay behind if only the map were
          // raised.
          for (const h of p.heroes)
            if (h.assistfightinfo?.skills?.[0]?.skillid === skillid) change(h, { skills: [{ skillid, skilllev: lev }] });
        }
        // The level aimed at is sent even after a refusal; the client looks at the code first.
        return { code, parm1: skillid, parm2: lev, parm3: opttype };
      }
      if (!hero) return Refused;
      if (opttype === 1) {
        // A skill serves one hero at a time, so it is taken from its wearer before the new one
        // gets it. Id 0 means taking off and skips this.
        for (const h of p.heroes) if (skillid && h.assistfightinfo?.skills?.[0]?.skillid === skillid) change(h, { skills: [] });
        change(hero, { skills: skillid ? [{ skillid, skilllev: assists.get(skillid) ?? 1 }] : [] });
        return { code: 0, parm1: skillid, parm2: assists.get(skillid) ?? 0, parm3: opttype };
      }
      const code = p.spend(...Parse2Itm(GlobalID.getStrVal(809)));
      // Adds five percentage points: a hero without any goes from 20% to 25% with the base above.
      if (!code) change(hero, { alternateodds: odds + 500 });
      // Names no skill, as the client needs just the kind of request here.
      return { code, parm3: opttype };
    },
  },
}));
// Goes through the ordinary handler for learning, so the price is paid and a taken place refuses
// it; 801 is the second talent of the list.
finery.push(({ me }, { cardonlyid }) => me.ask('3.97', { cardonlyid, skillid: 801 }));
