// Sealing on the stand-in server: members lead teams of their own, come to the player's when he calls, and some by themselves.
import type { Id } from '#gen/net';
import { TblOperTip, TblQuanju, TblStatus, TplFeature } from '#gen/tables';
import { type CmdIn, type Draft, set, sorted } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guilds } from '#stand/guilds';
import { lines, sample } from '#stand/pack';
import { type Person, people } from '#stand/people';
import { player } from '#stand/player';
import { GuildTask, guildTasks } from '../tasks.stand.ts';
import { Ask, PLACES, Sealing } from './Sealing.ts';

const YB = 2;
/** How long a team waits for others, and how often somebody comes by himself, in seconds. */
const GATHERS = 1800;
const COMES = 240;
const OTHERS = 5;
const BUFF = 71;
/** The day's numbers: sealings, and their rest; help, and its rest; the price of a bot. */
sample(TblStatus, { id: BUFF, level: 1, name: '封魔增益', icon: 'buff_励', desc2: '全体英雄攻击提升{c:29794f 10%}' });
// Sealing.rules reads indexes 0, 2 and 4 of the second value: 2 starts, 3 helps and a bot for 30.
sample(TblQuanju, { id: 536, strValue: `${BUFF}_1` }, { id: 537, strValue: '2_0_3_0_30' });
// Fills 528 to 531 for leaders and 532 to 535 for helpers, one row for each size of team, as
// Sealing.rewards looks them up. With four places the first amounts are 160 and 80.
for (const n of [1, 2, 3, 4])
  sample(
    TblQuanju,
    { id: 527 + n, strValue: `701005_${40 * n}|701002_${20 * n}|400101_${n}` },
    { id: 531 + n, strValue: `701005_${20 * n}|701001_${10_000 * n}` },
  );
/** How a bot looks. */
sample(TplFeature, { id: 1063, head: '傀儡', headFrame: '傀儡', ShowName: '傀儡' });
/**
 * Sent as errcode in 6.69. Sealing treats just 0 and 20 as done, and the codes other than 0 have a
 * text below under the same number.
 */
const Code = {
  yes: 0,
  starts: 2,
  gathers: 4,
  gone: 5,
  taken: 6,
  helps: 7,
  elsewhere: 9,
  runs: 10,
  invited: 15,
  called: 19,
  joined: 20,
} as const;
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `
    6.69.2 今日封魔次数已用完
    6.69.4 封魔正在进行中
    6.69.5 该队伍已不存在
    6.69.6 该位置已有人
    6.69.7 今日助战次数已用完
    6.69.9 您不在该队伍中
    6.69.10 封魔尚未完成
    6.69.15 今日已邀请过该成员
    6.69.19 邀请已发送
    6.69.20 助战成功`,
  ),
);

/**
 * One place in a team; a bot's has no who, and pos 0 is the leader's.
 */
interface Place {
  who: Person | undefined;
  pos: number;
  /** Which help of his day it was. */
  help: number;
  got: boolean;
}
/**
 * One team as the server keeps it. Its leader takes position 0 at once, others come through add,
 * and told turns it into the message that the client reads.
 */
class Team {
  readonly places: Place[];
  constructor(
    readonly leader: Person,
    readonly ends: number,
  ) {
    this.places = [{ who: leader, pos: 0, help: 0, got: false }];
  }
  get full() {
    return this.places.length >= PLACES;
  }
  /**
   * Without a given position the lowest free one is taken: with 0 and 2 filled, that is 1. A full
   * team is left as it is, without an error, so callers that must report it check first.
   */
  add(who: Person | undefined, help = 1, pos = [1, 2, 3].find((one) => !this.places.some((place) => place.pos === one))) {
    if (pos !== undefined && !this.full) this.places.push({ who, pos, help, got: false });
  }
  of(id: Id) {
    return this.places.find(({ who }) => who?.onlyId === id);
  }
  /**
   * Built anew from the places at each call. A bot is told with id 0 and no showinfo.
   */
  get told() {
    return {
      endtime: this.ends,
      cellinfos: this.places.map(({ who, pos: grouppos, help: dailyassisttimes, got: isawardgot }) => ({
        onlyid: who?.onlyId ?? 0,
        grouppos,
        dailyassisttimes,
        isawardgot,
        isbot: !who,
        showinfo: who ? { headid: who.head, headframe: who.frame, level: who.level, combatscore: who.power, playername: who.name } : null,
      })),
    };
  }
}
/**
 * The player's day of sealing. Asks change it through the methods below, which return a code for
 * 6.69, and sync tells the client its counts and his own team. The teams of others come into being
 * when the list is asked for.
 */
