// The champions of the player's own server, at noon from Tuesday to Friday. A tester may open the tournament earlier, and move it on.
import type { pbClBetRecord, pbClChartInfo, pbClVersusInfo } from '#gen/net';
import { TblIns, TblOperTip, TplChapionShip } from '#gen/tables';
import { DAY, type Draft, GlobalID, HOUR, InsMapType, midnight, rows, TypeOfFight, weekdayOf } from '#kit';
import { type Me, stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { sample } from '#stand/pack';
import { type Person, people } from '#stand/people';
import { replays } from '#stand/replays';
import { type Bout, Cup, seeded } from './cup.stand.ts';

const GROUND = 13_000;
const COINS = 100;
sample(TblIns, {
  id: GROUND,
  name: '冠军赛',
  typeName: '冠军赛',
  mapActType: InsMapType.IMT_GuanJunSai,
  mapRes: 5,
  maxRound: 15,
  showLoad: 1,
});
// `rank` numbers the rows and `index` is the last place each one pays, so places 9 to 16 get the
// row of 16.
for (const [n, [index, desc, yb]] of (
  [
    [1, '冠军', 3000],
    [2, '亚军', 2000],
    [3, '季军', 1500],
    [4, '4强', 1000],
    [8, '8强', 600],
    [16, '16强', 400],
    [32, '32强', 300],
    [128, '参与奖', 100],
  ] as const
).entries())
  sample(TplChapionShip, {
    id: n + 1,
    rank: n + 1,
    index,
    desc,
    rwd: `701002_${yb}`,
    showRwd: `701002_${yb}|701001_${yb * 100}|400101_${8 - n}`,
  });
// The ends of the 16.56 ids are the numbers `Cup.bet` returns, 0 for a bet that was taken. A new
// refusal there needs a row here.
sample(
  TblOperTip,
  { id: '16.56.0', desc: '投注成功' },
  { id: '16.56.1', desc: '竞猜币不足' },
  { id: '16.56.2', desc: '超过投注上限' },
  { id: '16.56.3', desc: '当前不是竞猜阶段' },
  { id: '16.56.6', desc: '您已投注过该场比赛' },
  { id: '16.47.1', desc: '今日已膜拜' },
  { id: '16.52.1', desc: '战报已失效' },
);

/** At noon on the days on which the season of the arena has it: the second to the fifth of the week. */
const DAYS = [2, 3, 4, 5];
/**
 * Takes the first noon from today on that has not passed and falls on one of `DAYS`; noon itself
 * still counts. On a Friday at 13:00 today's is gone and the next three days do not fit, so it
 * gives Tuesday noon.
 */
const nextNoon = (now: number) =>
  Array.from({ length: 7 }, (_, days) => midnight(now, days) + 12 * HOUR).find((noon) => noon >= now && DAYS.includes(weekdayOf(noon))) ??
  now + DAY;
/** What others say as it begins. */
const TALK = ['冠军赛开始了！', '今年谁能夺冠？', '看我大杀四方', '加油加油！', '投注走起'];
/**
 * Gives ten entries whatever the line-up, as the order alone tells the place: a hero at `pos` 3 is
 * the fourth entry, and an empty place is a pair of zeros.
 */
const cards = ({ heroes }: Person) =>
  Array.from({ length: 10 }, (_, place) => {
    const hero = heroes.find(({ pos }) => pos === place);
    return { first: hero?.cardid ?? 0, second: hero?.lev ?? 0 };
  });
/**
 * Sides are 0 and 1, so 2 is free for a bout without a winner.
 */
const undecided = 2;
/** A match has its number from its fight on. */
const idOf = ({ over, id }: Bout) => (over ? id : 0);
/**
 * Until the bout is over this tells number 0, winner 2 and no rounds; reading `winner` or `games`
 * afterwards has it fought if need be.
 */
const versusOf = (bout: Bout): Draft<pbClVersusInfo> => {
  const [one, two] = bout.sides;
  return {
    fightid: idOf(bout),
    winside: bout.winner ?? undecided,
    roundnum: bout.games.at(-1)?.rounds ?? 0,
    round: bout.round,
    attackername: one.name,
    attackercard: cards(one),
    attackerfightscore: one.power,
    enemyname: two.name,
    enemycard: cards(two),
    enemyfightscore: two.power,
  };
};
/**
 * `sides` looks both people up on each reading, so it is read once and taken apart.
 */
const faces = (bout: Bout) => {
  const [one, two] = bout.sides;
  return {
    attackername: one.name,
    attackerHeadId: one.head,
    attackerheadframe: one.frame,
    attackerlevel: one.level,
    enemyname: two.name,
    enemyHeadId: two.head,
    enemyheadframe: two.frame,
    enemylevel: two.level,
  };
};
/**
 * The equipment is copied into a new list, so the message does not share the hero's own. A hero
 * without a level is told as level 1. The cup of all servers uses this too.
 */
export const lineUpOf = ({ heroes, onlyId }: Person) => ({
  cardinfos: heroes.map(({ cardid, cardonlyid, lev = 1, insqua = 0, equips, pos: cardpos }) => ({
    playeronlyid: onlyId,
    cardpos,
    cardinfo: { cardid, cardonlyid, cardlev: lev, cardqualev: insqua, equips: [...equips] },
  })),
});

/**
 * Runs the cup of one server for one player. With enough people the best 32 go into four trees of
 * eight, the strongest spread one to each; three rounds leave four winners, who need two more
 * rounds. Time is not kept here: the cup moves on when `running` is asked for or the tester steps
 * it.
 */
export class Champions {
  readonly cup: Cup;
  /** Worshipped today, a bit for each place, and how often each was by everybody. */
  bowed = 0;
  /**
   * By place, from 1 to 3; `bowsOf` never sends entry 0.
   */
  bows = [0, 12, 7, 4];
  /**
   * Remembers for which bout coins were last given, so that 16.55 refuses a second request for it.
   */
  granted: Bout | undefined;
  constructor(readonly me: Me) {
    this.cup = new Cup(
      me,
      {
        stages: [
          { rounds: 3, open: true, draw: (cup, round) => cup.pairs(round) },
          { rounds: 3, draw: (cup) => seeded(cup.best(32), 4) },
          { rounds: 2, draw: (cup) => [{ players: cup.trees[1]!.map(({ bouts }) => bouts.at(-1)!.won), bouts: [] }] },
        ],
        ins: GROUND,
        kind: TypeOfFight.TF_GUANJUN,
        wins: 1,
        lineUp: 1,
        phases: [30, 60, 30],
        points: [GlobalID.getVal(77), 100, 1000],
        comes: nextNoon,
      },
      () => [me.of(people).self, ...me.of(people).neighbours],
    );
    // The cup calls `fought` while the round is still the present one, and `over` when its stage
    // is already -1.
    this.cup.told = { began: () => me.push('16.81', { texts: TALK }), fought: (bouts) => this.#fought(bouts), over: () => this.#over() };
  }
  #fought(bouts: readonly Bout[]) {
    // Only the player's own bout and the favourite are told. All of them are over by now, so the
    // winner and the last game must exist. The favourite can still be found because the cup has
    // not gone on to the next round.
    const seen = bouts.filter((bout) => this.cup.own.includes(bout) || bout === this.cup.favourite);
    this.cup.settle(GlobalID.getVal(89));
    this.me.push('16.59', {
      results: seen.map((bout) => ({ fightid: bout.id, winside: bout.winner!, roundnum: bout.games.at(-1)!.rounds })),
    });
  }
  /**
   * Points and bouts stay until the next cup begins, so the ranking and the player's place can
   * still be worked out here.
   */
  #over() {
    this.me.push('16.48', { starttime: this.cup.began, topthree: this.chart().slice(0, 3) });
    this.cup.reward('冠军赛', rows(TplChapionShip));
  }
  /**
   * Holds everybody in the pool, those without a victory too, from most points to fewest. The end
   * of the cup sends the first three, 16.50 the whole list.
   */
  chart(): Draft<pbClChartInfo>[] {
    return this.cup.ranked().map(({ person: p, points }) => ({
      name: p.name,
      onlyid: p.onlyId,
      championpoint: points,
      fightscore: p.power,
      headId: p.head,
      sex: p.sex,
      headframeid: p.frame,
      lev: p.level,
      bodyId: p.body,
      titleId: p.title,
    }));
  }
  bet(side = 0) {
    return this.cup.bets.at(side);
  }
}
/**
 * The bout's number is 0 until it is over, while the stake and the side are known from the start.
 */
