// Races on the stand-in server: each counts what the player has paid, so that a payment moves him up.
import { TblRank, TplCrossActRwd } from '#gen/tables';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { boards, rankings } from '#stand/rankings';
import { sellPacks } from '#stand/sales';

/** Big type, board, type of the prizes, and what it is about. */
const RACES = [
  [23, 28, 5, '活动期间累计消费元宝，角逐消费榜。'],
  [26, 26, 3, '活动期间累计获得符文积分，角逐符文榜。'],
  [28, 27, 4, '活动期间累计许愿次数，角逐许愿榜。'],
  [32, 25, 2, '活动期间累计占卜次数，角逐占卜榜。'],
  [39, 30, 6, '活动期间累计寻宝积分，角逐寻宝榜。'],
  [41, 31, 7, '活动期间累计试炼积分，角逐乾坤榜。'],
] as const;
const PLACES = [1, 2, 3, 10, 50, 100];
const PACKS = 9500;
/** What others have at most. */
const MOST = 6000;
const score = (me: Me) => me.of(player).paid;

sellPacks(
  ...[1, 2, 3].map((n) => ({ id: PACKS + n, money: 30 * n, limitCnt: n, rwd: `400101_${5 * n}|207012_${2 * n}`, name: `争霸礼包${n}` })),
);
for (const [big, rank, prizes, desc] of RACES) {
  hold(
    { mainID: 100 * big, type: big, subType: 1, name: '争霸赛', desc },
    [{ desc: '701002:2000|207012:50|400101:100', bgRes: big === 23 ? '0' : `${PACKS + 1}|${PACKS + 2}|${PACKS + 3}` }],
    { reached: () => false },
  );
  sample(
    TplCrossActRwd,
    ...PLACES.map((place, n) => ({
      id: 100 * prizes + n,
      actType: prizes,
      type: rank,
      rank: place,
      rwds: `701002_${2000 - 300 * n}|207012_${50 - 8 * n}`,
    })),
  );
  sample(TblRank, { id: 900 + rank, type: rank, limit: 100, num: 100 });
  boards.set(rank, (one, me) => (one.isMe ? score(me) : one.some(rank, MOST)));
}
export const races = stand((me) => ({
  state: [me.of(events), me.of(rankings)],
  sync: {
    '2.110': () => ({ num: score(me) }),
    '2.96': () => ({ num: score(me) }),
    '2.103': () => ({ value: score(me) }),
    '2.87': () => ({ thevalue: score(me) }),
    '2.131': () => ({ value: score(me) }),
    '2.133': () => ({ value: score(me) }),
  },
}));
