// Limited-time races on the stand-in server: one of this server, one between servers, and one that is to come.
import { TblQuanju, TplActivityMain, TplActivitySub, TplCrossActRwd } from '#gen/tables';
import { row, rows, summed } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { mails } from '#stand/mails';
import { amend, moment, sample } from '#stand/pack';
import { people } from '#stand/people';
import { boards, payPlace, rankings } from '#stand/rankings';
import { sellPacks } from '#stand/sales';
import { divination } from '../../gear/divination/divination.stand.ts';
import { prizeAt, prizesOf, rebateOf } from './prizes.ts';
import { REBATE } from './RepayRwdAct.ts';
import { boardOf } from './races.ts';

/**
 * This and the next two are board numbers. They tie together the scores, the tables and the races
 * below.
 */
const FATES = 33;
const WEAPONS = 54;
const SUMMONS = 32;
/**
 * In minutes, as moment() takes them; beginRaces multiplies by 60 to get seconds.
 */
const DAY = 24 * 60;
const PACKS = 9540;
const YB = 2;
/** What others have at most. */
const MOST = 600;
/** What each board counts. */
const SCORES = {
  [FATES]: (me) => me.of(divination).spent,
  // Ten points for each deed, so 900 deeds make 9000.
  [WEAPONS]: (me) => 10 * me.of(deeds).ever(Deed.Artifact),
  [SUMMONS]: (me) => me.of(deeds).ever(Deed.Recruit),
} satisfies Record<number, (me: Me) => number>;
/**
 * First and last place of each bracket. The prize tables below are built from these, so they cover
 * the same places.
 */
const PLACES = [
  [1, 1],
  [2, 2],
  [3, 3],
  [4, 10],
  [11, 50],
] as const;
const desc = '活动期间参与玩法即可获得积分，活动结束后按排名发放奖励。';

// Pack 9541 costs 30 and can be bought once; 9542 costs 60, can be bought twice and gives
// 400101_10|207012_4.
sellPacks(
  ...[1, 2].map((n) => ({ id: PACKS + n, money: 30 * n, limitCnt: n, rwd: `400101_${5 * n}|207012_${2 * n}`, name: `限时礼包${n}` })),
);
// Shares in ten-thousandths by board: at 2500, a score of 9000 gives back 2250. Board 32 has no
// entry here.
sample(TblQuanju, { id: 141, strValue: `${FATES}-5000|${WEAPONS}-2500` });
// rank is the last place of a bracket. The first gets 3000 and 50 of the two items, the fifth 1000
// and 18.
sample(
  TplCrossActRwd,
  ...PLACES.map(([, rank], n) => ({
    id: 5400 + n,
    actType: 99,
    type: WEAPONS,
    rank,
    rwds: `701002_${3000 - 500 * n}|207012_${50 - 8 * n}`,
  })),
);
/** In seconds, by board. */
const starts = new Map<number, number>();
/**
 * A board without a start counts as running, since its start falls back to 0.
 */
const runs = (board: number, me: Me) => me.now >= (starts.get(board) ?? 0);
// Others score nothing before the race begins, which keeps the ranking empty until then. The
// player's own value comes from limitRanks.
for (const board of Object.keys(SCORES).map(Number))
  boards.set(board, (one, me) => (one.isMe ? me.of(limitRanks).score(board) : runs(board, me) ? one.some(board, MOST) : 0));

type Event = Omit<Parameters<typeof hold>[0], 'mainID'>;
/**
 * Prizes cannot be claimed by hand: reached is false, and payRace sends them when the event is
 * over. The first three places ask for 300, 200 and 100 points and have a second set of items; the
 * others ask for nothing.
 */
