// Guilds on the stand-in server: who is in which, who leads it, and what the player hears of his own.
import type { Id, stCertSendClanMsgRet, stClanSynopsis } from '#gen/net';
import { TplClanLevel } from '#gen/tables';
import type { Draft } from '../src/net/net.ts';
import { row } from '../src/tables/rows.ts';
import { type Me, stand } from './feature.ts';
import { type Guild, type People, type Person, people } from './people.ts';
import { seasonings } from './seasoned.ts';

export const Post = { member: 0, deputy: 1, leader: 2 } as const;

/** What a guild has decided and gathered. */
interface Charter {
  funds: number;
  notice: string;
  /** Whom it takes. */
  minLevel: number;
  minPower: number;
  /** Somebody looks at who asks. */
  watched: boolean;
  /** Those who are more than members, by their unique ids. */
  posts: Map<Id, number>;
}
export class Guilds {
  readonly #charters = new Map<Guild, Charter>();
  readonly #people: People;
  /** Notices by which the player's guild looked for members today. */
  published = 0;
  /** How often he has left a guild by himself, and until when he may not be in another one. */
  left = 0;
  barredUntil = 0;
  /** What the player has given to his guild. */
  gave = { today: 0, total: 0 };
  /** Members who guard somebody's cart. */
  readonly busy = new Set<Id>();
  constructor(readonly me: Me) {
    this.#people = me.of(people);
  }
  get mine() {
    return this.#people.guild;
  }
  /** The player and the crowd: whoever else plays has guilds of his own. */
  members(guild: Guild): Person[] {
    const { self, others } = this.#people;
    return [self, ...others].filter((person) => person.guild === guild);
  }
  /** At first the strongest leads, and the next one is his deputy. */
  charter(guild: Guild): Charter {
    const known = this.#charters.get(guild);
    if (known) return known;
    const [leader, deputy] = this.members(guild);
    const posts = new Map<Id, number>();
    if (leader) posts.set(leader.onlyId, Post.leader);
    if (deputy) posts.set(deputy.onlyId, Post.deputy);
    const made = {
      funds: 500 * guild.level,
      notice: '同心协力，共襄盛举',
      minLevel: 5 * guild.level,
      minPower: 0,
      watched: guild.level > 4,
      posts,
    };
    this.#charters.set(guild, made);
    return made;
  }
  post(guild: Guild, id: Id): number {
    return this.charter(guild).posts.get(id) ?? Post.member;
  }
  room({ level }: Guild) {
    return 20 + 5 * level;
  }
  /** A new guild, which the player leads. */
  found(name: string) {
    const { guilds } = this.#people;
    const guild = { id: Math.max(0, ...guilds.map(({ id }) => id)) + 1, name: `s${this.me.who.zone.id}.${name}`, level: 1 };
    guilds.push(guild);
    this.join(guild, Post.leader);
    return guild;
  }
  join(guild: Guild, post: number = Post.member) {
    const { posts } = this.charter(guild);
    this.#people.guild = guild;
    this.gave = { today: 0, total: 0 };
    posts.set(this.me.who.onlyId, post);
  }
  /** The player is out of his guild. Where he led it, his deputy does, or else the strongest; with the last one a guild ends. */
  leave() {
    const { guild, guilds } = this.#people;
    this.#people.guild = undefined;
    if (!guild) return;
    const { posts } = this.charter(guild);
    const left = this.members(guild);
    const led = posts.get(this.me.who.onlyId) === Post.leader;
    const heir = left.find(({ onlyId }) => posts.has(onlyId)) ?? left[0];
    posts.delete(this.me.who.onlyId);
    if (led && heir) posts.set(heir.onlyId, Post.leader);
    if (!left.length) guilds.splice(guilds.indexOf(guild), 1);
  }
  /** The player has given to his guild, which has more to rise with. */
  raise(funds: number, contribution = 0) {
    const { mine, gave } = this;
    if (!mine) return;
    this.gave = { today: gave.today + contribution, total: gave.total + contribution };
    const charter = this.charter(mine);
    charter.funds += funds;
    for (let next = row(TplClanLevel, { id: mine.level + 1 }); next && charter.funds >= next.money4up; ) {
      charter.funds -= next.money4up;
      next = row(TplClanLevel, { id: ++mine.level + 1 });
    }
  }
  dissolve() {
    for (const person of this.#people.others) if (person.guild === this.mine) person.guild = undefined;
    this.leave();
  }
  /** What its members are told. */
  record(guild: Guild): Draft<stCertSendClanMsgRet> {
    const members = this.members(guild);
    const { funds, notice, minLevel, minPower, watched } = this.charter(guild);
    const holders = (post: number) => members.filter(({ onlyId }) => this.post(guild, onlyId) === post);
    return {
      Clandb: {
        dwID: guild.id,
        szName: guild.name,
        dwLevel: guild.level,
        i64CurrentExp: funds,
        szNotice: notice,
        AutoAgreeType: Number(watched),
        nLevLimit: minLevel,
        nScoreValLimit: minPower,
      },
      nNowMember: members.length,
      nMaxMember: this.room(guild),
      nSMnum: holders(Post.deputy).length,
      masterName: holders(Post.leader)[0]?.name ?? '',
      totalScoreVal: members.reduce((sum, person) => sum + person.power, 0),
      totalGuildtaskVal: members.reduce((sum, person) => sum + person.some(6, 200), 0),
    };
  }
  /** What others are told, the strongest first. */
  get list(): Draft<stClanSynopsis>[] {
    return this.#people.guilds
      .map((guild) => ({ guild, told: this.record(guild) }))
      .sort((a, b) => (b.told.totalScoreVal ?? 0) - (a.told.totalScoreVal ?? 0))
      .map(({ guild, told }) => ({
        clanID: guild.id,
        strClanName: guild.name,
        clanLevel: guild.level,
        strClanMasterName: told.masterName ?? '',
        clanMember: told.nNowMember ?? 0,
        clanMemberMax: told.nMaxMember ?? 0,
        scoreVal: told.totalScoreVal ?? 0,
      }));
  }
}

export const guilds = stand<Guilds>((me) => ({
  state: new Guilds(me),
  sync: {
    '6.29': (s) => s.mine && s.record(s.mine),
    '6.36': (s) => {
      const { onlyId: dwonlyid } = me.who;
      return s.mine && { member: { dwClanId: s.mine.id, btClanPower: s.post(s.mine, dwonlyid), dwonlyid } };
    },
  },
  on: {
    '6.28': (_, s, push) => push('6.29', s.mine ? s.record(s.mine) : {}),
    '6.26'(_, s, push) {
      const { mine } = s;
      const members = mine ? s.members(mine) : [];
      const post = ({ onlyId }: Person) => (mine ? s.post(mine, onlyId) : Post.member);
      push('6.27', {
        msg: members.map((p) => ({
          onlyId: p.onlyId,
          cretName: p.name,
          cretlevel: p.level,
          headId: p.head,
          headframeId: p.frame,
          fightscore: p.power,
          power: post(p),
          conValue: p.isMe ? s.gave.today : p.some(7, 100),
          conValTotal: p.isMe ? s.gave.total : p.some(8, 50_000),
          actLev: Math.ceil(p.level / 20),
          online: !p.away,
          offline: me.now - p.away,
          inescortassit: s.busy.has(p.onlyId),
        })),
        secondMasterNum: members.filter((p) => post(p) === Post.deputy).length,
        dailyRecruit: s.published,
        msgOutClanNum: s.left,
      });
    },
  },
}));
seasonings.push(({ me }) => {
  const [guild] = me.of(people).guilds;
  if (guild) me.of(guilds).join(guild, Post.deputy);
});
