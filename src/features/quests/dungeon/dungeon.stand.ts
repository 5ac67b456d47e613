// The gem dungeon on the stand-in server: chapters of six stages, whose stars follow what their victories were like.
import { TblCard, TblGem, TblGemChapter, TblGemStar, TblOperTip } from '#gen/tables';
import { CardFormatDefine, GlobalID, type IdCount, InsMapType, row, rows } from '#kit';
import { stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { guard } from '#stand/guards';
import { lineUps } from '#stand/lineups';
import { sample, upTo } from '#stand/pack';
import { type Player, player } from '#stand/player';
import { GemOpDef, STARS, starsOf, suits } from './stages.ts';

const CHAPTERS = 9;
const STAGES = 6;
const BASE = 370_000;
const LINE_UP = CardFormatDefine.CardFormatDefine_TEMP_GEM;
const FIRSTS = 5;
/**
 * The bit for a passed stage, as a positive number. It is added and not joined with |, which would
 * give a negative one.
 */
const PASSED = 2 ** 31;
/**
 * Each number is the end of an id in the TblOperTip rows below: 2 stands for 13.16.2, the text
 * about passing earlier stages.
 */
const Refused = { stage: 2, firsts: 3, reward: 4 };
/** The first condition looks at the line-up, the second counts those who have fallen. */
const CONDITIONS = [
  { con1: 14, con1Type: 2, con1Parm: 0, showCon1: '以任意阵容通关', con2Parm: 2 },
  { con1: 6, con1Type: 2, con1Parm: 1, showCon1: '上阵至少1名前排英雄', con2Parm: 1 },
  { con1: 0, con1Type: 2, con1Parm: 2, showCon1: '上阵至少2名蜀国英雄', con2Parm: 1 },
  { con1: 8, con1Type: 1, con1Parm: 2, showCon1: '上阵至多2名法师', con2Parm: 0 },
  { con1: 1, con1Type: 2, con1Parm: 1, showCon1: '上阵至少1名魏国英雄', con2Parm: 1 },
  { con1: 9, con1Type: 0, con1Parm: 1, showCon1: '上阵正好1名辅助英雄', con2Parm: 0 },
];
const all = upTo(CHAPTERS * STAGES);
/**
 * One power for each stage in the order of the list; stage n reads it back as powers[n - 1].
 */
const powers = guard(
  InsMapType.IMT_Gem,
  all.map((n) => ({ id: BASE + n, name: `宝石副本第${n}关`, chapter: (n - 1) / 4, count: 3 + (n % 4), boss: n % STAGES === 0 })),
);
sample(
  TblGem,
  ...all.map((n) => {
    // The six conditions repeat in each chapter, so stage 7 has that of stage 1. con2Parm is taken
    // out because it also shapes the wording of the second condition.
    const { con2Parm, ...first } = CONDITIONS[(n - 1) % STAGES]!;
    return {
      index: n,
      chapter: Math.ceil(n / STAGES),
      pass: ((n - 1) % STAGES) + 1,
      isBoss: n % STAGES ? 0 : 1,
      insID: BASE + n,
      ...first,
      con2: 1,
      con2Type: 1,
      con2Parm,
      showCon2: con2Parm ? `阵亡不超过${con2Parm}人` : '无人阵亡',
      recCP: powers[n - 1]!,
      firstRwd: `${230000 + 100 * (n % 4) + Math.min(6, 1 + Math.floor(n / 5))}_1|206087_${5 + n}|701001_${2000 * n}`,
    };
  }),
);
sample(
  TblGemChapter,
  ...upTo(CHAPTERS).map((chapter) => ({
    chapter,
    name: `第${chapter}章`,
    mapRes: `gem_${chapter}`,
    rwd: 0,
    showRwd: `701002_${100 * chapter}|400106_${2 * chapter}|206087_${30 * chapter}`,
  })),
);
// 27 thresholds, 6 stars apart, end at 162, which is just what 54 stages with three stars give.
// Five of them make a tier, so the first reaches from 6 to 30.
sample(
  TblGemStar,
  ...upTo(CHAPTERS * 3).map((n) => ({
    index: STARS * 2 * n,
    lev: Math.ceil(n / 5),
    desc: `累计${STARS * 2 * n}星`,
    stageRwd: `701002_${20 * n}|206087_${10 * n}`,
    dailyRwd: `701001_${5000 * n}|206087_${4 * n}`,
  })),
);
sample(
  TblOperTip,
  ...['领取成功', '请先通关前面的关卡', '今日首通次数已用完', '尚未达成'].map((desc, n) => ({ id: `13.16.${n + 1}`, desc })),
);

export const gemDungeon = stand(() => ({
  state: { done: new Map<number, number>(), firsts: 0, chapters: 0, daily: 0, stars: [] as number[] },
  // Only the count of first victories and the daily claim start anew; stars and the other claims
  // last.
  day(s) {
    s.firsts = s.daily = 0;
  },
  sync: {
    '13.17': (s) => ({
      leveldoneinfos: [...s.done].map(([insindex, doneinfo]) => ({ insindex, doneinfo })),
      firstdoneusecount: s.firsts,
      chapterprizegetlog: s.chapters,
      dailyprizegetlog: s.daily,
      starsprizegetlog: s.stars,
    }),
  },
  on: {
    '13.15': ({ opttype, param1 }, s, _, me) => {
      const stars = [...s.done.values()].reduce((sum, done) => sum + starsOf({ done }), 0);
      // Hands out the rewards, notes the claim and answers with code 1, the one MgrGemIns takes as
      // done, along with what was asked for.
      const give = (rwds: readonly IdCount[], keep: () => void) => {
        me.of(player).win(...rwds);
        keep();
        return { code: 1, parm1: opttype, parm2: param1 };
      };
      if (opttype === GemOpDef.GOP_Fight) {
        const stage = row(TblGem, param1);
        const before = s.done.get(param1) ?? 0;
        // Stages are entered only when won, one after the other, so the size tells how far the
        // player is: with six entries, 7 is the highest allowed.
        if (!stage || param1 > s.done.size + 1) return Refused.stage;
        // The daily limit holds for stages not yet won; playing a won one again is free, but
        // brings no goods.
        if (!before && s.firsts >= GlobalID.getVal(FIRSTS)) return Refused.firsts;
        const heroes = me
          .of(lineUps)
          .fighting(LINE_UP)
          .map(({ hero }) => row(TblCard, { id: hero.cardid })!);
        // Filled in by the after callback while begin runs, and read for the third star further
        // down.
        let fallen = 0;
        const won = me.of(fights).begin(stage.insID, {
          lineUp: LINE_UP,
          goods: before ? [] : stage.firstRwd,
          after({ own }) {
            fallen = own.filter(({ hp }) => hp <= 0).length;
          },
        });
        // A defeat leaves no trace: no first victory is used up and no star is changed.
        if (!won) return undefined;
        if (!before) s.firsts++;
        const met = [
          true,
          suits(
            stage,
            heroes.map(({ camp, job, star }) => ({ Camp: camp, job, Star: star })),
          ),
          fallen <= stage.con2Parm,
        ];
        // Stars add up over several victories. With 3 from before and a fight that meets the first
        // and third conditions, 3 | 1 | 4 gives 7. The & 7 drops the old passed bit, or adding it
        // again would double it.
        s.done.set(param1, met.reduce((bits, on, n) => (on ? bits | (1 << n) : bits), before & 7) + PASSED);
        return undefined;
      }
      if (opttype === GemOpDef.GOP_DayRwd) {
        // The highest threshold reached is the one paid: 13 stars bring the reward for 12. This
        // matches the first entry of the client's list.
        const reward = rows(TblGemStar).findLast(({ index }) => stars >= index);
        return !reward || s.daily ? Refused.reward : give(reward.dailyRwd, () => void (s.daily = 1));
      }
      if (opttype === GemOpDef.GOP_RushRwd) {
        const reward = row(TblGemStar, param1);
        // param1 is the star count of the reward, which is both the key of its row and what is
        // remembered as claimed.
        return !reward || stars < param1 || s.stars.includes(param1)
          ? Refused.reward
          : give(reward.stageRwd, () => void (s.stars = [...s.stars, param1]));
      }
      const chapter = row(TblGemChapter, param1);
      // For an unknown chapter the list is empty and every gives true, which is why the row itself
      // is checked as well.
      const full = rows(TblGem, { chapter: param1 }).every(({ index }) => starsOf({ done: s.done.get(index) ?? 0 }) === STARS);
      if (!chapter || !full || (s.chapters >>> param1) & 1) return Refused.reward;
      return give(chapter.showRwd, () => void (s.chapters |= 1 << param1));
    },
  },
}));
/** A chapter without a missing star, and half of the next. */
export const sampleDungeon = ({ me }: Player) => {
  // Stages 1 to 6 get all three stars and 7 to 9 the first two, which makes 24 stars with stage 10
  // next.
  for (const n of upTo(STAGES + 3)) me.of(gemDungeon).done.set(n, PASSED + (n > STAGES ? 3 : 7));
};
