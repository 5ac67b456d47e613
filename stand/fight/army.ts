// Who fights: heroes and monsters with what their rows make of them.
import { TblInsMon } from '#gen/tables';
import { row } from '../../src/tables/rows.ts';
import { CretKind, IsMonsterCard } from '../../src/utils/CretKind.ts';
import { type Art, BASIC, GREATS, PLAIN, SMALL } from '../rows/arts.ts';

/** One place of a line-up; from 10 on he waits until somebody falls. */
export interface Place {
  card: number;
  level: number;
  pos: number;
}
export interface Skill extends Art {
  id: number;
}
export interface Unit {
  id: number;
  left: boolean;
  card: number;
  level: number;
  pos: number;
  hp: number;
  max: number;
  shield: number;
  energy: number;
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
export const FRONT = 3;

/** Someone who fights, as strong as his row and level say. */
export function unitOf({ card, level, pos }: Place, id: number, left: boolean): Unit {
  const row = CretKind.GetCardOrMonLoaderBase(card);
  if (!row) throw new Error(`nobody has the id ${card}`);
  const monster = IsMonsterCard(card),
    [hp = 1, attack = 1, armour = 1, speed = 1] = row.attrs.split('|').map((pair) => Number(pair.split('_')[1])),
    grown = monster ? 1 : 1 + level / 8,
    job = Math.min(3, Math.max(0, row.job)),
    first = String(row.skills).split(/[|_,]/).map(Number)[0] || 10011,
    max = Math.round(hp * grown * 1.6);
  return {
    id,
    left,
    card,
    level,
    pos,
    hp: max,
    max,
    shield: 0,
    energy: monster ? 0 : 2000 + 400 * (pos % 4),
    attack: attack * grown,
    armour: armour * grown,
    speed,
    job,
    basic: { id: PLAIN[job]!, ...BASIC[job]! },
    small: { id: first, ...SMALL[job]! },
    great: { id: first + 1, ...GREATS[job]! },
    states: new Map(),
  };
}
/** The monsters of an instance. */
export const guards = (ins: number): Place[] =>
  (row(TblInsMon, ins)?.monInfo ?? '').split('|').flatMap((pair) => {
    const [card = 0, pos = 0] = pair.split('_').map(Number),
      found = card && CretKind.GetCardOrMonLoaderBase(card);
    return found ? [{ card, pos, level: 'level' in found ? found.level : 1 }] : [];
  });
