// The team arena on the stand-in: mates who accept, refuse or say nothing, and matches of three fights.
import type { Id, TeamRaceFightDetail, TeamRaceLineup, TeamRaceMemberInfo, TeamRaceOrderEntry, TeamRaceRecordInfo } from '#gen/net';
import { TblIns, TblOperTip, TblQuanju, TplTeamArenaCnt, TplTeamArenaLevel, TplTeamArenaRank, TplTeamArenaRobot } from '#gen/tables';
import { Attempts, type Draft, InsMapType, midnight, row, rows, set, TypeOfFight, tierAt, tiersOf, WealthDefine, weekdayOf } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fight, type Side } from '#stand/fight/Fight';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { mails } from '#stand/mails';
import { lines, sample } from '#stand/pack';
import { type Person, people, sideOf } from '#stand/people';
import { player } from '#stand/player';
import { replays } from '#stand/replays';
import { robotSide, robots } from '../robots.stand.ts';

/**
 * This number is both the id of the sample instance row below and the ins of each fight in a
 * match, so the two must stay the same.
 */
const GROUND = 40001;
const FULL = 5;
/**
 * Times in this code are counted in seconds, as me.now is; this one is two hours, 7200.
 */
const RETURNS = 2 * 3600;
const AGAIN = 3;
const ACCEPT = 60;
const BEGIN = 30;
const WINS = 2;
/**
 * A new player starts here, and the weekly reset also draws everyone's points halfway back to this
 * value.
 */
const START = 300;
const KEPT = 10;
const LEVEL = 52;
/** Stages by the day of the week, from Monday: a day's rest, two to find a mate, and the matches. */
const STAGES = [0, 1, 1, 2, 2, 2, 2];
/**
 * Each number is the last part of an id in the 31.140 tips below, so a handler that returns 7
 * refuses with the text of 31.140.7. A new reason needs a row there too.
 */
const Refused = { stage: 1, noFights: 2, noTeam: 3, pending: 7, noAgain: 8, gone: 9 };

sample(TblIns, {
  id: GROUND,
  name: '组队竞技',
  typeName: '组队竞技',
  mapActType: InsMapType.IMT_GroupJingJi,
  combatType: 40,
  mapRes: 9,
  maxRound: 20,
  bgm: 'zhandou',
});
// Robots get negative ids, and find relies on the sign to tell them from players. A higher n means
// fewer points: n = 10 gives 50 * 20 = 1000.
sample(
  TplTeamArenaRobot,
  ...robots(30).map(({ n, lev: level, power: cp, card: fmt, name, head, body }) => ({
    id: -n,
    name,
    level,
    head,
    body,
    point: 50 * (30 - n),
    fmt,
    cp,
  })),
);
// Tiers begin 250 points apart, from 0 to 1250. A win brings 30 in each tier, while a loss costs
// nothing in the first and 25 in the last. The rows must stay in ascending order of points,
// because match takes the last one that has been reached.
sample(
  TplTeamArenaLevel,
  ...['青铜', '白银', '黄金', '铂金', '钻石', '王者'].map((name, n) => ({
    id: n + 1,
    name,
    icon: n % 2 ? `段位${name}` : '0',
    point: 250 * n,
    winPoint: 30,
    failPoint: 5 * n,
  })),
);
// The ids start at 1 and also choose the bit in claimed, so chest 1 is bit value 2 and chest 5 is
// 32.
sample(TplTeamArenaCnt, ...[2, 5, 10, 15, 20].map((cnt, n) => ({ id: n + 1, cnt, rwd: `701002_${30 * (n + 1)}|701007_${100 * (n + 1)}` })));
// Each rank is the last place of its range: the row with 10 covers places 4 to 10, since the row
// before it ends at 3.
sample(
  TplTeamArenaRank,
  ...['冠军', '亚军', '季军', '第4至10名', '第11至20名', '第21至50名', '第51至100名'].map((rankDec, n) => ({
    id: n + 1,
    rank: [1, 2, 3, 10, 20, 50, 100][n]!,
    rankDec,
    rwd: `701002,${700 - 100 * n};207015,${14 - 2 * n}`,
  })),
);
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `
    31.140.1 当前阶段无法进行该操作
    31.140.2 剩余场次不足
    31.140.3 请先组建队伍
    31.140.7 已匹配到对手
    31.140.8 重新匹配次数已用完
    31.140.9 对方已加入其他队伍`,
  ),
);
sample(TblQuanju, { id: 561, value: AGAIN }, { id: 557, value: FULL }, { id: 568, value: 1000 });

