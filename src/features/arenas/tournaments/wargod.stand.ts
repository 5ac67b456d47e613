// The season of the war gods on the stand-in server: three groups of players, five stages. A tester may hurry it on.
import type { pbSyncWGFPeriodInfo, pbWGFBetFightInfo, pbWGFBetInfo, pbWGFFightInfo, pbWGFFightPlayerInfo } from '#gen/net';
import { TblIns, TblOperTip, TblQuanju, TplLimitFunc, TplWargodBattle, TplWargodBattleGroup, TplWargodBattleStage } from '#gen/tables';
import { DAY, type Draft, FunctionID, GlobalID, InsMapType, ResTypeEm, rows, set, TypeOfFight, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { mails } from '#stand/mails';
import { figure } from '#stand/models';
import { sample } from '#stand/pack';
import { type Person, people } from '#stand/people';
import { player } from '#stand/player';
import { type Bout, Cup, type Rules, seeded, type Tree } from './cup.stand.ts';

const GROUND = 33_000;
/** Numbers of matches tell the group. */
const IDS = 1_000_000;
const LISTS = 2;
/** Of the stages the one that decides both lists. */
const FINAL = 3;
const SELECTION = 3;
const OVER = 12;
/** Seconds of a round; the last minute is for the fights. */
const ROUND = 300;
const BETTING = ROUND - 60;
const SEASON = 28 * DAY;
/**
 * Ids of the rows written below. The place in the list is the number of the stage, and the values
 * are days after the start of the season: 3, 8, 13, 18 and 23.
 */
const BEGINS = [448, 449, 450, 451, 452];
const BEST = 64;
/** Trees of eight in each list. */
const TREES = 4;
const NAMES = ['精锐组', '英武组', '神武组'];
figure(104_451, { name: '吕布', camp: 3, job: 1, quality: 5, size: 1.2 });
sample(TblIns, { id: GROUND, name: '武神坛', typeName: '武神坛', mapActType: InsMapType.IMT_WuShen, mapRes: 7, maxRound: 15, showLoad: 1 });
sample(
  TblQuanju,
  ...[3, 8, 13, 18, 23].map((days, n) => ({ id: BEGINS[n]!, value: days * DAY, desc: `武神坛第${n + 1}阶段开始` })),
  ...[
    [438, 200, '单场投注上限'],
    [439, 1000, '阶段投注上限'],
    [440, 18_000, '竞猜赔率'],
    [457, ROUND, '每轮时长'],
    [461, 5, '每轮竞猜场数'],
  ].map(([id = 0, value = 0, desc = '']) => ({ id: Number(id), value: Number(value), desc: `武神坛${desc}` })),
);
sample(TplWargodBattleGroup, ...['1_79', '80_119', '120_999'].map((levs, n) => ({ id: n + 1, name: NAMES[n]!, levs, type: n })));
// The column stage holds the period in which a stage runs: 3, 5, 7, 9 and 11. The rounds have to
// agree with those in STAGES.
sample(
  TplWargodBattleStage,
  ...(
    [
      ['选拔赛', '第4至8天', '胜场多者晋级小组赛', 2],
      ['小组赛', '第9至13天', '胜者进入天榜，负者进入地榜', 1],
      ['淘汰赛', '第14至18天', '每组前两名晋级总决赛', 3],
      ['总决赛', '第19至23天', '决出天榜与地榜魁首', 2],
      ['至尊赛', '第24至28天', '天地两榜魁首争夺至尊', 1],
    ] as const
  ).map(([name, time, desc, round], n) => ({ id: n + 1, stage: SELECTION + 2 * n, name, time, desc, round })),
);
// Ids run on without gaps, the highest rank first: group 1, list 1, rank 7 gets 1 + 14 + 7 + 0 =
// 22. Ranks 5 and 6 have no description; #reward() puts in a word of its own.
sample(
  TplWargodBattle,
  ...[0, 1, 2].flatMap((bType) =>
    [0, 1].flatMap((gType) =>
      [7, 6, 5, 4, 3, 2, 1].map((rank) => ({
        id: 1 + 14 * bType + 7 * gType + 7 - rank,
        bType,
        gType,
        rank,
        desc: ['', '参与奖', '小组赛第十六至三十二名', '淘汰赛前十六名', '总决赛第三四名', '', '', '至尊'][rank] ?? '',
        rwd: `701002_${500 * rank * (1 + bType) - 200 * gType}|701001_${50_000 * rank}|400101_${rank + bType}`,
      })),
    ),
  ),
);
/** Its action tells that one can sign up; no way leads there but that of the function. */
sample(TplLimitFunc, { index: 87, id: FunctionID.FID_WGOD, name: '武神坛', action: 138 });
// The place in the list is the errcode that bet() returns, so the order must stay: 3 when bets are
// closed, 6 for a second bet on the same match.
sample(
  TblOperTip,
  ...['投注成功', '令牌不足', '超过投注上限', '当前不是竞猜阶段', '没有这场比赛', '投注失败', '您已投注过该场比赛', '超过竞猜场数'].map(
    (desc, n) => ({
      id: `31.108.${n}`,
      desc,
    }),
  ),
);

/** The stages of one group. Whoever loses in the second one goes on in the earth list. */
const STAGES: Rules['stages'] = [
  { rounds: 2, open: true, draw: (cup, round) => cup.pairs(round) },
  {
    rounds: 1,
    draw(cup) {
      const best = cup.best(BEST);
      // The first meets the last of 64, the second the last but one, and so on for 32 matches,
      // each in a tree of its own.
      return best.slice(0, BEST / 2).map((one, n) => ({ players: [one, best[BEST - 1 - n]!], bouts: [] }));
    },
  },
  {
    rounds: 3,
    draw(cup) {
      const bouts = cup.trees[1]!.flatMap((tree) => tree.bouts);
      // Winners form list 0 and losers list 1. The 32 of a list are spread over four trees of
      // eight, which three rounds bring down to one winner each.
      const lists = [bouts.map(({ won }) => won), bouts.map(({ lost }) => lost)];
      return lists.flatMap((players, list) => seeded(players, TREES).map((tree): Tree => ({ ...tree, list })));
    },
  },
  {
    rounds: 2,
    draw: (cup) =>
      [0, 1].map((list) => {
        const trees = cup.trees[2]!.filter((tree) => tree.list === list);
        // The last match of a tree decides it, so its winner goes on: four players in each list,
        // for two rounds.
        return { list, players: trees.map(({ bouts }) => bouts.at(-1)!.won), bouts: [] };
      }),
  },
  { rounds: 1, draw: (cup) => [{ players: cup.trees[3]!.map(({ bouts }) => bouts.at(-1)!.won), bouts: [] }] },
];
const fighter = (p: Person): Draft<pbWGFFightPlayerInfo> => ({
  playeronlyid: p.onlyId,
  playername: p.name,
  headid: p.head,
  headframeid: p.frame,
  level: p.level,
  fightscore: p.power,
  // up to the last one who stands there
  cardinfos: Array.from({ length: 1 + Math.max(-1, ...p.heroes.map(({ pos }) => pos)) }, (_, place) => {
    // The index is the position, so a gap gets zeros instead of being left out: heroes at 0 and 2
    // give three entries. Without heroes the list is empty.
    const hero = p.heroes.find(({ pos }) => pos === place);
    return { itemid: hero?.cardid ?? 0, itemcount: hero?.lev ?? 0 };
  }),
});

/**
 * Keeps one clock for three cups. next() moves stage, rest and a shared count of steps, cupOf()
 * brings a cup up to that count when it is asked for, and told() first catches up with the time.
 * Read a cup through cupOf(), as those in #cups may lag behind.
 */
export class WarGods {
  /** By groups of players; those that nobody looks at wait. */
  readonly #cups: readonly { cup: Cup; steps: number }[];
  #steps = 0;
  /** Between two stages nobody fights. */
  rests = true;
  stage = 0;
  roundStart = 0;
  season = 3;
  #start: number;
  constructor(readonly me: Me) {
    // The season counts as begun a day ago, so the first stage, due after 3 days, is two days off.
    this.#start = me.now - DAY;
    this.#cups = NAMES.map((_, group) => {
      // Neither phase gets a finite number, since #ends and next() decide here when a round goes
      // on.
      const phases = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
      // Match numbers start at 0, 1 000 000 and 2 000 000, so find() and infoOf() get the group
      // back by division.
      const rules = {
        ins: GROUND,
        kind: TypeOfFight.TF_WARGOD,
        wins: 2,
        lineUp: 1,
        first: IDS * group,
        points: [1, 10, 100, 1000, 10_000],
      };
      return { steps: 0, cup: new Cup(me, { stages: STAGES, phases, ...rules }, () => this.#pool(group)) };
    });
  }
  get group() {
    const level = this.me.of(player).amount(WealthDefine.WT_DENGJI);
    // The bounds have to agree with the levels in the table of groups: 80 is the first level of
    // group 1, 120 that of group 2.
    return level < 80 ? 0 : level < 120 ? 1 : 2;
  }
  #pool(group: number) {
    const { self, others } = this.me.of(people);
    // The groups begin at places 34, 17 and 0 of the others and take up to 65 of them, so they
    // overlap.
    const stronger = 17 * (2 - group);
    return [...(group === this.group ? [self] : []), ...others.slice(stronger, stronger + BEST + 1)];
  }
  cupOf(group: number): Cup {
    const one = this.#cups[group] ?? this.#cups[0]!;
    for (; one.steps < this.#steps; one.steps++) one.cup.next();
    return one.cup;
  }
  get cup() {
    return this.cupOf(this.group);
  }
  /** Those on whose matches the player has bet. */
  get #bets() {
    // cupOf() plays a cup on before its bets are read; without it #pay() would find bets on other
    // groups unfinished.
    return this.#cups.flatMap(({ cup }, group) => (cup.bets.length ? this.cupOf(group).bets : []));
  }
  /** Numbered as the client knows it: odd while a stage runs. */
  get period() {
    // Stage 1 gives 4 in the rest before it and 5 while it runs.
    return this.stage >= STAGES.length ? OVER : SELECTION + 2 * this.stage - (this.rests ? 1 : 0);
  }
  /** When what goes on now ends by itself: a rest, the bets of a round, or its fights. */
  get #ends() {
    if (this.stage >= STAGES.length) return this.#start + SEASON;
    if (this.rests) return this.#start + GlobalID.getVal(BEGINS[this.stage]!);
    // roundStart is the same for both phases, so the fights end 300 seconds after the bets opened,
    // not after they closed.
    return this.roundStart + (this.cup.phase ? ROUND : BETTING);
  }
  next() {
    const { me } = this;
    if (this.stage >= STAGES.length) {
      set<WarGods>(this, { stage: 0, rests: true, season: this.season + 1 });
      this.#start = me.now;
      return;
    }
    if (this.rests) {
      this.rests = false;
      // The cup needs this step to begin. For a later stage the last step of the stage before has
      // moved it on already, and one more would skip the first bets.
      if (!this.stage) this.#steps++;
      // Moves the start of the season so that this stage begins now. Hurried on to the stage of
      // day 8, the season counts as begun 8 days ago, and the stage of day 13 is 5 days off.
      this.#start = me.now - GlobalID.getVal(BEGINS[this.stage]!);
    } else {
      this.#steps++;
      this.#pay();
      if (this.cup.stage !== this.stage) {
        // A stage below 0 means that the cup is finished: the season is over, no rest follows, and
        // the prize is sent.
        this.stage = this.cup.stage < 0 ? STAGES.length : this.cup.stage;
        this.rests = this.stage < STAGES.length;
        if (!this.rests) this.#reward();
      }
    }
    if (!this.cup.phase) this.roundStart = me.now;
  }
  #pay() {
    for (const bet of this.#bets) {
      // paid means settled, lost bets included, so a bet is dealt with once; from then on bets()
      // tells the winner too.
      if (bet.paid || !bet.bout.over) continue;
      bet.paid = true;
      // At the 18 000 given above a won stake comes back 1.8 times, rounded down: 5 gives 9, and 1
      // gives 1.
      const cnt = Math.floor((bet.stake * GlobalID.getVal(440)) / 10_000);
      if (bet.bout.winner === bet.side) this.me.of(player).give({ res: ResTypeEm.RTE_LINGPAI, cnt });
    }
  }
  /** By how far the player has come; rows count from the last place. */
  #reward() {
    const { own, trees } = this.cup;
    const last = own.at(-1);
    if (!last) return;
    const { stage, round, won } = last;
    const wins = won === this.me.who.onlyId;
    const champion = stage > FINAL || (stage === FINAL && round > 0 && wins);
    // A last match in stage 0, 1 or 2 gives rank 1, 2 or 3. In the final a lost first round gives
    // 4 and a lost second 5. The winner of a list has 6 even if he loses the supreme match;
    // winning that gives 7.
    const rank = champion ? (stage > FINAL && wins ? 7 : 6) : stage === FINAL ? 4 + round : stage + 1;
    // Matches of the first two stages belong to no list, so the first match that has one decides;
    // without one it is list 0.
    const gType =
      own.map((bout) => trees[bout.stage]?.find(({ bouts }) => bouts.includes(bout))?.list).find((list) => list !== undefined) ?? 0;
    const [prize] = rows(TplWargodBattle, { bType: this.group, gType, rank });
    if (prize)
      this.me.of(mails).send('武神坛奖励', `本赛季武神坛已结束，您的成绩：${prize.desc || (champion ? '冠军' : '三甲')}。`, prize.rwd);
  }
  told(): Draft<pbSyncWGFPeriodInfo> {
    // A new round starts at the present time, so a long absence is not played through round by
    // round: the loop ends at the first bets, which have 240 seconds left.
    while (this.me.now >= this.#ends) this.next();
    const { round, phase } = this.cup;
    // Rests and the finished season have even periods and send no round. Round and phase are
    // counted from 1 for the client.
    const now = this.period % 2 ? { roundindex: round + 1, roundstarttime: this.roundStart, subperiod: phase + 1 } : {};
    return {
      seasonstarttime: this.#start,
      seasonver: this.season,
      period: this.period,
      singlefieldinfo: NAMES.map((_, belongtype) => ({ belongtype, ...now })),
    };
  }
  infoOf(bout: Bout): Draft<pbWGFFightInfo> {
    const belongtype = Math.floor(bout.id / IDS);
    const trees = bout.cup.trees[bout.stage] ?? [];
    const tree = trees.find(({ bouts }) => bouts.includes(bout));
    const place = tree?.bouts.indexOf(bout) ?? 0;
    return {
      fightid: bout.id,
      belongtype,
      period: SELECTION + 2 * bout.stage,
      roundindex: bout.round + 1,
      belonggroup: tree?.list ?? 0,
      ...(bout.stage === 2 && {
        belongElimiGroup: trees.filter(({ list }) => list === tree?.list).indexOf(tree!),
        belongElimiFightPos: place,
      }),
      ...(bout.stage === 3 && { belongFinalFigthPos: place }),
      sectioninfos: bout.games.map(({ winner: winside, record: fightrecord }, n) => ({ sectionid: n + 1, winside, fightrecord })),
      playerinfos: bout.sides.map(fighter),
    };
  }
  find(id: number) {
    return this.cupOf(Math.floor(id / IDS)).find(id);
  }
  bets(): [Draft<pbWGFBetInfo>, Draft<pbWGFBetFightInfo>][] {
    return this.#bets.map(({ bout, side: betside, stake: betnum, paid: formula = false }) => {
      const [one, two] = bout.sides;
      return [
        { fightid: bout.id, period: SELECTION + 2 * bout.stage, round: bout.round + 1, betnum, betside, formula },
        {
          fightid: bout.id,
          ...(formula && { winside: bout.winner! }),
          recordid: bout.games.map(({ record }) => record),
          attackerheadid: one.head,
          attackerheadframeid: one.frame,
          attackername: one.name,
          enemyheadid: two.head,
          enemyheadframeid: two.frame,
          enemyname: two.name,
        },
      ];
    });
  }
  bet(fight: number, stake: number, side: number) {
    const bout = this.find(fight);
    const p = this.me.of(player);
    if (!bout) return 4;
    if (bout.over || this.period !== SELECTION + 2 * bout.stage) return 3;
    if (bout.cup.bets.some((bet) => bet.bout === bout)) return 6;
    if (stake <= 0 || stake > GlobalID.getVal(438)) return 2;
    // Paying comes after the other checks, so a bet refused by them costs nothing. A truthy result
    // means that the tokens did not suffice.
    if (p.spend({ res: ResTypeEm.RTE_LINGPAI, cnt: stake })) return 1;
    bout.cup.bets.push({ bout, side, stake });
    return 0;
  }
  /** Of each group the best of both lists; the better one of them is the supreme. */
  championsOf(season: number) {
    return season < this.season
      ? NAMES.flatMap((_, belongtype) =>
          Array.from({ length: LISTS }, (__, belonggroup) => {
            const others = this.#pool(belongtype).filter(({ isMe }) => !isMe);
            // Season and list alone choose the place, so asking again names the same people while
            // the pool stays as it is: season 2 takes places 10 and 11.
            const p = others[(5 * season + belonggroup) % others.length]!;
            return {
              belongtype,
              belonggroup,
              issupreme: Number(belonggroup === season % LISTS),
              bodyid: p.body,
              titleid: p.title,
              name: p.name,
              headid: p.head,
              headframe: p.frame,
              level: p.level,
              scoreval: p.power,
            };
          }),
        )
      : [];
  }
}

