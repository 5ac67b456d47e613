// Summoning with a hero in mind on the stand-in server.
import { TblSummon, TplOption } from '#gen/tables';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { countedAs, lots, pools, wanted } from '#stand/pools';
import { HEROES, heroId, heroItem } from '#stand/rows/heroes';
import { sellPacks } from '#stand/sales';

/** Its draws are counted under another type, which has no free ones. */
const POOL = 150;
const COUNTED = 49;
const EVENT = 1202;
const TOKEN = 207_015;
const YB = 2;
const AFTER = 60;
const GREAT = 5;
const PACKS = [9871, 9872];
/**
 * The ladder and the figure told to the client both read this total, so they cannot drift apart.
 */
const drawn = (me: Me) => me.of(pools).of(POOL).total;
// Every fifth hero gets OpenSvr 30 and the others 0. As the manager asks for OpenSvr below the age
// of the server, those appear from day 31 on.
sample(
  TplOption,
  ...HEROES.filter(({ born, camp }) => born === GREAT && camp < 4).map(({ sign }, n) => ({
    id: heroItem(heroId(sign, GREAT)),
    reqCnt: AFTER,
    OpenSvr: n % 5 === 4 ? 30 : 0,
  })),
);
const price = { itemCost: `${TOKEN}_1`, srcCost: `${YB}_280`, playAni: 1 };
sample(TblSummon, { id: 4900, type: COUNTED, ...price }, { id: 15_000, type: POOL, ...price, freeCnt: 1 });
countedAs.set(POOL, COUNTED);
for (const type of [POOL, COUNTED]) wanted.set(type, ({ herocardid: id }) => (id ? { id, after: AFTER } : undefined));
// Without a chosen hero there is nothing to draw from. With one, the weights add up to 100, so the
// hero has a share of 2 in 100.
lots.set(POOL, ({ herocardid: id }) =>
  id
    ? [
        { id, cnt: 1, weight: 2 },
        { id: 207_012, cnt: 2, weight: 18 },
        { id: 701_002, cnt: 100, weight: 30 },
        { id: 400_101, cnt: 3, weight: 50 },
      ]
    : [],
);
// The second pack, as an example, costs 98 and holds 20 tokens and 400 of item 701002.
sellPacks(
  ...PACKS.map((id, n) => ({ id, money: 30 + 68 * n, limitCnt: 3, reset: 1, rwd: `${TOKEN}_${10 * (n + 1)}|701002_${200 * (n + 1)}` })),
);
const event = { type: 12, name: '自选招募' };
hold({ ...event, mainID: EVENT - 1, subType: 41 }, [{ param4Desc: String(POOL), desc: '207012_2|701002_100|400101_3' }], {
  reached: () => false,
});
// The goal at 30 draws gives 3 tokens and 300 of item 701002.
hold(
  { ...event, mainID: EVENT, subType: 42 },
  [10, 30, 60, 100].map((param1) => ({ param1, rwd0: `${TOKEN}:${param1 / 10}|701002:${10 * param1}` })),
  { count: drawn, anew: true },
);
// The manager looks for further parts under a mainID one higher than that of an event, so the
// packs must stay right behind the ladder. The first line is sold for 500 of currency 2; the
// second has no param2, hence no price, and merely lists the pack ids.
hold(
  { ...event, mainID: EVENT + 1, subType: 43, name: '招募礼包' },
  [{ type: 1, param1: YB, param2: 500, limitCnt: 3, rwd0: `${TOKEN}:3` }, { desc: PACKS.join('|') }],
  { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ param2 }) => param2 > 0, told: 'never' },
);
export const chosen = stand((me) => {
  // A getter, not a value, because the total grows with each draw and must be current whenever it
  // is told. It is enumerable so that it is included when the object is copied.
  Object.defineProperty(me.of(pools).told, 'oaupchoukatimes3', { enumerable: true, get: () => drawn(me) });
  return { state: me.of(events) };
});
