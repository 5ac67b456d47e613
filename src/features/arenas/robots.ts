// Robots fill the ladders where players lack.
import type { IdCount } from '#kit';

const PLACES = 10;
/** Where a robot's heroes stand: on the places that his row tells, or one after the other where it has other numbers there. */
export function placesOf(card: readonly IdCount[]) {
  const told = new Set(card.flatMap(({ cnt }) => (cnt >= 0 && cnt < PLACES ? cnt : [])));
  return told.size === card.length ? [...told] : [...card.keys()];
}
