// What the client asks about the bounty boss, when he can be fought, and how often.
import { type AttemptRule, GlobalID } from '#kit';

export const Ask = { state: 0, fight: 1, buy: 2 } as const;
/** Where he stands in his day; he can be fought while it is open, and once he has fallen. */
export const State = { waits: 0, open: 2, fallen: 3 } as const;
/** Global value: the days of the week, from 1 for Monday. */
export const DAYS = 710;
/** Global value: the hours. */
export const HOURS = 711;
export const numbers = (id: number) => GlobalID.getStrVal(id).split(/[|_]/).map(Number);
/** Challenges come back one after the other; a bought one comes back at once. */
export const attempts = (forSale: number): AttemptRule => ({
  free: GlobalID.getVal(712),
  price: GlobalID.getVal(714),
  forSale,
  refills: true,
});
