// When the cities are fought over: one day of the week for the boss, some hours of another for the towns; all in server time.
import { TplOnlineAct } from '#gen/tables';
import { GlobalData, GlobalID, row } from '#kit';

/** Global values of the invasion. */
export const Invasion = { challenges: 760, boss: 761, membership: 762, weekday: 763, prize: 764 } as const;
const TOWN_WAR = 4,
  /** 1970 began on a Thursday. */
  FIRST_WEEKDAY = 4,
  DAY = 86400,
  WEEK = 7 * DAY,
  ZONE = 8 * 3600;
const dayOf = (secs: number) => Math.floor((secs + ZONE) / DAY),
  /** 0 for Sunday. */
  weekdayOf = (secs: number) => (FIRST_WEEKDAY + dayOf(secs)) % 7;

export const isInvaded = (now = GlobalData.SvrSecs) => weekdayOf(now) === GlobalID.getVal(Invasion.weekday);

/** This week's war of the towns, or the next one's when that is over. */
export function townWar(now = GlobalData.SvrSecs) {
  const [weekday = 0, hour = 0, minute = 0, endHour = 0, endMinute = 0] = row(TplOnlineAct, { id: TOWN_WAR })?.openTime[0] ?? [],
    day = (dayOf(now) + ((weekday - weekdayOf(now) + 7) % 7)) * DAY - ZONE,
    opens = day + 3600 * hour + 60 * minute,
    closes = day + 3600 * endHour + 60 * endMinute,
    later = now >= closes ? WEEK : 0;
  return { opens: opens + later, closes: closes + later, today: !later && weekday === weekdayOf(now), open: now >= opens && now < closes };
}