const race = (mainID: number, row: Event) =>
  hold(
    { ...row, mainID, type: 46, desc },
    PLACES.map(([param1, param2], n) => ({
      param1,
      param2,
      rwd1: `701002:${2000 - 300 * n}|400101:${10 - 2 * n}`,
      param4Desc: n < 3 ? 300 - 100 * n : 0,
      ...(n < 3 && { rwd0: `207012:${30 - 10 * n}|400108:${6 - 2 * n}` }),
    })),
    { reached: () => false, over: (me) => payRace(mainID, me) },
  );
/** The prize of the player's place, and what comes back of what he has spent. */
function payRace(mainID: number, me: Me) {
  const race = row(TplActivityMain, { mainID })!;
  const board = boardOf(race);
  payPlace(me, board, race.name, (place, value) => {
    const won = prizeAt(prizesOf(race, rows(TplActivitySub, { mainID })), place, value);
    return won && summed([...won.rwds, ...(won.more ?? [])]);
  });
  const [rebate] = rows(TplActivityMain, { hook: mainID, subType: REBATE });
  const [line] = rebate ? rows(TplActivitySub, { mainID: rebate.mainID }) : [];
  const back = rebateOf(board, boards.get(board)!(me.of(people).self, me), line);
  if (line && back.cnt) me.of(mails).send('排行返利', `${race.name}已结束，这是您的活动返利。`, [back]);
}
/** What belongs to a race: its packs, and what comes back. */
function extras(race: number, subType: number) {
  const own = { type: 46, hook: race, rankType: -1 };
  // The first line has no param2 and so no price: it is the free one. The last names packs sold
  // for money and is never reached itself.
  hold(
    { ...own, mainID: race + 1, subType, name: '限时礼包' },
    [
      { param1: YB, limitCnt: 1, rwd0: '701002:100|400101:1' },
      { param1: YB, param2: 200, limitCnt: 5, rwd0: '207012:3|400101:2' },
      { desc: `${PACKS + 1}|${PACKS + 2}` },
    ],
    { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ plain }) => !plain },
  );
  hold({ ...own, mainID: race + 2, subType: 126, name: '排行返利' }, [{ param3: 400101, desc: '活动积分按比例返还道具，结算后发放。' }], {
    reached: () => false,
  });
}
race(4631, { subType: 112, rankType: FATES, name: '占卜排行', picRes: '横幅占卜.jpg' });
race(4641, { subType: 152, kuafuRankType: WEAPONS, name: '跨服神兵排行', picRes: '横幅神兵.jpg' });
race(4651, { subType: 112, rankType: SUMMONS, name: '招募排行', picRes: '横幅招募.jpg' });
/** Tables tell when they begin. */
export function beginRaces(now = Date.now()) {
  const begins = (mainID: number, board: number, days: number) => {
    starts.set(board, now / 1000 + days * DAY * 60);
    amend(TplActivityMain, { mainID, startT: moment(days * DAY, now), stayTime: 7 });
  };
  begins(4631, FATES, -1);
  begins(4641, WEAPONS, -2);
  begins(4651, SUMMONS, 2);
}
beginRaces();
extras(4631, 0);
extras(4641, 113);
class Scores {
  /** What the player had done before a race began. */
  readonly #before = new Map<number, number>();
  constructor(readonly me: Me) {}
  /**
   * Before the start, each call moves the baseline up to what has been done, so the score is 0.
   * Afterwards the baseline stays: 10 recruits before and 10 after give 20 - 10 = 10. Without a
   * call before the start, all earlier deeds would count.
   */
  score(board: number) {
    const done = SCORES[board as keyof typeof SCORES](this.me);
    if (!runs(board, this.me)) this.#before.set(board, done);
    return done - (this.#before.get(board) ?? 0);
  }
}
export const limitRanks = stand<Scores>((me) => {
  me.of(events);
  me.of(rankings);
  return {
    state: new Scores(me),
    sync: {
      '2.159'(s) {
        // Called for its effect alone: it records the baseline of the race that is still to come.
        s.score(SUMMONS);
        return { value: s.score(WEAPONS) };
      },
    },
  };
});
