// The calendar of the servers, in seconds since 1970: their days begin at midnight in UTC+8. The stand-in goes by it, too.
export const HOUR = 3600;
export const DAY = 24 * HOUR;
export const WEEK = 7 * DAY;
/** For the time that clocks and countdowns tell in milliseconds. */
export const DAY_MS = 1000 * DAY;
const ZONE = 8 * HOUR;
/** 1970 began on a Thursday. */
const FIRST_WEEKDAY = 4;

/** The number of a day: it changes at midnight. */
export const dayOf = (secs: number) => Math.floor((secs + ZONE) / DAY);
/** When that day began, or one so many days later begins. */
export const midnight = (secs: number, later = 0) => (dayOf(secs) + later) * DAY - ZONE;
/** Seconds since midnight. */
export const timeOfDay = (secs: number) => (secs + ZONE) % DAY;
export const getHour = (secs: number) => Math.floor(timeOfDay(secs) / HOUR);
/** 0 for Sunday. */
export const weekdayOf = (secs: number) => (FIRST_WEEKDAY + dayOf(secs)) % 7;
/** The next Monday, on which weeks begin. */
export const nextWeek = (secs: number) => midnight(secs, ((7 - weekdayOf(secs)) % 7) + 1);
/** The first of the next month. */
export function nextMonth(secs: number) {
  const today = new Date(1000 * (secs + ZONE));
  return Date.UTC(today.getUTCFullYear(), today.getUTCMonth() + 1) / 1000 - ZONE;
}
