// When the cities are fought over: one day of the week for the boss, some hours of another for the towns; all in server time.
import { GlobalData, GlobalID, weekdayOf, weeklyRun } from '#kit';

/** Global values of the invasion. */
export const Invasion = { challenges: 760, boss: 761, membership: 762, weekday: 763, prize: 764 } as const;
const TOWN_WAR = 4;

export const isInvaded = (now = GlobalData.SvrSecs) => weekdayOf(now) === GlobalID.getVal(Invasion.weekday);
/** This week's war of the towns, or the next one's when that is over. */
export const townWar = (now?: number) => weeklyRun(TOWN_WAR, now);
