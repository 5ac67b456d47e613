// When the uses come back: twice during the day, and at midnight. Client and server reckon it alike.
import { GlobalID } from '#kit';

const DAY = 86400;
/** The server's zone, in seconds. */
const ZONE = 28800;
/** Global values: so many seconds before midnight. */
const BEFORE = [41, 40];
/** The first moment after `now`, both in seconds. */
export function nextRefill(now: number) {
  const midnight = (Math.floor((now + ZONE) / DAY) + 1) * DAY - ZONE;
  return BEFORE.map((id) => midnight - GlobalID.getVal(id)).find((moment) => moment > now) ?? midnight;
}
