// Robots fill the ladders where players lack; their rows tell all of them.
import { TplLadderRot } from '#gen/tables';
import { type IdCount, rows } from '#kit';

/** Rows of the ladder go by their places; messages name robots by their ids. */
export const ladderRobot = (robot: number) => rows(TplLadderRot).find(({ id }) => id === robot);

const PLACES = 10;
/** Where a robot's heroes stand: on the places that his row tells, or one after the other where it has other numbers there. */
export function placesOf(card: readonly IdCount[]) {
  const told = new Set(card.flatMap(({ cnt }) => (cnt >= 0 && cnt < PLACES ? cnt : [])));
  return told.size === card.length ? [...told] : [...card.keys()];
}
