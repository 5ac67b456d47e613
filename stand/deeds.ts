// What a player does, counted for all that asks something of him: quests, targets, achievements, tasks of events.
import { TblCard } from '../gen/tables.ts';
import { WealthDefine as W } from '../src/define/WealthDefine.ts';
import { row } from '../src/tables/rows.ts';
import { type Me, stand } from './feature.ts';
import { guilds } from './guilds.ts';
import { lineUps } from './lineups.ts';
import { player } from './player.ts';

/** Kinds of deeds, as the tables number them. Those from 160 on are counted by the client. */
export const Deed = {
  Stage: 1,
  Recruit: 2,
  LineUp: 3,
  HeroLevel: 4,
  Worn: 5,
  Level: 6,
  Arena: 7,
  Idle: 8,
  Quick: 9,
  Guild: 10,
  Gift: 11,
  Heroes: 12,
  Merge: 13,
  /** In units of 10 000. */
  Power: 14,
  Stars: 15,
  Day: 16,
  Instance: 17,
  Bounty: 18,
  Midas: 19,
  Divine: 20,
  /** Runes made of others. */
  Rune: 21,
  /** In spirits that artifacts have taken. */
  Artifact: 22,
  /** The level of a hero with five stars or more. */
  GreatHero: 23,
  /** The hero whom everybody is given on the road. */
  FreeHero: 24,
  /** In minutes. */
  Stream: 121,
} as const;
const GREAT = 5;
const MYRIAD = 10_000;

const starOf = (cardid: number) => row(TblCard, { id: cardid })?.star ?? 0;
/** Deeds that show in what the player has; whose state lies in a share of its own adds how it is read. */
export const reached = new Map<number, (me: Me) => number>([
  [Deed.LineUp, (me) => me.of(lineUps).fighting().length],
  [Deed.HeroLevel, (me) => Math.max(0, ...me.of(player).heroes.map(({ lev }) => lev ?? 1))],
  [Deed.Worn, (me) => me.of(player).heroes.reduce((sum, { cardonlyid }) => sum + me.of(player).worn.of(cardonlyid).length, 0)],
  [Deed.Level, (me) => me.of(player).amount(W.WT_DENGJI)],
  [Deed.Guild, (me) => Number(me.of(guilds).mine !== undefined)],
  [Deed.Heroes, (me) => me.of(player).heroes.length],
  [Deed.Power, (me) => Math.floor(me.of(lineUps).power(0) / MYRIAD)],
  [Deed.Stars, (me) => Math.max(0, ...me.of(player).heroes.map(({ cardid }) => starOf(cardid)))],
  [Deed.GreatHero, (me) => Math.max(0, ...me.of(player).heroes.map(({ cardid, lev = 1 }) => (starOf(cardid) < GREAT ? 0 : lev)))],
]);

class Deeds {
  #ever = new Map<number, number>();
  #week = new Map<number, number>();
  #today = new Map<number, number>();
  #yesterday: ReadonlyMap<number, number> = new Map();
  constructor(readonly me: Me) {
    this.did(Deed.Day);
  }
  did(kind: number, times = 1) {
    for (const counts of [this.#ever, this.#week, this.#today]) counts.set(kind, (counts.get(kind) ?? 0) + times);
  }
  ever(kind: number) {
    return reached.get(kind)?.(this.me) ?? this.#ever.get(kind) ?? 0;
  }
  thisWeek(kind: number) {
    return this.#week.get(kind) ?? 0;
  }
  today(kind: number) {
    return this.#today.get(kind) ?? 0;
  }
  yesterday(kind: number) {
    return this.#yesterday.get(kind) ?? 0;
  }
  newDay() {
    this.#yesterday = this.#today;
    this.#today = new Map();
    this.did(Deed.Day);
  }
  /** Its first day has begun already. */
  newWeek() {
    this.#week = new Map(this.#today);
  }
}
export const deeds = stand<Deeds>((me) => ({
  state: new Deeds(me),
  day: (s) => s.newDay(),
  week: (s) => s.newWeek(),
}));