/**
 * Exactly one of the two is set. The never fields let code destructure both names and have the
 * check of one narrow the other.
 */
type Fighter = { person: Person; bot?: never } | { bot: TplTeamArenaRobot; person?: never };
const idOf = ({ person, bot }: Fighter): Id => (person ? person.onlyId : bot.id);
/**
 * The robot's row names its level and line-up differently from what robotSide takes, so both are
 * passed again under the names lev and card.
 */
const sideFor = ({ person, bot }: Fighter): Side =>
  person ? sideOf(person) : robotSide({ ...bot, lev: bot.level, card: bot.fmt }, bot.cp);

export class Teams {
  /** Set by testers; otherwise the day of the week decides. */
  stage: number | undefined;
  points = START;
  played = 0;
  /**
   * One bit for each chest taken, at the position of its id; the weekly reset clears it together
   * with played.
   */
  claimed = 0;
  mate: Fighter | undefined;
  /**
   * True while the player leads, which includes being alone; otherwise the mate leads.
   */
  leads = true;
  invites: Fighter[] = [];
  /** Others have invited the player today. */
  called = false;
  /**
   * The opponents found, how often they have been exchanged, and the second at which the offer
   * lapses. A lapsed offer stays here until another one replaces it.
   */
  offer: { foes: Fighter[]; again: number; until: number } | undefined;
  /** Who fights in which order. */
  order: Fighter[] | undefined;
  records: { info: Draft<TeamRaceRecordInfo>; fights: Draft<TeamRaceFightDetail>[] }[] = [];
  /**
   * Shared by recommended and meet, which both advance it, so that repeated requests show other
   * people. Reading recommended is therefore not free of effects.
   */
  #look = 0;
  readonly tries = new Attempts(() => ({ free: FULL, returns: RETURNS }));
  constructor(readonly me: Me) {}

