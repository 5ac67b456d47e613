// Robots fill the ladders where players lack.
import { EntityCard, type IdCount } from '#kit';

const PLACES = 10;
/** A robot's heroes by the places that his row tells, or one after the other where it has other numbers there. */
export function robotHeroes(card: readonly IdCount[], lev = 0): EntityCard[] {
  const told = new Set(card.flatMap(({ cnt }) => (cnt >= 0 && cnt < PLACES ? cnt : [])));
  const heroes: EntityCard[] = [];
  for (const [n, { id: cardid, cnt }] of card.entries()) heroes[told.size === card.length ? cnt : n] = new EntityCard({ cardid, lev });
  return heroes;
}