class Sealed {
  starts = 0;
  helps = 0;
  invited: Id[] = [];
  buff = 0;
  teams: Team[] = [];
  /**
   * When the player's team was started or somebody last came by himself, in server seconds.
   */
  #came = 0;
  constructor(readonly me: Me) {}
  get own() {
    return this.teams.find(({ leader }) => leader.isMe);
  }
  get #members() {
    const all = this.me.of(guilds);
    return all.mine ? all.members(all.mine).filter(({ isMe, away }) => !isMe && !away) : [];
  }
  /** Some others always look for help. */
  gather() {
    const { now } = this.me;
    const members = this.#members;
    // Kept are the player's own team, those still running, and those where his reward is
    // unclaimed. Where he has no place the last test compares undefined with false, so such a team
    // goes when its time is up.
    this.teams = this.teams.filter((team) => team.leader.isMe || now < team.ends || team.of(this.me.who.onlyId)?.got === false);
    const free = members.filter((one) => !this.teams.some(({ leader }) => leader === one));
    // Fills up to five teams, the player's own included, with members who do not lead one yet.
    // Their ends lie two minutes apart: the first new team has 1800 seconds, the second 1680.
    for (const [n, leader] of free.slice(0, Math.max(0, OTHERS - this.teams.length)).entries()) {
      const team = new Team(leader, now + GATHERS - 120 * n);
      // Gives the new teams 0, 1 or 2 helpers in turn, taken from the end of the list. For 0 the
      // start falls back to the length, because slice(-0) would take everybody. With the leader
      // that makes three at most, so a place stays open.
      for (const helper of members.slice(-(n % 3) || members.length)) team.add(helper);
      this.teams.push(team);
    }
  }
  /** Somebody comes by himself, now and then. */
  wait() {
    const { own, me } = this;
    // Nobody comes to a team that is missing, full or past its end, nor within 240 seconds of the
    // start or the last arrival.
    if (!own || own.full || me.now >= own.ends || me.now < this.#came + COMES) return;
    this.#came = me.now;
    this.come();
  }
  /**
   * By default the first member who is not in the team yet. Without a team of the player, or if
   * the person is already in it, nothing happens.
   */
  come(who = this.#members.find((one) => !this.own?.of(one.onlyId))) {
    if (who && this.own && !this.own.of(who.onlyId)) this.own.add(who);
  }
  start() {
    const { now } = this.me;
    if (this.starts >= rules().starts) return Code.starts;
    // A new team has to wait while the last one can still gather; one that is full or out of time
    // is replaced below.
    if (this.own && !this.own.full && now < this.own.ends) return Code.gathers;
    this.starts++;
    // Starts the wait afresh, so the first one to come by himself does so 240 seconds from now at
    // the earliest.
    this.#came = now;
    this.teams = [new Team(this.me.of(people).self, now + GATHERS), ...this.teams.filter(({ leader }) => !leader.isMe)];
    this.me.of(guildTasks).did(GuildTask.sealing);
    return Code.yes;
  }
  join(id: Id) {
    const team = this.teams.find(({ leader }) => leader.onlyId === id);
    if (!team) return Code.gone;
    if (team.full) return Code.taken;
    // The count goes up before it is stored, so the place remembers which help of the day it was.
    // The fourth is still let in, but claim refuses its reward.
    team.add(this.me.of(people).self, ++this.helps);
    this.me.of(guildTasks).did(GuildTask.help);
    return Code.joined;
  }
  claim(id: Id) {
    const team = this.teams.find(({ leader }) => leader.onlyId === id);
    const place = team?.of(this.me.who.onlyId);
    if (!team || !place || place.got) return Code.elsewhere;
    // A reward is due once the team is full or its time is up, whichever comes first.
    if (!team.full && this.me.now < team.ends) return Code.runs;
    // Position 0 is falsy, so the limit on helps does not touch a leader.
    if (place.pos && place.help > rules().helps) return Code.helps;
    place.got = true;
    this.buff = this.me.now + GATHERS;
    // The amount follows the number of places filled at the claim, bots included, read from the
    // same table that the client shows.
    this.me.of(player).win(...Sealing.getMe().rewards(team.places.length, place.pos > 0));
    return Code.yes;
  }
  bot(pos: number) {
    if (!this.own) return Code.gone;
    if (this.own.places.some((place) => place.pos === pos)) return Code.taken;
    // Comes after the checks, so a refused place costs nothing. A truthy result of spend means
    // that the price was not paid.
    if (this.me.of(player).spend({ res: YB, cnt: rules().bot })) return Code.gone;
    this.own.add(undefined, 0, pos);
    return Code.yes;
  }
  /** Those who are asked come at once. */
  invite(ids: readonly Id[]) {
    // Those already invited today are passed over. The call fails just when nobody new is left, so
    // a mixed list still reaches the rest.
    const fresh = ids.filter((id) => !this.invited.includes(id));
    if (!fresh.length) return Code.invited;
    this.invited.push(...fresh);
    for (const id of fresh) this.come(this.me.of(people).find(id));
    return Code.called;
  }
}
/**
 * Shares the client's reading of the settings, so both sides hold to the same limits and price.
 */
