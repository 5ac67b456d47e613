// Everybody as others see him, those who play and a crowd: one list from which features take friends, rivals, members and rankings.
import type { Id, pbDisPlayFormationSingle, stDisplayInfo, stSimpleDisplayInfo } from '#gen/net';
import { WealthDefine as W } from '../src/define/WealthDefine.ts';
import type { Draft } from '../src/net/net.ts';
import { by } from '../src/utils/by.ts';
import { crowd, type Somebody, titleAt } from './crowd.ts';
import { type Me, type Push, stand } from './feature.ts';
import type { Place } from './fight/army.ts';
import type { Side } from './fight/Fight.ts';
import { lineUps } from './lineups.ts';
import { player, scoreOf } from './player.ts';

export interface Guild {
  readonly id: number;
  /** Behind the tag of its server, as names of players are. */
  readonly name: string;
  level: number;
}
/** His name stands behind the tag of his server. */
export interface Person extends Somebody {
  /** Whoever plays him; nobody plays those of the crowd. */
  readonly role?: Me;
  /** The player himself. */
  readonly isMe: boolean;
  /** He plays on another server. */
  readonly foreign: boolean;
  guild: Guild | undefined;
  /** Who wait beside the field until one of his heroes falls. */
  readonly assists?: Person['heroes'];
}
const GUILDS = ['桃园义社', '虎豹骑', '江东子弟', '西凉铁骑', '荆襄水师', '白马义从', '常山营', '卧龙书院'];
/** Types of line-ups that others may ask for; all have the same heroes. */
const LINE_UPS = 11;

export class People {
  /** The crowd, the strongest first: what they do is made up. */
  readonly others: readonly Person[];
  readonly guilds: Guild[];
  /** The player's own. */
  guild: Guild | undefined;
  /** The title that he has chosen, 0 for none: until then it is the best. */
  worn: number | undefined;

