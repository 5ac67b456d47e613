// Heroes of yin and yang on the stand-in server, with the board of those who recruit most.
import { TblQuanju, TblSummon, TplCardRecommTeam, TplYinyangChoice } from '#gen/tables';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { lots, pools, wanted } from '#stand/pools';
import { boards } from '#stand/rankings';
import { HEROES, heroId, heroItem } from '#stand/rows/heroes';
import { sellPacks } from '#stand/sales';

const POOL = 99;
const EVENT = 3802;
const TOKEN = 207_014;
const YB = 2;
const AFTER = 80;
const GREAT = 5;
const BOARD = 29;
const PACKS = [9873, 9874];
/**
 * The two camps that may be named here; the window's test expects just as many camp tabs.
 */
const heroes = HEROES.filter(({ camp }) => camp === 4 || camp === 5);
/**
 * All draws ever made from this pool. The goals, the board and the told counter read this one
 * number, so they can't disagree.
 */
const drawn = (me: Me) => me.of(pools).of(POOL).total;
sample(TplYinyangChoice, ...heroes.map(({ sign }) => ({ heroId: heroItem(heroId(sign, GREAT)), PromisedNum: AFTER })));
sample(TblQuanju, { id: 494, value: 100 });
sample(TplCardRecommTeam, {
  index: 201,
  type: 2,
  name: '阴阳相济',
  desc: '阴阳英雄同阵，攻守兼备。',
  card: heroes
    .slice(0, 5)
    .map(({ sign }) => `${heroId(sign, GREAT)}_100`)
    .join('|'),
});
sample(TblSummon, { id: 9900, type: POOL, itemCost: `${TOKEN}_1`, srcCost: `${YB}_300`, freeCnt: 1, playAni: 1 });
// Without a named hero there is no promise, and the lots below are empty too.
wanted.set(POOL, ({ herocardid: id }) => (id ? { id, after: AFTER } : undefined));
// The weights add up to 100, so each one reads as a percentage: the named hero comes by luck in 1
// of 100 draws.
lots.set(POOL, ({ herocardid: id }) =>
  id
    ? [
        { id, cnt: 1, weight: 1 },
        { id: 207_012, cnt: 3, weight: 19 },
        { id: 701_002, cnt: 150, weight: 30 },
        { id: 400_101, cnt: 5, weight: 50 },
      ]
    : [],
);
// The player stands on the board with his real total, the others with made-up numbers.
boards.set(BOARD, (p, me) => (p.isMe ? drawn(me) : p.some(BOARD, 300)));
// The first pack costs 68 and holds 10 tokens and 300 of the other item; the second costs 128 and
// holds 20 and 600.
sellPacks(
  ...PACKS.map((id, n) => ({ id, money: 68 + 60 * n, limitCnt: 3, reset: 1, rwd: `${TOKEN}_${10 * (n + 1)}|701002_${300 * (n + 1)}` })),
);
const event = { type: 38, name: '阴阳抉择' };
/**
 * For events that only carry data, such as packs or tiers: none of their lines can ever be
 * reached.
 */
const never = { reached: () => false };
// Only the first of the five heroes gets the third field, which the window reads as the main one.
hold(
  { ...event, mainID: EVENT - 1, subType: 90 },
  [
    {
      param4Desc: String(POOL),
      desc: heroes
        .slice(0, 5)
        .map(({ sign }, n) => `${heroId(sign, GREAT)}:100${n ? '' : ':1'}`)
        .join('|'),
    },
  ],
  never,
);
// The goal of 30 draws gives 3 tokens and 450 of the other item.
hold(
  { ...event, mainID: EVENT, subType: 91 },
  [10, 30, 60, 100].map((param1) => ({ param1, rwd0: `${TOKEN}:${param1 / 10}|701002:${15 * param1}` })),
  { count: drawn, anew: true },
);
hold({ ...event, mainID: EVENT + 1, subType: 92, name: '阴阳礼包' }, [{ desc: PACKS.join('|') }], never);
// Each row is first place, last place and tokens. Place 30 falls into 11 to 50 and wins 10 tokens
// and 200 of the other item.
hold(
  { ...event, mainID: EVENT + 2, subType: 93, name: '招募排行' },
  [
    [1, 1, 50],
    [2, 3, 30],
    [4, 10, 20],
    [11, 50, 10],
  ].map(([param1 = 0, param2 = 0, cnt = 0]) => ({ param1, param2, rwd0: `${TOKEN}:${cnt}|701002:${20 * cnt}` })),
  never,
);
/**
 * The two counters are defined as getters, so whoever reads them gets the state of that moment and
 * nothing has to be copied after a draw.
 */
export const yinyang = stand((me) => {
  Object.defineProperties(me.of(pools).told, {
    oaupchoukatimes6: { enumerable: true, get: () => drawn(me) },
    oachoukaybtimes6: { enumerable: true, get: () => me.of(pools).of(POOL).premium },
  });
  return {
    state: me.of(events),
    // A new day frees the premium draws again; the total stays, because promise and ranking build
    // on it.
    day() {
      me.of(pools).of(POOL).premium = 0;
    },
  };
});
