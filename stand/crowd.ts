// A hundred players, made up once from one seed.
import type { Id, pbSingleGodWeapon } from '#gen/net';
import { TblTitle } from '#gen/tables';
import type { Draft } from '../src/net/net.ts';
import { gearAttrs } from '../src/render/heroes/gear.ts';
import { rows } from '../src/tables/rows.ts';
import { by } from '../src/utils/by.ts';
import { DAY } from '../src/utils/calendar.ts';
import type { Item } from './Bag.ts';
import type { Hero } from './feature.ts';
import { Dice } from './fight/Dice.ts';
import { inPlace } from './lineups.ts';
import { castOrder } from './lords.ts';
import { nameOf } from './names.ts';
import { scoreOf } from './player.ts';
import { GEAR } from './rows/gear.ts';
import { HEROES } from './rows/heroes.ts';
import { LOOKS, LORDS } from './rows/lords.ts';
import { titlePower } from './rows/statuses.ts';
import { heroAt } from './seasoned.ts';
import { pieceOf } from './Worn.ts';

/** One of a line-up, with what he wears and what that makes of him. */
export type Fighter = Hero & { equips: readonly Item[]; strength: number; pos: number; hp?: number };
export interface Somebody {
  readonly onlyId: Id;
  /** It may hold anything, or nothing. */
  readonly name: string;
  /** 0 female, 1 male. */
  readonly sex: number;
  readonly level: number;
  readonly vip: number;
  /** Ids of his looks. */
  readonly head: number;
  readonly frame: number;
  readonly body: number;
  /** 0 for none. */
  readonly title: number;
  /** Who fight for him, from front to back, and the lord who leads them. */
  readonly heroes: readonly Fighter[];
  readonly lord: Draft<pbSingleGodWeapon>;
  readonly power: number;
  /** Seconds since he was last here, 0 while he plays. */
  readonly away: number;
  /** An amount of anything, always the same for the same `what`: the stronger he is, the more, up to `most`. */
  some(what: number, most: number): number;
}

const CROWD = 100;
/** Beyond what a plain number holds. */
const FIRST_ID = 1n << 58n;
const LINE_UP = 6;
/** Level of the strongest one's heroes. */
const BEST = 180;
/** The best title that somebody has earned; 0 for none. */
export const titleAt = (power: number) => rows(TblTitle).findLast(({ id }) => power >= titlePower(id))?.id ?? 0;
/** Every client has to cope with such names. */
const ODD: Record<number, string> = { 11: '<龙>&"虎"', 42: '', 73: '🐉龙的传人🐉天下无双🐉' };

/** What is common at a level. */
const gearAt = (lev: number, owner: number): Item[] =>
  GEAR[Math.min(GEAR.length - 1, Math.floor(lev / 35))]!.map((dwBaseID, slot) => ({ i64ItemID: 10 * owner + slot, dwBaseID, dwCount: 1 }));

function somebody(n: number): Somebody {
  const seed = 1_299_709 * (n + 1);
  const dice = new Dice(seed);
  const rate = 1 - n / CROWD;
  const best = Math.round(5 + BEST * rate ** 1.4);
  const first = Math.floor(dice.between(0, HEROES.length));
  const known = HEROES.flatMap((_, i) => heroAt(HEROES[(first + 5 * i) % HEROES.length]!.sign, Math.max(1, best - 2 * i)) ?? []);
  const scored = known.slice(0, LINE_UP).map((hero, i) => {
    const cardonlyid = 100 * (n + 1) + i;
    const equips = gearAt(best, cardonlyid);
    const score = scoreOf(hero, gearAttrs(equips.map(pieceOf), hero.cardid));
    return { score, fighter: { ...hero, cardonlyid, equips, strength: score / scoreOf(hero) } };
  });
  const power = scored.reduce((sum, { score }) => sum + score, 0);
  const index = LORDS[n % LORDS.length]!.id;
  const look = 1001 + (n % LOOKS.length);
  return {
    onlyId: FIRST_ID + BigInt(n),
    name: ODD[n] ?? nameOf(n % 2, n),
    sex: n % 2,
    head: look,
    frame: n % 5,
    body: look,
    level: Math.round(5 + 115 * rate),
    vip: Math.floor(dice.between(0, 12 * rate)),
    title: titleAt(power),
    heroes: inPlace(
      scored.map(({ fighter }) => fighter),
      ({ cardid }) => cardid,
    ),
    lord: {
      index,
      lev: Math.ceil(190 * rate),
      gradelev: Math.ceil(20 * rate),
      castorder: castOrder(index, n),
      rideinfo: { lev: Math.ceil(40 * rate) },
    },
    power,
    away: n % 3 ? Math.round(dice.between(300, 5 * DAY)) : 0,
    some: (what, most) => Math.ceil(most * rate * new Dice(seed + 7919 * (what + 1)).between(0.7, 1)),
  };
}
let made: readonly Somebody[] | undefined;
/** The strongest first. */
export const crowd = () => (made ??= Array.from({ length: CROWD }, (_, n) => somebody(n)).sort(by((one) => -one.power)));
