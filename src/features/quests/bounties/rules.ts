// What server and client reckon alike.
const SECS_PER_YB = 180;
/** To have an order done at once that still takes so many seconds. */
export const quickPrice = (secs: number) => Math.ceil(Math.max(0, secs) / SECS_PER_YB);
