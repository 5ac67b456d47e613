// The war of the guilds on the stand-in server: on some days of the week their members meet in turns, whoever loses is out.
import type { Id, pbFightBriefingPlayer, ReplaySide } from '#gen/net';
import { TblClanRankAward, TblGuildDuanwei, TblIns, TblOperTip, TblQuanju, TplOnlineAct } from '#gen/tables';
import { type CmdIn, DAY, type Draft, GlobalID, getHour, InsMapType, set, sorted } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fight } from '#stand/fight/Fight';
import { testing } from '#stand/gm';
import { guilds } from '#stand/guilds';
import { mails } from '#stand/mails';
import { lines, sample } from '#stand/pack';
import { type Guild, type Person, people, sideOf } from '#stand/people';
import type { Player } from '#stand/player';
import { replays } from '#stand/replays';
import { Phase, warAt } from './schedule.ts';
import { Ask, pointsOf, tierOf } from './season.ts';

const GROUND = 12_001;
const ROUNDS = 20;
/** Seconds from one turn to the next. */
const TURN = 120;
const LAST_TURN = 696;
const SEASON = 28 * DAY;
/** Before this hour nobody has signed up. */
const EARLY = 8;
const VICTORY = 30;
const Result = { won: 1, drawn: 2, lost: 3 };
const DECIDED = 4;
const NOTABLE = 3;
/** So many guilds are ranked. */
const LISTED = 5;
/** How the client learns of the phases. */
const STATES: Readonly<Record<number, number>> = { [Phase.signUp]: 3, [Phase.waits]: 8, [Phase.fights]: 9, [Phase.over]: 11 };

sample(TblQuanju, { id: 55, value: 1000, desc: '公会战初始积分' }, { id: LAST_TURN, value: 5, desc: '公会战每日回合数' });
sample(TblIns, {
  id: GROUND,
  name: '公会战',
  typeName: '公会战',
  mapActType: InsMapType.IMT_ClanBattle,
  mapRes: 5,
  maxRound: ROUNDS,
  showLoad: 1,
});
// Sign-up lasts from 6:00 to 19:00 and the fights from 20:00 to 21:00. With five turns of 120
// seconds the last one is due eight minutes after the start, so the battle is decided long before
// its time is over.
sample(TplOnlineAct, { id: 1, name: '公会战', reqLev: 45, openTime: '0_|2_|3_|5_|6_', timeReady: '6_0|19_0', time: '20_0|21_0' });
// The ranges join without a gap: 0 to 999, 1000 to 1099 and so on, the last from 1400. A guild
// that begins with 1000 points is thus in the second tier.
sample(
  TblGuildDuanwei,
  ...['青铜', '白银', '黄金', '铂金', '钻石', '王者'].map((name, n) => ({
    id: n + 1,
    name,
    scoreSec: `${n ? 900 + 100 * n : 0}_${n < 5 ? 999 + 100 * n : 99_999}`,
    icon: `${name}军旗`,
    fgEff: 11_083 + (n % 2),
    seasonRwd: `701002,${200 * (n + 1)};701005,${300 * (n + 1)};400101,${5 * (n + 1)}`,
    topClanRwd: '701002,3000;207012,10',
    topPlayerRwd: '701002,1000;207012,5',
  })),
);
sample(
  TblClanRankAward,
  ...[1, 2, 3, 5, 10, 20].map((rank, n) => ({ id: n + 1, rank, awards: `701005,${300 - 40 * n};701002,${200 - 30 * n}` })),
);
// An id joins the number of a message and its code.
sample(
  TblOperTip,
  ...lines('id desc', '31.160.0 报名成功\n31.160.1 当前不在报名时间\n31.167.1 当前没有公会战\n31.167.4 您的公会没有参加今日的公会战'),
);

interface Warrior {
  who: Person;
  /**
   * Wins in a row within this battle; a defeat sets it to 0.
   */
  streak: number;
  /** He has lost. */
  out: boolean;
  /**
   * The defeat that put him out ended a streak of at least two.
   */
  broken: boolean;
}
type Log = NonNullable<NonNullable<Draft<CmdIn['31.167']>['logs']>['logs']>[number];

/**
 * No timer drives the turns: `go` catches up on those due whenever the client asks. Each turn
 * pairs the warriors still standing, puts the losers out, gives a point for each victory and adds
 * the fights to `logs`.
 */
