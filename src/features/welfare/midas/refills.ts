// When the uses come back: twice during the day, and at midnight. Client and server reckon it alike.
import { GlobalID, midnight } from '#kit';

/** Global values: so many seconds before midnight. */
const BEFORE = [41, 40];
/** The first moment after `now`, both in seconds. */
export function nextRefill(now: number) {
  const tomorrow = midnight(now, 1);
  return BEFORE.map((id) => tomorrow - GlobalID.getVal(id)).find((moment) => moment > now) ?? tomorrow;
}
