// The pools of the summon screen, with what they hold.
import { globals } from '#gen/globals';
import { TblQuanju, TblSummon, TplSummonPro } from '#gen/tables';
import { LotteryType } from '#kit';
import { stand } from '#stand/feature';
import { figure } from '#stand/models';
import { lines, sample } from '#stand/pack';
import { HEROES, heroId, heroItem } from '#stand/rows/heroes';
import '#stand/pools';
import { player } from '#stand/player';
import { recruitGift as giftOf } from './MgrMainSummon.ts';

/** She receives whoever comes to draw. */
const SUMMONER = 500031;
figure(SUMMONER, { name: '貂蝉', size: 1.7 });
// The present needs both its id and its number of draws; if either were lacking, `recruitGift` of
// the summon screen would give undefined and the box would stay hidden.
sample(
  TblQuanju,
  { id: globals.summoner, value: SUMMONER, desc: '招募界面的人物' },
  { id: globals.recruitGift, value: 500011, desc: '招募好礼' },
  { id: globals.recruitGiftDraws, value: 100, desc: '招募好礼所需次数' },
  { id: globals.recruitGiftLevel, value: 20, desc: '招募好礼领取等级' },
);

const { SP_POINT, SP_YOUQING, SP_BASIC, SP_ADV } = LotteryType;
// Prices are written as id and count: '2_200' is 200 of resource 2, '207012_1' is one token.
sample(
  TblSummon,
  { id: 1, type: SP_POINT, srcCost: '10_1000', vipLev: 1, playAni: 1 },
  { id: 2, type: SP_YOUQING, srcCost: '4_10', freeCnt: 1, playAni: 1 },
  { id: 3, type: SP_BASIC, itemCost: '207015_1', freeCnt: 1, playAni: 1 },
  { id: 4, type: SP_ADV, srcCost: '2_200', itemCost: '207012_1', freeCnt: 1, playAni: 1 },
);

/** Camps whose heroes come with all the others, and seldom. */
const USUAL = 4;
const SELDOM = 6;
/** In percent, by pool and by the star with which a hero is found. */
const CHANCES = lines(
  'pool five four three',
  `
  0 100 0 0
  1 0 10 90
  2 1 19 80
  3 8 32 60`,
);
const STARS = [
  ['five', 5, '五星'],
  ['four', 4, '四星'],
  ['three', 3, '三星'],
] as const;
const WHOLE = 1000;
/**
 * Runs on through all pools and stars, so that no two rows share an index.
 */
let index = 0;
for (const chances of CHANCES)
  for (const [field, star, name] of STARS) {
    // Camps from 6 on are left out. Of the others, camps below 4 weigh 2 and the rest weigh 1.
    const found = HEROES.filter(({ born, camp }) => born === star && camp < SELDOM);
    const parts = found.map(({ camp }) => (camp < USUAL ? 2 : 1));
    const sum = parts.reduce((all, part) => all + part, 0);
    const whole = +chances[field] * WHOLE;
    const odds = parts.map((part) => Math.floor((whole * part) / sum));
    // Rounding down leaves a rest, which goes to the first hero so that the sum stays exact. For 8
    // percent, 8000 parts with weights 2, 2, 1, 1, 1 give 2285, 2285 and three times 1142,
    // together 7996; the first gets the missing 4.
    odds[0]! += whole - odds.reduce((all, part) => all + part, 0);
    // A chance of 0 adds no rows, so pool 0 holds five-star heroes alone.
    if (whole)
      sample(
        TplSummonPro,
        ...found.map(({ sign, name: hero, camp }, order) => ({
          index: ++index,
          type: chances.pool,
          id: heroItem(heroId(sign, star)),
          name: hero,
          count: 1,
          oppo: odds[order]!,
          star,
          camp,
          order,
          desc: `{c:5c3b38 s:24 ${name}英雄}{c:2d8858 s:22 　总概率${chances[field]}%}`,
        })),
      );
  }

/** The present for many draws. */
export const recruitGift = stand(() => ({
  state: {},
  on: {
    '28.172': (_, __, ___, me) => {
      const p = me.of(player);
      const gift = giftOf();
      if (!gift || p.recruits < gift.draws) return { code: 1 };
      // Takes the price of one present only: 130 draws leave 30 for the next. The rest is sent
      // back, and the screen takes it over as its count.
      p.recruits -= gift.draws;
      p.win({ id: gift.id, cnt: 1 });
      return { code: 0, parm1: p.recruits };
    },
  },
}));