class Battle {
  readonly logs: Log[] = [];
  points: [number, number] = [0, 0];
  /**
   * Turns fought so far. The next is due `TURN * turn` seconds after `began`, so the first comes
   * at once.
   */
  turn = 0;
  readonly #sides: [Warrior[], Warrior[]];
  /** The player's own. */
  readonly guild: number | undefined;
  constructor(
    readonly me: Me,
    readonly foe: Guild,
    readonly began: number,
    signed: boolean,
  ) {
    const all = me.of(guilds);
    // Members take part without signing up, except the player, who must have done so. No guild
    // gives an empty team.
    const team = (guild: Guild | undefined) =>
      (guild ? all.members(guild) : []).filter(({ isMe }) => !isMe || signed).map((who) => ({ who, streak: 0, out: false, broken: false }));
    this.guild = all.mine?.id;
    this.#sides = [team(all.mine), team(foe)];
  }
  get #last() {
    return GlobalID.getVal(LAST_TURN);
  }
  get decided() {
    // `every` is true for an empty side, so a battle without warriors on one side is decided from
    // the start.
    return this.turn >= this.#last || this.#sides.some((side) => side.every(({ out }) => out));
  }
  get result() {
    const [own, theirs] = this.points;
    return own === theirs ? Result.drawn : own > theirs ? Result.won : Result.lost;
  }
  get next() {
    // At least 1, because the client stops following at 0. Begun at 1000 with two turns fought, it
    // is 1000 + 240 − 1210 = 30 at 1210.
    return Math.max(1, this.began + TURN * this.turn - this.me.now);
  }
  /** Has all turns happen that are due. */
  go() {
    // The number rises before the fight, so turns count from 1. Somebody who first asks 250
    // seconds after the start gets turns 1, 2 and 3 at once.
    while (!this.decided && this.me.now >= this.began + TURN * this.turn) this.#fight(++this.turn);
  }
  #fight(turn: number) {
    const standing = this.#sides.map((side) => side.filter(({ out }) => !out));
    // With 5 against 3 three pairs meet and two of the larger side wait. The first sort below puts
    // the player ahead so that the cut cannot drop him, the second orders those chosen by
    // strength, so the strongest meet.
    const pairs = Math.min(...standing.map(({ length }) => length));
    // the player never has to watch
    const [own = [], theirs = []] = standing.map((side) =>
      sorted(sorted(side, ({ who }) => (who.isMe ? Number.NEGATIVE_INFINITY : -who.power)).slice(0, pairs), ({ who }) => -who.power),
    );
    for (const [n, left] of own.entries()) {
      const right = theirs[n]!;
      // The seed follows from start, turn and place, so it can be told again; steps of 100 keep
      // the turns apart for up to 100 pairs.
      const record = fight(sideOf(left.who), sideOf(right.who), { ins: GROUND, seed: this.began + 100 * turn + n, rounds: ROUNDS });
      const [winner, loser] = record.win ? [left, right] : [right, left];
      // The replay is stored first, since the log refers to it by the index that `keep` returns.
      const fightindex = this.me.of(replays).keep(InsMapType.IMT_ClanBattle, record);
      const { rounds = 0, leftPlayer, rightPlayer } = this.me.of(replays).find(fightindex)!.brief;
      this.points[record.win ? 0 : 1]++;
      // The winner's streak rises only further down, hence the + 1: with two wins behind him this
      // third one is told. A victory that is both notable and ends a streak is told as the first.
      if (winner.streak + 1 >= NOTABLE) this.#tell(0, winner, loser, winner.streak + 1);
      else if (loser.streak > 1) this.#tell(1, winner, loser, loser.streak);
      // `broken` still sees the old streak, as the object is complete before `set` changes
      // anything.
      set(loser, { out: true, broken: loser.streak > 1, streak: 0 });
      winner.streak++;
      // Written after the streaks have changed, so the winner appears with this victory counted.
      // `told` copies the values, and later turns leave the log as it is.
      this.logs.push({
        newclanbattlesubindex: turn,
        fightindex,
        winside: Number(!record.win),
        rounds,
        roundsmax: ROUNDS,
        resulttype: InsMapType.IMT_ClanBattle,
        leftPlayer: told(left, leftPlayer),
        rightPlayer: told(right, rightPlayer),
      });
    }
  }
  #tell(noticetype: number, winner: Warrior, loser: Warrior, wincount: number) {
    this.me.push('31.173', { noticetype, name1: winner.who.name, name2: loser.who.name, wincount });
  }
  /** What somebody has won for his guild. */
  won(id: Id) {
    // `winside` is 0 for the left and 1 for the right, so this looks at the winner of each fight.
    return this.logs.filter(({ winside, leftPlayer, rightPlayer }) => (winside ? rightPlayer : leftPlayer)?.onlyid === id).length;
  }
}
/**
 * The warrior's own values come after the spread and so replace those of the replay.
 */
