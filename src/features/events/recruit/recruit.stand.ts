// Recruiting with a hero in mind on the stand-in server: two pools, a ladder and packs.
import { TblSummon, TplCardRecommTeam } from '#gen/tables';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { countedAs, lots, pools } from '#stand/pools';
import { heroId, heroItem } from '#stand/rows/heroes';
import { sellPacks } from '#stand/sales';

const TOKEN = 207_015;
const YB = 2;
/**
 * The panel finds its pools at the id before this one and its packs at the id after, so the three
 * events must stay next to each other.
 */
const EVENT = 261;
const PACKS = 9570;
const POOLS = { 129: heroId(2001, 5), 130: heroId(1002, 5) };
/** It has no free draws of its own. */
const COUNTED = 29;
const LINE_UPS = 3;
/**
 * Number-like keys come in rising order, so 129 is first, and it alone gets a banner below.
 */
const types = Object.keys(POOLS).map(Number);
/**
 * Draws from both pools together, since both are counted under COUNTED.
 */
const drawn = (me: Me) => me.of(pools).of(COUNTED).total;
sample(TblSummon, { id: 2929, type: COUNTED, reCount: 50 });
for (const [type, hero] of Object.entries(POOLS)) {
  const card = heroItem(hero);
  sample(TblSummon, {
    id: 2900 + Number(type),
    type,
    itemCost: `${TOKEN}_1`,
    srcCost: `${YB}_280`,
    freeCnt: 1,
    reCount: 50,
    card,
    rwdRare: `${hero}_1`,
    pic: Number(type) === types[0] ? '横幅点将.jpg' : '0',
  });
  // Sharing one counter lets a draw from either pool bring the promised hero nearer in both.
  countedAs.set(Number(type), COUNTED);
  // The weights add up to 100, 2 of them for the hero's card.
  lots.set(Number(type), () => [
    { id: card, cnt: 1, weight: 2 },
    { id: 207_012, cnt: 2, weight: 48 },
    { id: 400_101, cnt: 3, weight: 50 },
  ]);
}
// Pack 1 costs 30 for 10 tokens, pack 2 costs 60 for 20.
sellPacks(...[1, 2].map((n) => ({ id: PACKS + n, money: 30 * n, limitCnt: 2, reset: 1, rwd: `${TOKEN}_${10 * n}|701002_${200 * n}` })));
sample(TplCardRecommTeam, {
  index: 301,
  type: LINE_UPS,
  name: '点将先锋',
  desc: '两位名将并肩，攻守兼备。',
  card: Object.values(POOLS)
    .map((hero) => `${hero}_100`)
    .join('|'),
});
const event = { type: 2, name: '点将', btnRes: 'fun_英雄.png' };
// The panel reads the pools from `param4Desc`, here 129|130, and the list of line-ups from `desc`.
// Nothing is to be claimed here.
hold({ ...event, mainID: EVENT - 1, hook: EVENT }, [{ param4Desc: types.join('|'), desc: String(LINE_UPS) }], { reached: () => false });
// The ladder gives a fifth of the step in tokens and ten times the step of the other item: 20
// draws bring 4 and 200.
hold(
  { ...event, mainID: EVENT, subType: 14, rankID: 2 },
  [5, 20, 50, 100].map((param1) => ({ param1, rwd0: `${TOKEN}:${param1 / 5}|701002:${10 * param1}` })),
  { count: drawn, calls: (me) => !me.of(pools).of(COUNTED).used },
);
// The first line is sold for 500 of YB. The second only names the packs for money, has no
// `param2`, and so gets no price and is never reached.
hold(
  { ...event, mainID: EVENT + 1, hook: EVENT },
  [{ param1: YB, param2: 500, limitCnt: 3, rwd0: `${TOKEN}:3` }, { desc: `${PACKS + 1}|${PACKS + 2}` }],
  { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ param2 }) => param2 > 0 },
);
/**
 * `told` gets a getter instead of a number, so it can't fall behind the draws; being enumerable,
 * it is also seen when the object is copied or written out.
 */
export const recruit = stand((me) => {
  // it is reckoned whenever the counters are told
  Object.defineProperty(me.of(pools).told, 'oaupchoukatimes', { enumerable: true, get: () => drawn(me) });
  return { state: me.of(events) };
});
