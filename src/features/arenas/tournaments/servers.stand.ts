// The champions of all servers, on the stand-in server: once a week. A tester may have its day come, and move it on.
import type { stCrsChampionBriefing, stCrsChampionLog, stCrsChampionSideInfo, stReturnCrsChampionGuessInfo } from '#gen/net';
import { TblIns, TblOperTip, TblQuanju, TplCsChapion, TplLimitFunc, TplOnlineAct } from '#gen/tables';
import { actionOf, type Draft, GlobalID, InsMapType, rows, TypeOfFight, weeklyRun } from '#kit';
import { type Me, stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { figure } from '#stand/models';
import { sample } from '#stand/pack';
import { type Person, people } from '#stand/people';
import { type Bout, Cup, seeded } from './cup.stand.ts';
import { advance, lineUpOf } from './tournaments.stand.ts';

/**
 * The sampled row and the cup's `ins` share this number, so they must change together.
 */
const GROUND = 36_000;
const GAMEPLAY = 2;
const COINS = 200;
/**
 * Sides are 0 and 1, so 2 can tell both that nobody has won yet and that the player has not bet.
 */
const NOBODY = 2;
figure(107_151, { name: '赵云', camp: 1, job: 1, quality: 5, size: 1.2 });
sample(TblIns, {
  id: GROUND,
  name: '跨服冠军赛',
  typeName: '跨服冠军赛',
  mapActType: InsMapType.IMT_KF_Guanjunsai,
  mapRes: 6,
  maxRound: 15,
  showLoad: 1,
});
// `weeklyRun` is asked by this id, both for when the cup opens and by the tester's command.
sample(TplOnlineAct, { id: GAMEPLAY, name: '跨服冠军赛', openDay: 5, openTime: '6_0_0_24_0' });
sample(TplLimitFunc, { index: 31, id: 31, name: '冠军赛', action: actionOf(31) });
sample(TblQuanju, { id: 495, value: 10, desc: '跨服冠军赛胜利积分' });
// `index` is the last place that gets the prize, so places 3 and 4 share the row of 4, and 5 to 8
// that of 8. The last number shown falls with each row, from 10 in the first to 5 in the sixth.
for (const [n, [index, desc, yb]] of (
  [
    [1, '冠军', 5000],
    [2, '亚军', 3500],
    [4, '4强', 2000],
    [8, '8强', 1200],
    [64, '64强', 600],
    [128, '参与奖', 200],
  ] as const
).entries())
  sample(TplCsChapion, {
    id: n + 1,
    rank: n + 1,
    index,
    desc,
    rwd: `701002_${yb}`,
    showRwd: `701002_${yb}|701001_${yb * 100}|400101_${10 - n}`,
  });
sample(TblOperTip, { id: '31.97.1', desc: '膜拜成功' }, { id: '31.97.2', desc: '虚位以待' }, { id: '31.97.3', desc: '今日已膜拜' });

const Ask = { main: 1, records: 2, bets: 3, rank: 4, best: 5, group: 6, own: 7, guess: 8, match: 9 } as const;
const face = (p: Person): Draft<stCrsChampionSideInfo> => ({
  ullOnlyId: p.onlyId,
  name: p.name,
  headId: p.head,
  headframeid: p.frame,
  lev: p.level,
});
const camp = (p: Person) => ({
  playerinfo: {
    onlyid: p.onlyId,
    name: p.name,
    level: p.level,
    headid: p.head,
    headframeid: p.frame,
    fightscore: p.power,
    fightobjs: p.heroes.map(({ cardid, lev: cardlev = 1, pos: fightpos }) => ({ cardid, cardlev, fightpos })),
  },
});
/** The phase of a round that has passed. */
const OVER = 4;
/**
 * Asking for the winner of a bout that is over has it fought if it was not yet. Side 0 is kept, as
 * `??` replaces only a missing winner.
 */
const winside = (bout: Bout) => bout.winner ?? NOBODY;
/**
 * The last game's record, or 0 as long as the bout has no games.
 */
const record = (bout: Bout) => bout.games.at(-1)?.record ?? 0;

/**
 * Runs a cup for one player and puts it into messages. With enough people, 64 go into eight trees
 * of eight; three rounds (8, 4, 2) leave one winner in each, and these eight play three more
 * rounds for the title. Points grow tenfold by stages, so three victories in one stage (30) count
 * less than one in the next (100).
 */
export class AllChampions {
  readonly cup: Cup;
  /**
   * A bit for each place the player has bowed to today: place 2 sets 4. The new day clears it.
   */
  bowed = 0;
  /**
   * Found by place, from 1 to 3, so entry 0 only fills the gap.
   */
  bows = [0, 30, 21, 9];
  /**
   * The bout that last brought coins. It is compared as an object, so asking again about the same
   * one brings nothing more.
   */
  granted: Bout | undefined;
  constructor(readonly me: Me) {
    // The last draw takes the final bout of each tree of the second stage. The cup draws it only
    // after all rounds of that stage, so those bouts have their winners.
    this.cup = new Cup(
      me,
      {
        stages: [
          { rounds: 3, open: true, draw: (cup, round) => cup.pairs(round) },
          { rounds: 3, draw: (cup) => seeded(cup.best(64), 8) },
          { rounds: 3, draw: (cup) => [{ players: cup.trees[1]!.map(({ bouts }) => bouts.at(-1)!.won), bouts: [] }] },
        ],
        ins: GROUND,
        kind: TypeOfFight.TF_KUAFUJINGJI,
        wins: 1,
        lineUp: 2,
        phases: [30, 60, 30],
        points: [10, 100, 1000],
        comes: (now) => weeklyRun(GAMEPLAY, now).opens,
      },
      () => [me.of(people).self, ...me.of(people).others],
    );
    this.cup.told = {
      began: () => me.push('31.117', { _info: { itemid: 1 } }),
      // The cup marks the round's bouts as over before it tells this, so their bets can be paid.
      // The rate is in ten-thousandths: at 20,000 a stake of 50 brings 100, the stake having been
      // taken when the bet was made.
      fought: () => this.cup.settle(GlobalID.getVal(503)),
      over: () => this.cup.reward('跨服冠军赛', rows(TplCsChapion)),
    };
  }
  tell() {
    const { cup, me } = this;
    // Read before the other fields, since asking moves the cup on to the present time; stage,
    // phase and end would otherwise be old. The message counts from 1 and keeps 0 for a cup that
    // does not run.
    const { running } = cup;
    me.push('31.92', {
      actstage: running ? cup.stage + 1 : 0,
      roundstage: running ? cup.phase + 1 : 0,
      roundval: cup.round + 1,
      timeval: running ? Math.max(0, cup.ends - me.now - 1) : 0, // seconds that are begun do not count
      canbattle: cup.joins,
    });
  }
  /**
   * A bout of the present round has the phase of the cup, 1 to 3 here; one of an earlier round is
   * told as 4. Once the cup has ended no round is present, so all its bouts get 4.
   */
  pairing(bout: Bout): Draft<stCrsChampionBriefing> {
    const [one, two] = bout.sides;
    return {
      stage: bout.stage + 1,
      round: bout.round + 1,
      battleTmpId: bout.id,
      fightId: record(bout),
      roundstage: this.cup.current.includes(bout) ? this.cup.phase + 1 : OVER,
      leftPlayer: camp(one),
      rightPlayer: camp(two),
    };
  }
  logOf(bout: Bout): Draft<stCrsChampionLog> {
    const [one, two] = bout.sides;
    return {
      battleTmpId: bout.id,
      stage: bout.stage + 1,
      round: bout.round + 1,
      winside: winside(bout),
      fightId: record(bout),
      leftSide: face(one),
      rightSide: face(two),
    };
  }
  /** The match that can be bet on, and some coins with each new one. */
  guess(): Draft<stReturnCrsChampionGuessInfo> {
    const { cup } = this;
    // `running` comes first, so that time has passed before the favourite is chosen from the
    // present round.
    const bout = cup.running ? cup.favourite : undefined;
    if (!bout) return {};
    // Settled before `granted` changes below. The coins are added before the answer is built, so
    // `nResVal` already holds them.
    const fresh = this.granted !== bout;
    const [leftval, rightval] = cup.popularity(bout);
    if (fresh) cup.coins += COINS;
    this.granted = bout;
    return {
      briefinginfo: this.pairing(bout),
      myside: cup.bets.find((bet) => bet.bout === bout)?.side ?? NOBODY,
      leftval,
      rightval,
      nResVal: cup.coins,
      nNewResVal: fresh ? COINS : 0,
      winside: winside(bout),
    };
  }
  /**
   * Without a bout an empty message still goes out, so the question is answered.
   */
  detail(bout: Bout | undefined) {
    this.me.push(
      '31.99',
      bout ? { briefinginfo: this.pairing(bout), winside: winside(bout), rounds: bout.games.at(-1)?.rounds ?? 0, roundmax: 15 } : {},
    );
  }
  best() {
    const infos = this.cup
      .ranked()
      .slice(0, 3)
      .map(({ person: p }, n) => ({
        onlyId: p.onlyId,
        bodyId: p.body,
        szName: p.name,
        nVal: this.bows[n + 1]!,
        lev: p.level,
        headid: p.head,
        headframeid: p.frame,
      }));
    this.me.push('31.96', { infos, dailyVal: this.bowed });
  }
}

export const allChampions = stand<AllChampions>((me) => ({
  state: new AllChampions(me),
  // Only the player's own bits are cleared; the counts in `bows` go on from day to day.
  day: (s) => {
    s.bowed = 0;
  },
  on: {
    '31.95'({ nType, nParm1, nParm2 }, s, push) {
      const { cup } = s;
      if (nType === Ask.main) s.tell();
      if (nType === Ask.records) push('31.93', { infos: cup.own.map((bout) => s.logOf(bout)) });
      if (nType === Ask.bets)
        push('31.101', { logs: cup.bets.map(({ bout, side, stake: nVal }) => ({ stLog: s.logOf(bout), side, nVal })) });
      if (nType === Ask.rank)
        push('31.104', {
          rankInfos: cup.ranked().map(({ person: p, points: nVal }) => ({
            ullOnlyId: p.onlyId,
            headId: p.head,
            headframeid: p.frame,
            scoreVal: p.power,
            szName: p.name,
            nVal,
          })),
        });
      if (nType === Ask.best) s.best();
      // Both numbers count from 1: stage 2 and group 3 read `trees[1][2]`. A stage or group that
      // has not been drawn gives an empty list.
      if (nType === Ask.group)
        push('31.94', {
          stage: nParm2,
          group: nParm1,
          infos: cup.trees[nParm2 - 1]?.[nParm1 - 1]?.bouts.map((bout) => s.logOf(bout)) ?? [],
        });
      if (nType === Ask.own) s.detail(cup.running ? cup.current.find((bout) => cup.own.includes(bout)) : undefined);
      if (nType === Ask.guess) push('31.100', s.guess());
      if (nType === Ask.match) s.detail(cup.find(nParm1));
    },
    '31.91'({ battletmpid }, { cup }, push) {
      const bout = cup.find(battletmpid);
      if (bout) push('31.91', { battletmpid, leftside: lineUpOf(bout.sides[0]), rightside: lineUpOf(bout.sides[1]) });
    },
    '31.97'({ tarIndex }, s, push) {
      // Read before the bit is set. The first bow to place 1 raises 30 to 31, sets 2 and answers
      // 1; a second one that day answers 3 and counts nothing.
      const done = s.bowed & (1 << tarIndex);
      if (!done) s.bows[tarIndex]!++;
      s.bowed |= 1 << tarIndex;
      push('31.97', { tarIndex, nRetcode: done ? 3 : 1 });
    },
    '31.103'({ side, nval, battleTmpId }, s, push) {
      // Bets are taken in the second phase, before the fights that begin with the third; otherwise
      // the code is 3, as `bet` itself gives for a bout that is over. Any code but 0 ends here.
      const code = s.cup.phase === 1 ? s.cup.bet(s.cup.find(battleTmpId), side, nval, GlobalID.getVal(347)) : 3;
      if (code) return code;
      return push('31.100', s.guess());
    },
  },
}));
testing('赛事', {
  name: '跨服冠军赛',
  notice: '到开赛之日开启，或进入下一阶段；输入次数可连续推进',
  run(input, me) {
    const s = me.of(allChampions);
    // Days pass until the event is open, so this relies on `nextDay` moving `me.now`. On a cup
    // that does not run, the first step of `advance` begins it.
    while (!weeklyRun(GAMEPLAY, me.now).open) me.nextDay();
    advance(s.cup, input);
    s.tell();
  },
});
