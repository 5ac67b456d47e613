// The player's levels, and his VIP levels.
import { TblExp, TblVIP } from '#gen/tables';
import { sample, upTo } from '../pack.ts';
import { toldAt } from './functions.ts';

/**
 * Also the number of rows in TblExp, as one is made for each level from 1.
 */
export const MAX_LEVEL = 200;
/**
 * The first amount steps up every ten levels, the second at each one: level 25 gives
 * 701002_40|701001_25000.
 */
export const levelPrize = (level: number) => `701002_${20 + 10 * Math.floor(level / 10)}|701001_${1000 * level}`;
/** From here on players raise their level themselves, and save experience until they do. */
const BY_HAND = 80;
// hand turns to 1 at level 80 itself. A level at which toldAt finds nothing gets 0 in funs in
// place of an empty string.
sample(
  TblExp,
  ...upTo(MAX_LEVEL).map((level) => {
    // Rounding comes before the last factor, which keeps the result a multiple of ten: level 10
    // needs 4380, and maxStore holds 43800.
    const lvlUpExp = Math.round(11 * level ** 1.6) * 10;
    return {
      index: level,
      level,
      lvlUpExp,
      upLevRwd: levelPrize(level),
      hand: level < BY_HAND ? 0 : 1,
      maxStore: 10 * lvlUpExp,
      funs:
        toldAt(level)
          .map((f) => f.funcID)
          .join('|') || 0,
    };
  }),
);

/**
 * The place in the list is the VIP level, from 0 to 15; keep the sums rising.
 */
const PAID = [0, 60, 300, 1000, 3000, 5000, 10000, 20000, 35000, 50000, 80000, 120000, 180000, 260000, 360000, 500000];
// The privilege text repeats the formulas of the fields, so change both together: level 3 has
// huntGoldRate 1500 for 15% and bonusHuntT 10800 for 3 hours.
sample(
  TblVIP,
  ...PAID.map((recharge, level) => ({
    level,
    recharge,
    reward: level ? `701002_${100 * level}|207012_${level}|500004_${level}` : 0,
    dailyRwd: `701001_${20000 * (level + 1)}|206006_${level + 1}`,
    slotsLimit: 10 * level,
    dailyInsTime: 1 + Math.floor(level / 2),
    quickHuntChance: 2 + level,
    bonusHuntT: 3600 * level,
    huntExpRate: 500 * level,
    huntGoldRate: 500 * level,
    huntHeroexpRate: 500 * level,
    gold: 500 * level,
    maxEnergy: 2000 + 100 * level,
    privilegeCnt: `8_${level}|3_${2 + Math.ceil(level / 3)}|5_${level && 1 + Math.floor(level / 2)}|7_${Math.max(0, level - 1)}|10_${2 + Math.floor(level / 2)}`,
    privilege: level
      ? `快速战斗每日可购买${2 + level}次|挂机收益提升${5 * level}%|挂机时长增加${level}小时|精力上限提升至${2000 + 100 * level}|日常副本每日可购买${1 + Math.floor(level / 2)}次`
      : '充值任意金额即可成为VIP',
  })),
);