export const warGods = stand<WarGods>((me) => ({
  state: new WarGods(me),
  sync: {
    '31.105': (s) => s.told(),
    '31.110'(s) {
      const bets = s.bets();
      return { betinfos: bets.map(([info]) => info), simpleinfos: bets.map(([, simple]) => simple) };
    },
  },
  on: {
    '31.108'({ fightid, betnum, winside }, s, push) {
      const errcode = s.bet(fightid, betnum, winside);
      push('31.108', { fightid, betnum, winside, errcode, newbetinfo: errcode ? null : s.bets().at(-1)![0] });
    },
    '31.111': ({ playerOnlyId }, s, push) => push('31.111', { playerOnlyId, fightinfos: s.cup.own.map((bout) => s.infoOf(bout)) }),
    '31.112'({ belongtype, period }, s, push) {
      // Period 5 leads to index 1. An even period gives a fraction such as 1.5, where no trees are
      // found, and the answer is an empty list.
      const trees = s.cupOf(belongtype).trees[(period - SELECTION) / 2] ?? [];
      push('31.112', { belongtype, period, fightinfos: trees.flatMap(({ bouts }) => bouts).map((bout) => s.infoOf(bout)) });
    },
    '31.116': ({ seasonver }, s, push) =>
      push('31.116', { playeronlyid: me.who.onlyId, seasonver, championinfo: { seasonver, championinfos: s.championsOf(seasonver) } }),
  },
}));
testing('赛事', {
  name: '武神坛',
  notice: '进入下一阶段；输入次数可连续推进',
  run(input, me) {
    // Text that is no number counts as one step, and so does 0.
    for (let n = 0; n < (Number(input) || 1); n++) me.of(warGods).next();
  },
});