const rules = () => Sealing.getMe().rules;

export const sealing = stand<Sealed>((me) => ({
  state: new Sealed(me),
  sync: {
    '6.70': (s): Draft<CmdIn['6.70']> => ({
      dailycreatetimes: s.starts,
      dailyassisttimes: s.helps,
      buffendtick: s.buff,
      todayinvited: s.invited,
    }),
    '6.72': (s) => {
      // People come by themselves here, as the player's team is told, so no timer is needed.
      s.wait();
      return s.own && { groupinfo: s.own.told };
    },
  },
  // The teams go with the counts, and unclaimed rewards with them; the buff runs on past the
  // change of day.
  day: (s) => void set(s, { starts: 0, helps: 0, invited: [], teams: [] }),
  on: {
    '6.68'({ opttype, targetonlyid, grouppos, taronlyids }, s, push) {
      // Null, rather than no answer, lets the client forget a team that is gone.
      if (opttype === Ask.own) return push('6.72', { groupinfo: s.own?.told ?? null });
      if (opttype === Ask.list) {
        s.gather();
        return push('6.71', { groupinfos: sorted(s.teams, ({ ends }) => ends).map((team) => team.told) });
      }
      const does: Partial<Record<number, () => number>> = {
        [Ask.create]: () => s.start(),
        [Ask.join]: () => s.join(targetonlyid),
        [Ask.addBot]: () => s.bot(grouppos),
        [Ask.claim]: () => s.claim(targetonlyid),
        [Ask.invite]: () => s.invite(taronlyids),
        [Ask.inviteAll]: () => {
          s.come();
          return Code.called;
        },
      };
      // errcode is worked out before groupsize, so after a join s.helps already includes it. The
      // client stores that number as dailyassisttimes of its new place. Unknown asks are answered
      // with gone.
      push('6.69', { opttype, errcode: does[opttype]?.() ?? Code.gone, targetonlyid, groupsize: s.helps });
    },
  },
}));
