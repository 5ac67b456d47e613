// Who runs to whom, and how long that takes.
import type { TblSkill } from '#gen/tables';
import type { Place } from './cues.ts';
import type { Scene } from './scene.ts';
import type { Troop } from './troops.ts';

/** Milliseconds of a slide to somebody, or home. */
export const SLIDE = 160;
const same = (a: Place | undefined, b: Place) => a !== undefined && a.left === b.left && a.index === b.index;

/** Returns when he has arrived. Nobody moves who is there already, or to somebody who has come to him. */
export function move2Target({ troops, cues }: Scene, at: number, troop: Troop, spot: Place, skill?: TblSkill) {
  if (troop.lord || !troop.hp || same(troop, spot) || same(troop.at, spot) || same(troops.find(spot)?.at, troop)) return at;
  troop.at = { left: spot.left, index: spot.index };
  troops.touched.add(troop);
  cues.push({ at, do: 'move2Target', who: troop.id, spot: troop.at, skill });
  return at + (skill?.moveType ? troops.lengthOf(troop, skill.moveMotion) : SLIDE);
}
/** Returns when he is home again. */
export function MoveBefore({ cues }: Scene, at: number, troop: Troop) {
  if (!troop.at || !troop.hp) return at;
  troop.at = undefined;
  cues.push({ at, do: 'MoveBefore', who: troop.id });
  return at + SLIDE;
}
