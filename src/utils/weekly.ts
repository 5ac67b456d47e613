// Gameplays that are open for some hours of one day a week, by the server's clock.

import { TplOnlineAct } from '#gen/tables';
import { serverTime } from '../logic/serverTime.ts';
import { row } from '../tables/rows.ts';
import { midnight, WEEK, weekdayOf } from './calendar.ts';

/** This week's run of a gameplay, or the next one's when that is over. */
export function weeklyRun(gameplay: number, now = serverTime.now) {
  const [weekday = 0, hour = 0, minute = 0, endHour = 0, endMinute = 0] = row(TplOnlineAct, { id: gameplay })?.openTime[0] ?? [];
  const day = midnight(now, (weekday - weekdayOf(now) + 7) % 7);
  const opens = day + 3600 * hour + 60 * minute;
  const closes = day + 3600 * endHour + 60 * endMinute;
  const later = now >= closes ? WEEK : 0;
  return { opens: opens + later, closes: closes + later, today: !later && weekday === weekdayOf(now), open: now >= opens && now < closes };
}
