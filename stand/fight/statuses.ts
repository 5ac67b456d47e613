// How somebody is wounded, and how statuses come, work and go.
import { TblStatus } from '#gen/tables';
import { row } from '../../src/tables/rows.ts';
import { S } from '../rows/arts.ts';
import { FULL, type Unit } from './army.ts';
import { CHANGE, type Change, statusCode } from './record.ts';

/** Rounds of what lasts all through a fight. */
const ALWAYS = 999;
const HURT: readonly number[] = [S.burns, S.poisoned];

/**
 * Copies health, shield and energy as they stand, so change the unit before calling this.
 */
export const told = ({ id, hp, shield, energy }: Unit, status: number, change: number, more: Change = {}): Change => ({
  statusid: statusCode(status, change, id),
  statusplies: 1,
  finalhp: hp,
  shield,
  xsenergy: energy,
  ...more,
});
/**
 * Putting a status on again starts its rounds afresh instead of adding to them; without a row it
 * lasts one round.
 */
export function put(unit: Unit, status: number): Change[] {
  const again = unit.states.has(status);
  unit.states.set(status, row(TblStatus, status)?.[1]?.lastRound ?? 1);
  if (status === S.shield) unit.shield = Math.round(unit.max * 0.15);
  return [told(unit, status, again ? CHANGE.stacked : CHANGE.added, { statusplies: again ? 2 : 1 })];
}
export function end(unit: Unit, status: number, how: number = CHANGE.removed): Change {
  unit.states.delete(status);
  if (status === S.shield) unit.shield = 0;
  return told(unit, status, how);
}
/** How much he really loses; a shield takes its part first. */
export function wound(unit: Unit, damage: number) {
  // With shield 100 and health 500, a damage of 250 takes the whole shield and 150 health, and 150
  // is returned.
  const taken = Math.min(unit.shield, Math.round(damage));
  const lost = Math.min(unit.hp, Math.round(damage) - taken);
  unit.shield -= taken;
  unit.hp -= lost;
  unit.lost += lost;
  if (!unit.shield) unit.states.delete(S.shield);
  // Lost health brings 400 energy up to the limit, but a fall empties it; what the shield took
  // brings nothing.
  if (unit.energetic && lost) unit.energy = unit.hp ? Math.min(FULL, unit.energy + 400) : 0;
  return lost;
}
/** Some who have fallen rise once more; all others lose their statuses. */
export function rises(unit: Unit) {
  // The status itself stays, so the caller must end it after the rise.
  if (unit.states.has(S.undying)) unit.hp = Math.round(unit.max * 0.3);
  else unit.states.clear();
  return unit.hp > 0;
}
/** A round begins. */
export function suffer(unit: Unit): Change[] {
  const all: Change[] = [];
  for (const [status, left] of unit.states) {
    if (left === ALWAYS) continue;
    if (HURT.includes(status)) {
      const changehp = -wound(unit, unit.max * 0.05);
      const risen = !unit.hp && rises(unit);
      all.push(told(unit, status, CHANGE.works, { changehp, relive: Number(risen) }));
      if (risen) all.push(end(unit, S.undying));
      // The fall has cleared the statuses; going on would set this one again below.
      if (!unit.hp) break;
    }
    unit.states.set(status, left - 1);
    // With 2 rounds left it reports 1; with 1 left it ends, and a Map allows deleting the current
    // entry while it is walked.
    all.push(left > 1 ? told(unit, status, CHANGE.rounds, { statuslv: left - 1 }) : end(unit, status, CHANGE.ended));
  }
  return all;
}