const told = (
  { who: p, streak: cwincount, broken: cutcwin }: Warrior,
  side: Draft<ReplaySide> | null | undefined,
): Draft<pbFightBriefingPlayer> => ({
  ...side,
  onlyid: p.onlyId,
  clanid: p.guild?.id ?? 0,
  name: p.name,
  level: p.level,
  headid: p.head,
  headframeid: p.frame,
  fightscore: p.power,
  cwincount,
  cutcwin,
});

/**
 * The player's war from day to day. `go` runs before each answer: it opens the battle once its
 * phase has come, lets the due turns happen and enters the result into the season. `renew` clears
 * the day, and with a new season pays the reward and clears the counts.
 */
class War {
  signed = false;
  points = 0;
  battles = 0;
  wins = 0;
  streak = 0;
  battle: Battle | undefined;
  /** A tester's word on how far the day is. */
  phase: number | undefined;
  /**
   * The day's result is already in the season's counts; otherwise each further question would add
   * it again.
   */
  #counted = false;
  /**
   * The season the counts belong to, compared with the current one in `renew`.
   */
  #season: number;
  constructor(readonly me: Me) {
    this.#season = this.season;
  }
  get now() {
    return this.phase ?? warAt(this.me.now).phase;
  }
  /** Whoever is about as strong. */
  get foe(): Guild | undefined {
    const all = this.me.of(guilds);
    const place = all.list.findIndex(({ clanID }) => clanID === all.mine?.id);
    // The guild one place above, or for the first the one below. A player without a listed guild
    // has place -1, which reads index -2 and finds no foe.
    const { clanID } = all.list[place ? place - 1 : 1] ?? {};
    return this.me.of(people).guilds.find(({ id }) => id === clanID);
  }
  go() {
    const { now, foe, me } = this;
    const { mine } = me.of(guilds);
    if (this.battle?.guild !== mine?.id) this.battle = undefined; // he has joined another one
    // The battle is created by the first question after its start, even when its time is over. A
    // phase set by a tester may come at any hour, so then it begins now.
    if (!this.battle && foe && mine && now >= Phase.fights)
      this.battle = new Battle(me, foe, this.phase === undefined ? warAt(me.now).begins : me.now, this.signed);
    this.battle?.go();
    if (!this.battle?.decided || this.#counted) return;
    const won = this.battle.result === Result.won;
    this.#counted = true;
    this.battles++;
    this.wins += Number(won);
    this.streak = won ? this.streak + 1 : 0;
    // The first battle starts from 1000: a victory gives 1030, a defeat or a draw 985.
    this.points = pointsOf(this.points) + (won ? VICTORY : -VICTORY / 2);
  }
  renew() {
    set<War>(this, { signed: false, battle: undefined, phase: undefined });
    this.#counted = false;
    if (this.#season === this.season) return;
    this.#season = this.season;
    // The reward depends on the points and must be sent before they are cleared; a season without
    // battles brings none.
    if (this.battles) this.#reward();
    set<War>(this, { points: 0, battles: 0, wins: 0, streak: 0 });
  }
  /** What the tier of the guild wins at the end of a season. */
  #reward() {
    const tier = tierOf(this.points);
    if (tier) this.me.of(mails).send('公会战赛季奖励', `上赛季您的公会达到了${tier.name}，这是您的奖励。`, tier.seasonRwd);
  }
  /** Counted from 0. */
  get season() {
    // Whole spans of 28 days since the zone opened: day 30 is in season 1.
    return Math.floor((this.me.now - this.me.who.zone.opened) / SEASON);
  }
  get summary(): Draft<CmdIn['31.159']> {
    const all = this.me.of(guilds);
    const begins = this.me.who.zone.opened + SEASON * this.season;
    const others = all.mine ? all.members(all.mine).filter(({ isMe, away }) => !isMe && !away) : [];
    // During sign-up one more member joins each hour after the eighth: at 11 o'clock three have
    // done so. In later phases all who are not away count as signed.
    const early = this.now === Phase.signUp ? Math.max(0, getHour(this.me.now) - EARLY) : 0;
    const awake = this.now > Phase.signUp ? others : others.slice(0, early);
    // A guild that is not listed gets `clanrank` 0, as `findIndex` gives -1; the client shows that
    // as unranked.
    return {
      state: STATES[this.now] ?? 0,
      signed: this.signed,
      clanpoint: this.points,
      targetname: this.foe?.name ?? '',
      seasontotalcount: this.battles,
      seasonwincount: this.wins,
      cwincount: this.streak,
      seasonindex: 1 + this.season,
      seasonbegintime: begins,
      seasonendtime: begins + SEASON,
      clanrank: 1 + this.guilds.findIndex(({ clanid }) => clanid === all.mine?.id),
      signedonlyids: [...awake.map(({ onlyId }) => onlyId), ...(this.signed ? [this.me.who.onlyId] : [])],
    };
  }
  get guilds() {
    // Points of other guilds follow from their ids and stay the same at each question: id 3 gives
    // 900 + 411 = 1311.
    const all = this.me.of(guilds);
    return sorted(
      all.list.map(({ clanID: clanid = 0, strClanName: name = '', scoreVal: fightscore = 0 }) => ({
        clanid,
        name,
        fightscore,
        point: clanid === all.mine?.id ? pointsOf(this.points) : 900 + ((clanid * 137) % 500),
      })),
      ({ point }) => -point,
    );
  }
  /** `today`: for the battle of the day, otherwise for the season. */
  members(today: boolean): Draft<CmdIn['31.166']> {
    const all = this.me.of(guilds);
    // Today's wins are counted from the logs. For the season other members get something on top;
    // the player has just his wins.
    const points = (p: Person) => (this.battle?.won(p.onlyId) ?? 0) + (today || p.isMe ? 0 : p.some(12, 20));
    return {
      selfpoint: points(this.me.of(people).self),
      ranks: (all.mine ? all.members(all.mine) : []).map((p) => ({
        display: { onlyId: p.onlyId, myname: p.name, headId: p.head, headframeid: p.frame },
        daypoint: points(p),
      })),
    };
  }
  get detail(): Draft<CmdIn['31.167']> {
    const { battle } = this;
    const { mine } = this.me.of(guilds);
    if (!battle || !mine) return { thecode: 1 };
    // Each answer carries all fights of the day, as the client skips those it knows. `canenter`
    // lets it take code 4 for a finished battle and not for a refusal.
    return {
      thecode: battle.decided ? DECIDED : 0,
      canenter: true,
      myclanid: mine.id,
      myclanname: mine.name,
      targetclanid: battle.foe.id,
      targetclanname: battle.foe.name,
      logs: { logs: battle.logs },
      myclanwinpoint: battle.points[0],
      targetclanwinpoint: battle.points[1],
      nextdelta: battle.next,
      daywintype: battle.decided ? battle.result : 0,
    };
  }
}
export const war = stand<War>((me) => ({
  state: new War(me),
  day: (s) => s.renew(),
  on: {
    '31.158'({ querytype }, s, push) {
      s.go();
      if (querytype === Ask.summary) return push('31.159', s.summary);
      if (querytype === Ask.guilds) return push('31.164', { ranks: s.guilds.slice(0, LISTED) });
      if (querytype === Ask.battle) return push('31.167', s.detail);
      if (querytype === Ask.battleMembers) return push('31.165', s.members(true));
      if (querytype === Ask.members) return push('31.166', s.members(false));
      // All other questions have returned, so this is the sign-up. Once signed he stays so, and
      // asking again later still succeeds.
      s.signed ||= s.now === Phase.signUp;
      push('31.160', { thecode: s.signed ? 0 : 1 });
    },
  },
}));

// The phase set here goes before the clock until `renew` clears it.
for (const [name, phase] of [
  ['报名', Phase.signUp],
  ['匹配', Phase.waits],
  ['开战', Phase.fights],
] as const)
  testing('公会战', { name, notice: `公会战进入${name}阶段`, run: (_, me) => void (me.of(war).phase = phase) });
/**
 * Lets the battle begin with the next question, whatever the day and hour.
 */
export const sampleWar = ({ me }: Player) => {
  me.of(war).phase = Phase.fights;
};
