// What achievements give on the stand-in server: prizes for their points, and insights that heroes wear.
import { TblAchRwds, TblAchSkill, TblOperTip, TblSkill } from '#gen/tables';
import { row } from '#kit';
import { achievements } from '#stand/achievements';
import { stand } from '#stand/feature';
import { lines, sample } from '#stand/pack';
import { player } from '#stand/player';

// The index is the number of points a prize asks for, and '9.43' looks a row up by exactly that
// number.
sample(
  TblAchRwds,
  ...lines(
    'index rwd',
    `
    0 0
    20 701002_50
    50 207015_2
    100 400105_10
    180 207012_1
    300 701002_200
    450 500011_1
    650 207012_3
    900 701002_500
    1200 500004_5
    99999 0`,
  ),
);
/**
 * Ids follow the order of the lines, starting at 840, so 坚壁清野 in the fourth line gets 843; a line
 * inserted above it would shift that. The mission column names the achievements that must all be
 * claimed.
 */
const INSIGHTS = lines(
  'name type mission effect',
  `
  兵贵神速 1 101|201 攻击速度提升，首回合先于敌人行动
  以逸待劳 1 301|501|601 每回合未被攻击时，下回合攻击提升
  破釜沉舟 1 102|202|302|502 生命低于三成时，攻击大幅提升
  坚壁清野 2 101|701 受到的伤害降低
  金城汤池 2 201|601|702 全队格挡率提升
  上兵伐谋 3 301|801 技能回复更多怒气
  同舟共济 3 901|1001 治疗效果提升
  围魏救赵 4 401|501 有几率使攻击同伴的敌人眩晕
  声东击西 4 202|601|801|902|1002 攻击时有几率令敌人沉默
  知己知彼 5 102|202|302|402|502|602 对同阵营的敌人伤害提升`,
).map(({ name, effect, ...insight }, n) => ({ ...insight, index: 840 + n, name, effect, res: n % 4 ? 0 : 1 }));
sample(TblAchSkill, ...INSIGHTS.map(({ name: _, effect: __, ...insight }) => insight));
// TblSkill shares the id of the insight, because the client builds its EntitySkill from the index
// in TblAchSkill.
sample(
  TblSkill,
  ...INSIGHTS.map(({ index: id, name, effect }) => ({
    id,
    name,
    level: 1,
    resID: name,
    quality: 2 + (id % 3),
    typeName: '心得',
    effSum: effect,
    effDesc: effect,
    bonusCP: 500,
  })),
);
/**
 * The code is also the last part of the tips' ids below, so both must change together.
 */
const REFUSED = 1;
sample(TblOperTip, { id: `9.40.${REFUSED}`, desc: '任务尚未全部完成' }, { id: `9.43.${REFUSED}`, desc: '成就点不足' });

interface State {
  awards: number[];
  /** Who wears each insight that was learned. */
  insights: Map<number, number>;
}
export const achievementPrizes = stand<State>((me) => {
  const all = me.of(achievements);
  const owner = me.of(player);
  return {
    state: { awards: [], insights: new Map() },
    sync: {
      '9.42': ({ awards, insights }) => ({
        gotawards: awards,
        xindeinfos: [...insights].map(([skillid, cardonlyid]) => ({ skillid, cardonlyid })),
      }),
    },
    on: {
      '9.43'({ getpoint }, { awards }) {
        // Points are a threshold and are not spent: with 30 points the prize at 20 is given, while
        // the one at 50 is refused.
        const tpl = row(TblAchRwds, { index: getpoint });
        if (!tpl || awards.includes(getpoint) || all.points < getpoint) return REFUSED;
        awards.push(getpoint);
        owner.win(...tpl.rwd);
        return { code: 0, parm1: getpoint };
      },
      '9.40'({ skillid }, { insights }) {
        const tpl = row(TblAchSkill, { index: skillid });
        if (!tpl || insights.has(skillid) || !tpl.mission.every((index) => all.got.has(index))) return REFUSED;
        insights.set(skillid, 0);
        return { code: 0, parm1: skillid };
      },
      '3.131'({ cardonlyid, skillid, npos }, { insights }) {
        // A skillid of 0 empties the place npos, so it needs no check for being learned.
        if (skillid && !insights.has(skillid)) return REFUSED;
        for (const hero of owner.heroes) {
          const before = hero.xindeinfos ?? [];
          const takes = hero.cardonlyid === cardonlyid;
          // The insight leaves whoever wore it, and the chosen hero also loses what stood in that
          // place; so an insight has one wearer and a place one insight.
          const kept = before.filter((one) => one.skillid !== skillid && !(takes && one.npos === npos));
          const after = takes && skillid ? [...kept, { skillid, npos }] : kept;
          // An equal length means that nothing was taken from another hero. For the chosen one it
          // proves nothing, as one insight may have replaced another.
          if (after.length === before.length && !takes) continue;
          owner.grow(hero, { xindeinfos: after });
        }
        // Wearers are read back from the heroes once all of them are changed, which also covers an
        // insight that was pushed out of its place; 0 means nobody.
        for (const id of insights.keys())
          insights.set(id, owner.heroes.find(({ xindeinfos = [] }) => xindeinfos.some((one) => one.skillid === id))?.cardonlyid ?? 0);
        return 0;
      },
    },
  };
});