  constructor(readonly me: Me) {
    const home = me.who.zone.id;
    this.guilds = GUILDS.map((name, n) => ({ id: n + 1, name: `s${home}.${name}`, level: GUILDS.length - n }));
    this.others = crowd().map((one, n) => {
      const foreign = n % 5 === 4;
      return {
        ...one,
        isMe: false,
        foreign,
        name: `s${foreign ? home + 1 + (n % 7) : home}.${one.name}`,
        guild: foreign || n % 9 === 8 ? undefined : this.guilds[n % GUILDS.length],
      };
    });
  }
  /** The player, as the others see him now. */
  get self(): Person {
    return this.with();
  }
  /** The player with one of his line-ups, by its type. */
  with(type?: number): Person {
    const { guild, me } = this;
    const { onlyId, name, sex } = me.who;
    const p = me.of(player);
    const all = me.of(lineUps);
    const come = (some: ReturnType<typeof all.fighting>) =>
      some.map(({ hero, pos, score, hp }) => ({
        ...hero,
        pos,
        equips: p.worn.of(hero.cardonlyid),
        strength: score / scoreOf(hero),
        ...(hp !== undefined && { hp }),
      }));
    return {
      onlyId,
      name,
      sex,
      guild,
      role: me,
      isMe: true,
      foreign: false,
      away: me.away,
      some: () => 0,
      level: p.amount(W.WT_DENGJI),
      vip: p.vip,
      head: p.look.HeadId,
      frame: p.look.frame,
      body: p.look.BodyId,
      title: this.title,
      heroes: come(all.fighting(type)),
      assists: come(all.assisting(type)),
      lord: p.lords.find(({ index }) => index === me.of(lineUps).lord(type)) ?? {},
      power: me.of(lineUps).power(type),
    };
  }
  get title() {
    return this.worn ?? this.earned;
  }
  /** The best title that the player has by his power, and with it all before. */
  get earned() {
    return titleAt(this.me.of(lineUps).power());
  }
  /** Whoever else has a role, as he is now. He does himself what he does; his guild is his own. */
  get players(): readonly Person[] {
    return this.me.everybody.flatMap((role) => (role === this.me ? [] : this.#seen(role)));
  }
  #seen(role: Me): Person {
    const { guild, ...person } = role.of(people).self;
    return { ...person, guild: guild && { ...guild }, isMe: false, foreign: role.who.zone.id !== this.me.who.zone.id };
  }
  get all(): readonly Person[] {
    return [this.self, ...this.players, ...this.others];
  }
  /** Those of the crowd who are on the player's own server. */
  get neighbours() {
    return this.others.filter((person) => !person.foreign);
  }
  find(id: Id): Person | undefined {
    const role = this.me.everybody.find(({ who }) => who.onlyId === id);
    if (role) return role === this.me ? this.self : this.#seen(role);
    return this.others.find(({ onlyId }) => onlyId === id);
  }
  /** Somebody with one of his heroes, who need not be in a line-up. */
  withHero(id: Id, hero: number): Person | undefined {
    const person = this.find(id);
    const own = person?.role?.of(player);
    const idle = person?.heroes.some(({ cardonlyid }) => cardonlyid === hero) ? undefined : own?.heroes.find((h) => h.cardonlyid === hero);
    return person && own && idle
      ? { ...person, heroes: [...person.heroes, { ...idle, pos: -1, strength: 1, equips: own.worn.of(hero) }] }
      : person;
  }
  /** Records of fights tell only names. */
  named(name: string) {
    return this.all.find((person) => person.name === name);
  }
  /** So many of his server who are about as strong as the player, or as that power. */
  near(count: number, power = this.self.power) {
    const distance = (person: Person) => Math.abs(Math.log(person.power / (power || 1)));
    return this.neighbours
      .sort(by(distance))
      .slice(0, count)
      .sort(by((person) => -person.power));
  }
  /** Everybody who has any of it, the player among them, with his place. */
  ranked(value: (person: Person) => number, among = this.all) {
    return among
      .map((person) => ({ person, value: value(person) }))
      .filter((entry) => entry.value > 0)
      .sort(by((entry) => -entry.value))
      .map((entry, n) => ({ ...entry, place: n + 1 }));
  }
}

/** What lists tell of somebody. */
export const simpleDisplay = (p: Person): Draft<stSimpleDisplayInfo> => ({
  onlyId: p.onlyId,
  myname: p.name,
  lev: p.level,
  viplev: p.vip,
  sex: p.sex,
  clanname: p.guild?.name ?? '',
  headId: p.head,
  headframeid: p.frame,
  bodyId: p.body,
  titleonmap: p.title ? [p.title] : [],
  fightscore: Array(LINE_UPS).fill(p.power),
});
/** All that can be seen of somebody. */
export function displayOf(person: Person): Draft<stDisplayInfo> {
  const { heroes, lord, role } = person;
  const earned = role?.of(people).earned ?? person.title;
  const onlyId = Array.from({ length: 10 }, (_, pos) => heroes.find((hero) => hero.pos === pos)?.cardonlyid ?? 0);
  return {
    simpleinfo: simpleDisplay(person),
    formations: heroes.map(({ cardid, cardonlyid, lev = 1, insqua = 0, task = 0, equips }): Draft<pbDisPlayFormationSingle> => {
      return { cardid, cardonlyid, cardlev: lev, cardqualev: insqua, startask: task, equips: [...equips] };
    }),
    formationOnlyIds: Array(LINE_UPS).fill({ onlyId }),
    formationgws: Array(LINE_UPS).fill({ godweaponindex: lord.index ?? 0 }),
    leadcardinfo: { godweapons: [lord] },
    titles: Array.from({ length: earned }, (_, n) => n + 1),
  };
}
/** Somebody as one side of a fight. */
export const sideOf = (p: Person): Side => ({
  places: [...p.heroes, ...(p.assists ?? [])].map(
    ({ cardid: card, lev: level = 1, strength, pos, hp }): Place => ({ card, level, strength, pos, ...(hp !== undefined && { hp }) }),
  ),
  lord: p.lord.index ?? 0,
  ride: p.lord.rideinfo?.lev,
  order: p.lord.castorder,
  info: {
    onlyid: p.onlyId,
    playername: p.name,
    playersex: p.sex,
    headid: p.head,
    headframeid: p.frame,
    level: p.level,
    fightscore: p.power,
    clanid: p.guild?.id ?? 0,
  },
});

function show(id: Id, s: People, push: Push) {
  const person = s.find(id);
  if (person) push('2.17', { displayInfo: displayOf(person), bOtherSvr: person.foreign });
  return person ? undefined : 1;
}
export const people = stand<People>((me) => ({
  state: new People(me),
  on: {
    '2.16': ({ onlyId }, s, push) => show(onlyId, s, push),
    '31.10': ({ onlyid }, s, push) => show(onlyid, s, push),
    '10.37'({ targetonlyId, cardonlyid }, s, push) {
      const owner = s.withHero(targetonlyId, cardonlyid);
      if (!owner) return 1;
      push('10.37', { targetonlyId, cardonlyid, owner: displayOf(owner) });
      return undefined;
    },
  },
}));
