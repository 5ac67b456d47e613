// Festivals of summoning on the stand-in server: a featured hero with a pool of his own, and a count of all summons.
import { TblSummon } from '#gen/tables';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { lots, pools } from '#stand/pools';
import { heroId, heroItem } from '#stand/rows/heroes';
import { sellPacks } from '#stand/sales';

const TOKEN = 207_012;
const YB = 2;
/** For the festival, and for the event of new heroes. */
const HELD = [
  { type: 11, mainID: 1450, pool: 147, hero: heroId(3002, 5), packs: [97011, 97012] },
  { type: 34, mainID: 3450, pool: 48, hero: heroId(4002, 5), packs: [97013, 97014] },
];
// Each turn has its own pool and hero, and the functions made in it keep them: the two events
// share no count.
for (const { type, mainID, pool, hero, packs } of HELD) {
  const event = { type, name: '限时招募', btnRes: '将星.png' };
  const card = heroItem(hero);
  const drawn = (me: Me) => me.of(pools).of(pool).total;
  sample(TblSummon, {
    id: 2900 + pool,
    type: pool,
    itemCost: `${TOKEN}_1`,
    srcCost: `${YB}_300`,
    freeCnt: 1,
    reCount: 60,
    card,
    rwdRare: `${hero}_1`,
  });
  // The weights add up to 100, so by them alone the hero's card is 2 draws in 100.
  lots.set(pool, () => [
    { id: card, cnt: 1, weight: 2 },
    { id: 207_015, cnt: 2, weight: 28 },
    { id: 400_107, cnt: 20, weight: 30 },
    { id: 400_101, cnt: 5, weight: 40 },
  ]);
  sellPacks(
    ...packs.map((id, n) => ({ id, money: 30 + 68 * n, limitCnt: 3, reset: 1, rwd: `${TOKEN}_${10 * (n + 1)}|701002_${300 * (n + 1)}` })),
  );
  // Goals of 5, 20, 50 and 100 give 1, 4, 10 and 20 tokens.
  hold(
    { ...event, mainID, subType: 145, rankID: 4 },
    [5, 20, 50, 100].map((param1) => ({ param1, rwd0: `${TOKEN}:${param1 / 5}|701002:${10 * param1}` })),
    { count: drawn, anew: true, calls: (me) => !me.of(pools).of(pool).used },
  );
  // hook ties this to the main event, 1451 to 1450: the window finds the pool by it and reads the
  // number from param4Desc.
  hold({ ...event, mainID: mainID + 1, hook: mainID, subType: 144 }, [{ param4Desc: String(pool) }], { reached: () => false });
  // The line with the packs has no param2, so it is neither priced nor reached.
  hold(
    { ...event, mainID: mainID + 2, hook: mainID, subType: 146, name: '招募礼包' },
    [{ type: 1, param1: YB, param2: 500, limitCnt: 3, rwd0: `${TOKEN}:3` }, { desc: packs.join('|') }],
    { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ param2 }) => param2 > 0 },
  );
}
/** From all pools. */
hold(
  {
    mainID: 1440,
    type: 11,
    subType: 44,
    name: '招募狂欢',
    btnRes: 'fun_盛典.png',
    rankID: 5,
    desc: '活动期间，每次招募都计入次数，累计越多奖励越丰厚。',
  },
  [10, 30, 60, 120].map((param1) => {
    // Rounded up: 10 draws give 1 of 207012, 30 give 2, 120 give 6.
    const rwd = `207012:${Math.ceil(param1 / 20)}|701002:${5 * param1}`;
    return { param1, rwd0: rwd, desc: rwd, funcDesc: `累计招募${param1}次` };
  }),
  { count: (me) => me.of(pools).drawn() },
);
export const summonFestival = stand((me) => {
  // A getter, so that each read gives the count of that moment, and enumerable, so that a copy of
  // the object takes it along. It cannot be defined twice: a second, different getter on the same
  // object would throw.
  Object.defineProperty(me.of(pools).told, 'oaupchoukatimes2', { enumerable: true, get: () => me.of(pools).of(48).total });
  return { state: me.of(events) };
});
