import { DAY, nextMonth } from '#kit';

const FORTNIGHT = 14 * DAY;
/** When packs of two weeks and of a month may be bought again, in seconds: two weeks count from the day on which the server opened. */
export const periodsEnd = (now: number, opened: number) => [now + FORTNIGHT - ((now - opened) % FORTNIGHT), nextMonth(now)] as const;
