// Gameplays that are open for some hours of one day a week, by the server's clock.
import { TplOnlineAct } from '#gen/tables';
import { serverTime } from '../logic/serverTime.ts';
import { row } from '../tables/rows.ts';

const DAY = 86400;
const WEEK = 7 * DAY;
const ZONE = 8 * 3600;
/** 1970 began on a Thursday. */
const FIRST_WEEKDAY = 4;
const dayOf = (secs: number) => Math.floor((secs + ZONE) / DAY);
/** 0 for Sunday. */
export const weekdayOf = (secs: number) => (FIRST_WEEKDAY + dayOf(secs)) % 7;

/** This week's run of a gameplay, or the next one's when that is over. */
export function weeklyRun(gameplay: number, now = serverTime.now) {
  const [weekday = 0, hour = 0, minute = 0, endHour = 0, endMinute = 0] = row(TplOnlineAct, { id: gameplay })?.openTime[0] ?? [];
  const day = (dayOf(now) + ((weekday - weekdayOf(now) + 7) % 7)) * DAY - ZONE;
  const opens = day + 3600 * hour + 60 * minute;
  const closes = day + 3600 * endHour + 60 * endMinute;
  const later = now >= closes ? WEEK : 0;
  return { opens: opens + later, closes: closes + later, today: !later && weekday === weekdayOf(now), open: now >= opens && now < closes };
}