  /**
   * Turns a week that begins with Sunday as 0 into one that begins with Monday as 0: Sunday gives
   * (0 + 6) % 7 = 6, Monday gives 0.
   */
  get day() {
    return (weekdayOf(this.me.now) + 6) % 7;
  }
  /**
   * A tester's 0 counts as well, because only undefined falls through to the calendar.
   */
  get phase() {
    return this.stage ?? STAGES[this.day] ?? 0;
  }
  /** Until the stage changes. */
  get left() {
    // Looks for the first later day with another stage. On Wednesday that is Thursday, one
    // midnight away. From Thursday on there is none this week, so the end of the week is taken: 7
    // - 3 = 4 midnights. The calendar alone counts here, not a stage set by testers.
    const next = STAGES.findIndex((stage, day) => day > this.day && stage !== STAGES[this.day]);
    return midnight(this.me.now, (next < 0 ? STAGES.length : next) - this.day) - this.me.now;
  }
  pointsOf({ person, bot }: Fighter) {
    if (bot) return bot.point;
    return person.isMe ? this.points : person.some(40, 1500);
  }
  get self(): Fighter {
    return { person: this.me.of(people).self };
  }
  get ranked() {
    return this.me.of(people).ranked((p) => this.pointsOf({ person: p }));
  }
  bots = (count: number, from = 0): Fighter[] =>
    rows(TplTeamArenaRobot)
      .slice(from, from + count)
      .map((bot) => ({ bot }));
  /**
   * An id that belongs to neither a robot nor a player gives undefined, which callers have to
   * check.
   */
  find(id: Id): Fighter | undefined {
    const bot = id < 0 ? row(TplTeamArenaRobot, { id: Number(id) }) : undefined;
    const person = bot ? undefined : this.me.of(people).find(id);
    return bot ? { bot } : person && { person };
  }
  get recommended(): Fighter[] {
    const { others } = this.me.of(people);
    // The window moves on by six people with each read and wraps before it could run past the end.
    // There must be more than six others, as the divisor is their number less six. The two robots
    // come after them, at places 6 and 7 of the list.
    const first = (this.#look++ * 6) % (others.length - 6);
    return [...others.slice(first, first + 6).map((person) => ({ person })), ...this.bots(2, this.#look % 20)];
  }
  /** A robot fills the third place of each team. */
  get team(): Fighter[] {
    // The player is at 0 and a mate at 1, which offer relies on to mark the leader. With a mate
    // one robot from row 12 is added, without one the robots of rows 12 and 13, so there are three
    // in either case.
    return [this.self, ...(this.mate ? [this.mate] : []), ...this.bots(this.mate ? 1 : 2, 12)];
  }
  /** Nobody meets himself, or one of his own. */
  meet() {
    const own = this.team.map(idOf);
    const others = (all: readonly Fighter[]) => all.filter((one) => !own.includes(idOf(one)));
    const near = this.me.of(people).near(12);
    const at = this.#look++ % 10;
    const bot = this.#look % 5;
    return [...others(near.map((person) => ({ person }))).slice(at, at + 2), ...others(this.bots(7, 12)).slice(bot, bot + 1)];
  }
}

export const teamServer = stand<Teams>((me) => {
  // A robot is sent as its id and a server of -1 only; the client takes its name from the robot
  // table. For a player without a place in the ranking, rank is 0.
  const told = (s: Teams, one: Fighter): Draft<TeamRaceMemberInfo> => {
    const { person: p, bot } = one;
    if (bot) return { onlyId: bot.id, svrPlantId: -1 };
    return {
      onlyId: p.onlyId,
      svrPlantId: 1,
      szName: p.name,
      headId: p.head,
      headFrameId: p.frame,
      lev: p.level,
      scoreVal: p.power,
      playVal: s.pointsOf(one),
      rank: s.ranked.find(({ person }) => person.onlyId === p.onlyId)?.place ?? 0,
    };
  };
  const main = (s: Teams) => {
    // The attempts are brought to the present time before left and backAt are read for the
    // message.
    s.tries.wait(me.now);
    me.push('31.141', {
      rType: s.phase,
      lSec: s.left,
      limitVal: s.tries.left,
      downSec: s.tries.backAt ? s.tries.backAt - me.now : 0,
      playTimes: s.played,
      playLog: s.claimed,
      invs: s.invites.length,
      myInfo: { ...told(s, s.self), power: s.leads },
      otherInfo: s.mate ? { ...told(s, s.mate), power: !s.leads } : null,
    });
  };
  const hall = (s: Teams) =>
    me.push('31.146', { recommends: s.recommended.map((one) => told(s, one)), invites: s.invites.map((one) => told(s, one)) });
  // Sent for a new offer and again for one still pending; secval is what remains of it, so a
  // second sending does not start the time afresh.
  const offer = (s: Teams) =>
    me.push('31.147', {
      leftInfos: s.team.map((one, n) => ({ ...told(s, one), power: n === (s.leads ? 0 : 1) })),
      rightInfos: (s.offer?.foes ?? []).map((one) => told(s, one)),
      rightHideIndex: 2,
      doVal: s.offer?.again ?? 0,
      secval: s.offer ? s.offer.until - me.now : 0,
    });
  // A person who is not found among the others gets a racerank of 0, since indexOf gives -1.
  const lineUp = ({ person, bot }: Fighter): Draft<TeamRaceLineup> =>
    bot
      ? { onlyid: bot.id }
      : {
          onlyid: person.onlyId,
          name: person.name,
          fightscore: person.power,
          racerank: 1 + me.of(people).others.indexOf(person),
          fightobjs: person.heroes.map(({ cardid, lev = 1, pos: fightpos }) => ({ cardid, cardlev: lev, fightpos })),
        };
  // Also answers a player who comes back after the order was set. The second opponent is marked as
  // hidden.
  const ordered = (s: Teams) => {
    const entry = (one: Fighter, hide = false): Draft<TeamRaceOrderEntry> => ({
      robot: one.bot !== undefined,
      mixonlyid: one.bot?.id ?? 0,
      info: lineUp(one),
      hide,
    });
    me.push('31.148', {
      onlyId: me.who.onlyId,
      teamId: 1,
      secval: BEGIN,
      leftInfos: (s.order ?? []).map((one) => entry(one)),
      rightInfos: (s.offer?.foes ?? []).map((one, n) => entry(one, n === 1)),
    });
  };
  /** Line-ups meet in their order, until one team has won twice. */
  const match = (s: Teams) => {
    // Both line-ups are held in locals, because offer and order are emptied before the results go
    // out.
    const own = s.order ?? s.team;
    const foes = s.offer?.foes ?? [];
    const teamId = me.now;
    const fought: { record: ReturnType<typeof fight>; id: Id }[] = [];
    for (let n = 0; n < own.length; n++) {
      const won = fought.filter(({ record }) => record.win).length;
      // Of n fights fought, those not won are lost, so n - won counts the defeats. After win and
      // loss n = 2 and won = 1, and a third fight follows; after two wins or two defeats it stops
      // at n = 2.
      if (won >= WINS || n - won >= WINS) break;
      // Adding n gives each fight of the match its own seed although all of them happen in the
      // same second.
      const record = fight(sideFor(own[n]!), sideFor(foes[n]!), { ins: GROUND, seed: me.now + n, rounds: 20, won: me.of(fights).won });
      fought.push({ record, id: me.of(replays).keep(TypeOfFight.TF_GROUPJJ, record) });
    }
    const bWin = fought.filter(({ record }) => record.win).length >= WINS;
    // Kept aside because s.points changes below, while the record and each result message still
    // need the old value.
    const before = s.points;
    // With 300 points the last tier reached is the one from 250, so a win brings 30 and a loss
    // costs 5.
    const { winPoint = 0, failPoint = 0 } = rows(TplTeamArenaLevel).findLast(({ point }) => before >= point) ?? {};
    // A record tells of wins from the left side, so for the right side the outcome is turned
    // round. Whoever stood in a fight that was no longer needed has bWin false on both sides.
    const side = (one: Fighter, n: number, left: boolean) => ({
      onlyId: idOf(one),
      szname: one.person?.name ?? '',
      scoreVal: one.person?.power ?? 0,
      initiator: n === 0,
      headId: one.person?.head ?? 0,
      headFrameId: one.person?.frame ?? 0,
      lev: one.person?.level ?? 0,
      bWin: fought[n] ? (fought[n].record.win === true) === left : false,
    });
    // Points never fall below zero. From 300 a win leads to 330 and a defeat to 295.
    s.points = Math.max(0, before + (bWin ? winPoint : -failPoint));
    // Raised before the record is made, so the first match of the week has nIndex 1. Together with
    // teamId that number finds the record again in case 12.
    s.played++;
    s.records = [
      {
        info: {
          doTime: me.now,
          bWin,
          pVal: before,
          playVal: s.points,
          teamId,
          nIndex: s.played,
          leftInfos: own.map((one, n) => side(one, n, true)),
          rightInfos: foes.map((one, n) => side(one, n, false)),
        },
        fights: fought.map(({ record, id }, n) => ({
          doTime: me.now,
          roundVal: record.newroundsize ?? 0,
          winSide: Number(!record.win),
          fightId: id,
          leftInfo: lineUp(own[n]!),
          rightInfo: lineUp(foes[n]!),
        })),
      },
      ...s.records,
    ].slice(0, KEPT);
    // Cleared before the results are sent, so that the next request for a match finds new
    // opponents instead of this line-up.
    s.offer = s.order = undefined;
    // Each fight goes out as its own message with the outcome of the whole match; bEnd marks the
    // last one of the series.
    for (const [n, { record: result }] of fought.entries())
      me.push('31.150', { teamId, result, bEnd: n === fought.length - 1, val: before, bWin });
  };
  /** Whoever has no mate yet is asked by others. */
  const invite = (s: Teams) => {
    if (s.mate || !s.phase || me.of(player).amount(WealthDefine.WT_DENGJI) < LEVEL) return;
    // Inviters are drawn once a day. Later calls send what is left of the list, so those refused
    // do not come back.
    if (!s.called)
      s.invites = me
        .of(people)
        .near(2)
        .map((person) => ({ person }));
    s.called = true;
    me.push('31.156', { inv: 1, invites: s.invites.map((one) => told(s, one)) });
  };

  return {
    state: new Teams(me),
    enter: invite,
    day: (s) => {
      s.called = false;
    },
    // Place and prize are worked out first, since the reset changes the points on which the
    // ranking rests. Without a match played there is no prize, but the points are still drawn
    // towards the start: 330 becomes floor(630 / 2) = 315.
    week(s) {
      const place = s.ranked.find(({ person }) => person.isMe)?.place ?? 0;
      const won = s.played ? tierAt(tiersOf(rows(TplTeamArenaRank).map(({ rank, rwd: rwds }) => ({ rank, rwds }))), place) : undefined;
      if (won) me.of(mails).send('组队竞技赛季奖励', `您在组队竞技中名列第${place}名，这是您的奖励。`, won.rwds);
      set(s, { played: 0, claimed: 0, mate: undefined, leads: true, points: Math.floor((START + s.points) / 2) });
    },
    on: {
      '31.140'({ eType, parm1, parm2 }, s, push) {
        // Looked up for each operation, though parm1 is an id only for some; the cases that take a
        // partner have to test it for undefined.
        const who = s.find(parm1);
        switch (eType) {
          case 0:
            invite(s);
            return main(s);
          case 1:
            return push('31.142', {
              rankInfo: s.ranked.slice(0, 3).map(({ person }) => told(s, { person })),
              bodyid: s.ranked.slice(0, 3).map(({ person }) => person.body),
            });
          case 2:
            return push('31.144', { infos: s.records.map(({ info }) => info) });
          case 3:
            return push('31.143', {
              rankInfo: s.ranked.slice(0, 50).map(({ person }) => told(s, { person })),
              myInfo: told(s, s.self),
              myRankPer: s.ranked.find(({ person }) => person.isMe)?.place ?? 0,
            });
          case 4:
          case 9:
            return hall(s);
          case 5:
            if (!who) return Refused.gone;
            // Whoever accepts an invitation joins the other's team, so the mate leads. The
            // remaining invitations are dropped, and the message without a list tells the client
            // so.
            [s.mate, s.leads, s.invites] = [who, false, []];
            push('31.156', { inv: 1 });
            return;
          case 6:
            s.invites = s.invites.filter((one) => idOf(one) !== parm1);
            return;
          case 7:
            s.invites = [];
            push('31.156', { inv: 1 });
            return;
          case 8:
          case 19:
            if (who?.person?.role) return Refused.gone; // he has a team of his own
            // of three players one accepts, one refuses, and one says nothing; robots always come
            if (who && (who.bot || who.person.some(41, 300) % 3 === 0)) [s.mate, s.leads, s.invites] = [who, true, []];
            else if (who?.person && who.person.some(41, 300) % 3 === 1) return Refused.gone;
            return;
          case 10:
          case 16:
            if (s.phase !== 2) return Refused.stage;
            if (!s.mate) return Refused.noTeam;
            if (!s.tries.left) return Refused.noFights;
            // The order of these checks matters: a line-up already set is shown again, then a
            // running offer, and only without either are opponents sought. A lapsed offer falls
            // through and is replaced.
            if (eType === 10 && s.order) return ordered(s);
            if (eType === 10 && s.offer && me.now < s.offer.until) {
              offer(s); // a player who has come back does not know it any more
              return Refused.pending;
            }
            // The first offer has again at 0 and exchanges raise it to 1, 2 and 3; the fourth
            // exchange is refused.
            if (eType === 16 && (s.offer?.again ?? 0) >= AGAIN) return Refused.noAgain;
            s.offer = { foes: s.meet(), again: eType === 16 ? (s.offer?.again ?? 0) + 1 : 0, until: me.now + ACCEPT };
            return offer(s);
          case 11:
            // The offer is tested first, so that no attempt is spent when there is nobody to
            // fight.
            if (!s.offer || !s.tries.use(me.now)) return Refused.noFights;
            match(s);
            return main(s);
          case 12:
            return push('31.145', { infos: s.records.find(({ info }) => info.teamId === parm1 && info.nIndex === parm2)?.fights ?? [] });
          case 13:
            [s.mate, s.leads] = [undefined, true];
            return;
          case 14:
            s.leads = false;
            return;
          case 15:
            if (!s.offer) return Refused.gone;
            s.order = s.team;
            return ordered(s);
          case 17:
            // One request takes all chests that are due. After five matches, chests 1 and 2 set
            // the bits 2 and 4, so claimed becomes 6; a repeated request finds them set and gives
            // nothing.
            for (const { id, cnt, rwd } of rows(TplTeamArenaCnt)) {
              if (cnt > s.played || s.claimed & (1 << id)) continue;
              s.claimed |= 1 << id;
              me.of(player).win(...rwd);
            }
            return;
          default:
            return undefined;
        }
      },
      '31.149'({ leftInfos }, s) {
        const before = s.order ?? [];
        // The client sends old places in their new sequence: [1, 0, 2] exchanges the first two. A
        // number outside the present order is dropped.
        s.order = leftInfos.flatMap((n) => before[n] ?? []);
        ordered(s);
      },
      '31.157'({ szName }, s, push) {
        // An empty search text matches everybody, so the first ten are sent. The inv of 0 tells
        // these results from real invitations, which are sent with 1.
        const found = me.of(people).others.filter(({ name }) => name.includes(szName));
        push('31.156', { inv: 0, invites: found.slice(0, 10).map((person) => told(s, { person })) });
      },
    },
  };
});
testing('竞技', {
  name: '组队阶段',
  notice: '0 休赛，1 组队，2 对战',
  // Takes the place of the calendar in phase from then on, for this player's state.
  run(input, me) {
    me.of(teamServer).stage = Number(input);
  },
});
