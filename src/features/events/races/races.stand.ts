// Races on the stand-in server: each counts what it is about, since the account began.
import { TblRank, TplCrossActRwd } from '#gen/tables';
import { LotteryType, RankEm as R, rows, tierAt, tiersOf } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { pools } from '#stand/pools';
import { boards, payPlace, rankings } from '#stand/rankings';
import { sellPacks } from '#stand/sales';
import { turntableServer } from '../../draws/turntable/turntable.stand.ts';
import { trial } from '../trial/trial.stand.ts';

const { LS_SHU, LS_WEI, LS_WU, LS_QUN, LS_YY } = LotteryType;
/**
 * The wish race adds up the draws of these lottery types together.
 */
const WISHES: readonly number[] = [LS_SHU, LS_WEI, LS_WU, LS_QUN, LS_YY];
/**
 * Runes and cleared trials count ten points apiece, so 7 cleared trials stand on the board as 70.
 */
const POINTS = 10;
/** Big type, board, type of the prizes, what is done in it, its name, and what it counts. */
const RACES = [
  [23, R.RankEm_KF_RengQian, 5, '累计消费元宝', '消费榜', (me: Me) => me.of(player).spentYB],
  [26, R.RankEm_KF_ZhuBao, 3, '累计获得符文积分', '符文榜', (me: Me) => POINTS * me.of(deeds).ever(Deed.Rune)],
  [28, R.RankEm_KF_XuYuan, 4, '累计许愿次数', '许愿榜', (me: Me) => me.of(pools).drawn(WISHES)],
  [32, R.RankEm_KF_ZhanBu, 2, '累计占卜次数', '占卜榜', (me: Me) => me.of(deeds).ever(Deed.Divine)],
  [39, R.RankEm_KF_MoJin, 6, '累计寻宝积分', '寻宝榜', (me: Me) => me.of(turntableServer).point],
  [41, R.RankEm_KF_Qiankun, 7, '累计试炼积分', '乾坤榜', (me: Me) => POINTS * me.of(trial).cleared],
] as const;
const PLACES = [1, 2, 3, 10, 50, 100];
const PACKS = 9500;
/** What others have at most. */
const MOST = 6000;
/**
 * Looks up the race by its board and runs its counter, so the board and the sync messages show the
 * same figure. A board without a race scores 0.
 */
const score = (board: number, me: Me) => RACES.find(([, rank]) => rank === board)?.[5](me) ?? 0;

// Pack n costs 30n, can be bought n times and grows with n: pack 2 costs 60 and brings 10 and 4 of
// its two items.
sellPacks(
  ...[1, 2, 3].map((n) => ({ id: PACKS + n, money: 30 * n, limitCnt: n, rwd: `400101_${5 * n}|207012_${2 * n}`, name: `争霸礼包${n}` })),
);
// One pass sets up everything a race needs: its event, the prizes by place, the rank row and the
// scorer of its board.
for (const [big, rank, prizes, deed, name] of RACES) {
  hold(
    { mainID: 100 * big, type: big, subType: 1, name: '争霸赛', desc: `活动期间${deed}，角逐${name}。` },
    [{ desc: '701002:2000|207012:50|400101:100', bgRes: big === 23 ? '0' : `${PACKS + 1}|${PACKS + 2}|${PACKS + 3}` }],
    {
      // No line is ever reached, so nothing can be claimed while the race runs; the prize is paid
      // by place in `over`.
      reached: () => false,
      over: (me) =>
        payPlace(me, rank, name, (place) => tierAt(tiersOf(rows(TplCrossActRwd, { actType: prizes, type: rank })), place)?.rwds),
    },
  );
  // Prizes shrink by 300 and 8 a step: place 1 brings 2000 and 50, place 100 brings 500 and 10.
  // Ids start at 100 times the prize type, which must differ between races to keep them apart.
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
  // Only the player's own row is really counted; the others get made-up figures bounded by MOST.
  boards.set(rank, (one, me) => (one.isMe ? score(rank, me) : one.some(rank, MOST)));
}
/**
 * Each message names its figure in its own way (`num`, `value` or `thevalue`), so the keys can't
 * be made alike.
 */
export const races = stand((me) => ({
  state: [me.of(events), me.of(rankings)],
  sync: {
    '2.110': () => ({ num: score(R.RankEm_KF_RengQian, me) }),
    '2.96': () => ({ num: score(R.RankEm_KF_ZhuBao, me) }),
    '2.103': () => ({ value: score(R.RankEm_KF_XuYuan, me) }),
    '2.87': () => ({ thevalue: score(R.RankEm_KF_ZhanBu, me) }),
    '2.131': () => ({ value: score(R.RankEm_KF_MoJin, me) }),
    '2.133': () => ({ value: score(R.RankEm_KF_Qiankun, me) }),
  },
}));
