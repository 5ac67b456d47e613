// Who fights: heroes and monsters with what their rows make of them.
import { TblIns, TblInsMon } from '#gen/tables';
import { CretKind, IsMonsterCard } from '../../src/define/CretKind.ts';
import { row } from '../../src/tables/rows.ts';
import { type Art, artsOf, BASIC, PLAIN } from '../rows/arts.ts';

/** One place of a line-up; from 10 on he waits until somebody falls. */
export interface Place {
  card: number;
  level: number;
  pos: number;
  /** What health he comes with; all of it, unless told. */
  hp?: number;
  /** How many times as strong as his row and level say. */
  strength?: number;
}
export interface Skill extends Art {
  id: number;
}
export interface Unit {
  id: number;
  /** Where he came from. */
  place: Place;
  left: boolean;
  card: number;
  level: number;
  pos: number;
  hp: number;
  /** What health he came with, and what he has lost since, healed or not. */
  came: number;
  lost: number;
  max: number;
  shield: number;
  energy: number;
  /** Gathers energy for a great skill. */
  energetic: boolean;
  /** Has not been called in yet. */
  backup?: boolean;
  attack: number;
  armour: number;
  speed: number;
  job: number;
  basic: Skill;
  small: Skill;
  great: Skill;
  /** Rounds left by status. */
  states: Map<number, number>;
}
export const FULL = 10_000;
/** From the front, and from the top. */
export const rowOf = ({ pos }: Unit) => (pos < 3 ? 0 : pos < 7 ? 1 : 2);
export const laneOf = ({ pos }: Unit) => [1.5, 0.5, 2.5, 1, 2, 0, 3, 1.5, 0.5, 2.5][pos] ?? 1.5;

/** Someone who fights, as strong as his row and level say. */
export function unitOf(place: Place, id: number, left: boolean): Unit {
  const { card, level, pos, hp: left0, strength = 1 } = place;
  const row = CretKind.GetCardOrMonLoaderBase(card);
  if (!row) throw new Error(`nobody has the id ${card}`);
  const monster = IsMonsterCard(card);
  const [hp = 1, attack = 1, armour = 1, speed = 1] = row.attrs.map(({ value }) => value);
  const grown = strength * (monster ? 1 : 1 + level / 8);
  const job = Math.min(3, Math.max(0, row.job));
  const [first = 10011, , second] = String(row.skills)
    .split(/[|_,]/)
    .map((n) => Number(n) || undefined);
  const { small, great } = artsOf(Math.floor(first / 10), job);
  const max = Math.round(hp * grown);
  const came = Math.min(max, left0 ?? max);
  return {
    id,
    place,
    left,
    card,
    level,
    pos,
    hp: came,
    came,
    lost: 0,
    max,
    shield: 0,
    energy: second ? 1000 + 1500 * (pos % 4) : 0,
    energetic: second !== undefined,
    attack: attack * grown,
    armour: armour * grown,
    speed,
    job,
    basic: { id: PLAIN[job]!, ...BASIC[job]! },
    small: { id: first, ...small },
    great: { id: first + 1, ...great },
    states: new Map(),
  };
}
/** All the health that he can have. */
export const healthOf = (place: Omit<Place, 'pos'>) => unitOf({ ...place, pos: 0 }, 0, true).max;
/** As a record lists him. */
export const cardOf = ({ id, left, card, level, pos, hp, max, energy, energetic }: Unit) => ({
  tmpid: id,
  cardid: card,
  feature: [Number.parseInt(CretKind.GetCardOrMonLoaderBase(card)?.sceneModel ?? '', 10) || 0, 0, 0, 0, 0],
  cardlev: level,
  isplayerteam: left,
  nowhp: hp,
  maxhp: max,
  cardpos: pos,
  xsenergy: energy,
  task: Number(energetic),
});
/** The heroes who help in an instance, behind the player's own. */
export const helpers = (ins: number): Place[] =>
  (row(TblIns, ins)?.robotInfo ?? '').split('|').flatMap((pair, n) => {
    const [card = 0, level = 1] = pair.split('_').map(Number);
    return card ? [{ card, level, pos: [5, 6, 8, 9][n] ?? 10 }] : [];
  });
/** The monsters of an instance. */
export const guards = (ins: number): Place[] =>
  (row(TblInsMon, ins)?.monInfo ?? []).flatMap(({ id: card, cnt: pos }) => {
    const found = CretKind.GetCardOrMonLoaderBase(card);
    return found ? [{ card, pos, level: 'level' in found ? found.level : 1 }] : [];
  });