const betOf = ({ bout, side, stake }: Cup['bets'][number]): Draft<pbClBetRecord> => ({
  betinfo: { betnum: stake, betonside: side, period: bout.stage, round: bout.round },
  fightinfo: { fightid: idOf(bout), winside: bout.winner ?? undecided, ...faces(bout) },
});

const bowsOf = ({ bowed: selfmobaiInfo, bows }: Champions) => ({
  selfmobaiInfo,
  allmobaiInfo: [1, 2, 3].map((itemid) => ({ itemid, itemcount: bows[itemid]! })),
});

export const champions = stand<Champions>((me) => ({
  state: new Champions(me),
  // Lets the player bow to each place again; how often everybody has bowed is kept.
  day: (s) => {
    s.bowed = 0;
  },
  /** What he has bet on the present match. */
  enter({ cup }) {
    // Bets are matched by the bout object itself. If there is no favourite, none fits and nothing
    // is sent.
    const bet = cup.bets.find(({ bout }) => bout === cup.favourite);
    if (bet) me.push('16.58', { updatetype: 1, betinfo: betOf(bet), curbetcoin: cup.coins });
  },
  sync: {
    '16.60': ({ cup }) => ({ curbetcoin: cup.coins }),
    '16.54': (s) => ({ open: s.cup.running, nextopentime: s.cup.opens }),
    '16.49': ({ cup }) =>
      cup.running
        ? { clperiod: cup.stage, roundindex: cup.round, roundperiod: cup.phase, nextroundperiodtime: cup.ends, isjoin: cup.joins }
        : undefined,
    '16.53': ({ cup }) => {
      // Asking `running` first brings the cup up to date, so this and the favourite below come
      // from the same round. Index 0 is the player's bout and 1 the favourite; either may be
      // missing.
      const own = cup.running ? cup.current.find((bout) => cup.own.includes(bout)) : undefined;
      const { favourite } = cup;
      return {
        infos: [
          ...(own ? [{ index: 0, versusInfo: versusOf(own) }] : []),
          ...(favourite ? [{ index: 1, versusInfo: versusOf(favourite) }] : []),
        ],
      };
    },
    '16.45': ({ cup }) => {
      const bout = cup.favourite;
      if (!bout) return undefined;
      const [attackersideval, enemysideval] = cup.popularity(bout);
      return { fightid: idOf(bout), attackersideval, enemysideval };
    },
  },
  on: {
    '16.46': (_, { cup }, push) =>
      push('16.46', {
        infos: cup.own.map((bout) => ({
          fightid: bout.id,
          period: bout.stage,
          round: bout.round,
          winside: bout.winner ?? undecided,
          ...faces(bout),
        })),
      }),
    '16.47'({ nindex }, s, push) {
      // The old bit decides, so it must be read before the next line sets it. A repeated bow gives
      // 1 and leaves the count as it was.
      const errcode = s.bowed & (1 << nindex) ? 1 : 0;
      s.bowed |= 1 << nindex;
      if (!errcode) s.bows[nindex]!++;
      push('16.47', { errcode, ...bowsOf(s) });
    },
    '16.50': (_, s, push) => push('16.50', { infos: s.chart() }),
    '16.51'({ period }, { cup }, push) {
      // Only the second stage has numbered groups, from 1. `groupindex` runs on through the rounds
      // of a tree: with eight players 0 to 3 are the first round, 4 and 5 the second, and 6 the
      // last.
      const infos = (cup.trees[period] ?? []).flatMap(({ bouts }, n) =>
        bouts.map((bout, at) => ({ ...versusOf(bout), group: period === 1 ? n + 1 : 0, groupindex: at })),
      );
      push('16.51', { infos });
    },
    '16.52'({ fightid }, { cup }, push) {
      // An unknown bout, or one not fought yet, asks for record 0. Whenever no record comes back
      // the answer is code 1 with null.
      const record = me.of(replays).find(cup.find(fightid)?.games.at(-1)?.record ?? 0)?.record;
      push('16.52', { errcode: record ? 0 : 1, fightrecord: record ?? null });
    },
    /** Each match brings some coins. */
    '16.55'(_, s) {
      const { cup } = s;
      // The same bout as last time ends here with 1. Otherwise it is remembered and the coins are
      // added before the new sum is returned.
      if (s.granted === cup.favourite) return 1;
      s.granted = cup.favourite;
      cup.coins += COINS;
      return { code: 0, parm1: cup.coins };
    },
    '16.56'({ betnum, betside }, { cup }, push) {
      // Outside the second phase the answer is 3 and `bet` is not called. The reply goes out for
      // refusals too, with the coins as they are; a bet that was taken is the last in the list,
      // which is how the message after it finds it.
      const errcode = cup.phase === 1 ? cup.bet(cup.favourite, betside, betnum, GlobalID.getVal(347)) : 3;
      push('16.56', { betnum, betside, errcode, curbetcoin: cup.coins });
      if (!errcode) push('16.58', { updatetype: 1, betinfo: betOf(cup.bets.at(-1)!), curbetcoin: cup.coins });
    },
    '16.57': (_, { cup }, push) => push('16.57', { curbetcoin: cup.coins, betinfos: cup.bets.map(betOf) }),
    '16.62'({ battletmpid }, { cup }, push) {
      // An unknown number gets no answer at all.
      const bout = cup.find(battletmpid);
      if (bout) push('16.62', { battletmpid, leftside: lineUpOf(bout.sides[0]), rightside: lineUpOf(bout.sides[1]) });
    },
  },
}));
testing('赛事', {
  name: '冠军赛',
  notice: '开启，或进入下一阶段；输入次数可连续推进',
  run: (input, me) => advance(me.of(champions).cup, input),
});
/**
 * Each step ends the present phase at once, however much of it is left. An empty input, 0 or a
 * word makes one step. On a cup that does not run, 3 begins it and then moves it on by two phases.
 */
export function advance(cup: Cup, input: string) {
  for (let n = 0; n < (Number(input) || 1); n++) cup.next();
}
