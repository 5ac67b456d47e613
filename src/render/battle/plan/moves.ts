// Who runs to whom, and how long that takes.
import type { TblSkill } from '#gen/tables';
import type { Place } from './cues.ts';
import type { Scene } from './scene.ts';
import type { Troop } from './troops.ts';

const RUN = 160;
const same = (a: Place | undefined, b: Place) => a !== undefined && a.left === b.left && a.index === b.index;

/** Runs to a place, or for a skill jumps there; nobody moves who is there already, or who has just been met. */
export function move2Target({ troops, cues }: Scene, at: number, troop: Troop, spot: Place, skill?: TblSkill) {
  if (troop.lord || !troop.hp || same(troop, spot) || same(troop.at, spot) || same(troops.find(spot)?.at, troop)) return 0;
  troop.at = { left: spot.left, index: spot.index };
  troops.touched.add(troop);
  cues.add(at, 'run', { who: troop.id, spot: troop.at, skill });
  return skill?.moveType ? troops.lengthOf(troop, skill.moveMotion) : RUN;
}
/** Back home. */
export function MoveBefore({ cues }: Scene, at: number, troop: Troop) {
  if (!troop.at || !troop.hp) return at;
  troop.at = undefined;
  cues.add(at, 'home', { who: troop.id });
  return at + RUN;
}
