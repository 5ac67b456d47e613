// What server and client reckon alike.
import { globals } from '#gen/globals';
import { GlobalID } from '#kit';

/** To have an order done at once that still takes so many seconds; nothing where the tables do not tell. */
export function quickPrice(secs: number) {
  const each = GlobalID.given(globals.orderSecs);
  return each && Math.ceil(Math.max(0, secs) / each);
}
