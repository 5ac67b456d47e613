// Counting events on the stand-in server: quick fights, and the touch of Midas.
import { TblQuanju, TblRank, TplActivitySub } from '#gen/tables';
import { rows } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { pools } from '#stand/pools';
import { boards, payPlace, rankings } from '#stand/rankings';
import { divination } from '../../gear/divination/divination.stand.ts';

/**
 * First and last place of each prize tier, without gaps from 1 to 100.
 */
const TIERS = [
  [1, 1],
  [2, 3],
  [4, 10],
  [11, 100],
] as const;
// The global values that the counting events look up for their bonuses: 283 set to 2 means two
// more quick fights may be bought, and 325 set to 7000 makes a factor of 0.7.
sample(TblQuanju, ...Object.entries({ 283: 2, 284: 20, 247: 1, 324: 8000, 325: 7000 }).map(([id, value]) => ({ id: Number(id), value })));
/**
 * Finds the tier that holds a place, both ends included. A place beyond 100 has none and wins
 * nothing.
 */
const prizeOf = (mainID: number, place: number) =>
  rows(TplActivitySub, { mainID }).find(({ param1, param2 }) => place >= param1 && place <= param2)?.rwd0;
for (const [mainID, subType, board, name, deed, kind, btnRes] of [
  [220, 23, 15, '速战狂欢', '快速战斗', Deed.Quick, 'fun_快速.png'],
  [222, 16, 13, '点金狂欢', '点金', Deed.Midas, '铜钱.png'],
] as const) {
  // Goals and board both read this count, so the two agree.
  const count = (me: Me) => me.of(deeds).ever(kind);
  hold(
    { mainID, type: 2, subType, name, btnRes, rankID: 7 },
    [1, 5, 10, 30].map((param1) => ({ param1, desc: `${deed}${param1}次`, rwd0: `701002:${20 * param1}|400101:${param1}` })),
    { count },
  );
  // The board's prizes are an event of their own, hooked to the first, whose lines are never
  // reached. They are paid by place when it is over: 2000 for the first, 667 each for places 2 and
  // 3.
  hold(
    { mainID: mainID + 1, type: 2, hook: mainID, name },
    TIERS.map(([param1, param2]) => ({ param1, param2, rwd0: `701002:${Math.round(2000 / param2)}` })),
    { reached: () => false, over: (me) => payPlace(me, board, `${name}排行`, (place) => prizeOf(mainID + 1, place)) },
  );
  sample(TblRank, { id: 800 + board, type: board, limit: 1 });
  // The player appears with his own count, the others with made-up ones.
  boards.set(board, (one, me) => (one.isMe ? count(me) : one.some(board, 90)));
}
/** From all pools. */
const SUMMONS = 18;
const QUICK_FIGHTS = 7;
/** What was spent on it. */
const DIVINED = 93;
/**
 * Everything is computed at sync from the deeds and pools, so a test has to sync again before the
 * client sees a changed count.
 */
export const counting = stand((me) => ({
  state: [me.of(events), me.of(rankings)],
  sync: {
    '13.50': () => ({
      info: [
        { type: QUICK_FIGHTS, num: me.of(deeds).ever(Deed.Quick) },
        { type: SUMMONS, num: me.of(pools).drawn() },
        { type: DIVINED, chartnum: me.of(divination).spent },
      ],
    }),
  },
}));
