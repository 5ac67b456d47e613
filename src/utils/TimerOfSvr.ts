// Lengths and moments of time in words.
import { serverTime } from '../logic/serverTime.ts';
import { LT } from './StrUtils.ts';

const MINUTE = 60_000,
  HOUR = 60 * MINUTE,
  DAY = 24 * HOUR,
  /** The server's zone. */
  ZONE = 8 * HOUR;
const two = (n: number) => String(n).padStart(2, '0');

/** Time patterns: "[day]天[hh]小时" and the like, for lengths (`utc`), and for moments in the server's zone. */
export function FmtDateMs(pattern: string, ms: number, utc: boolean): string {
  const at = new Date(utc ? ms : ms + ZONE),
    fields: Record<string, string | number> = {
      yy: at.getUTCFullYear(),
      momo: at.getUTCMonth() + 1,
      dd: at.getUTCDate(),
      hh: two(at.getUTCHours()),
      h: at.getUTCHours(),
      mm: two(at.getUTCMinutes()),
      m: at.getUTCMinutes(),
      ss: two(at.getUTCSeconds()),
      s: at.getUTCSeconds(),
      day: Math.floor(ms / DAY),
      hour: Math.floor(ms / HOUR),
      hourhour: two(Math.floor(ms / HOUR)),
      minute: Math.floor(ms / MINUTE),
    };
  return pattern.replace(/\[(\w+)\]/g, (all, name) => String(fields[name] ?? all));
}
/** Writes the time left with the pattern for days, hours, minutes or seconds; nothing when it is over. */
const left = (days: string, hours: string, minutes: string, seconds: string) => (ms: number) =>
  ms > 0 ? FmtDateMs(ms >= DAY ? days : ms >= HOUR ? hours : ms >= MINUTE ? minutes : seconds, ms, true) : '';
export const GetLeftTimeStr = left('[day]天', '[hh]小时', '[mm]分钟', '[ss]秒');
export const ShowLeftStrBySec = left('[day]天[hh]小时', '[hh]小时[mm]分', '[mm]分钟[ss]秒', '[ss]秒');
export const ShowLeftStrBySecWST = left('[day]D[hh]H[mm]M', '[hh]H[mm]M', '[mm]M', '[ss]S');
export const ShowLeftStrBySec1 = left('[day]天[hh]时', '[hh]时[mm]分', '[mm]分[ss]秒', '[ss]秒');
/** Colour of a time left; `light` is for light grounds. */
export const GetCountDownCol = (ms: number, light = false) => (ms >= MINUTE ? (light ? '#29794f' : '#4bae79') : ms > 0 ? '#c45050' : '');

/** How long ago something was, in whole minutes, hours or days. */
export function getOffTStr(secs: number): string {
  const past = (serverTime.now - secs) * 1000;
  if (past >= DAY) return FmtDateMs(LT(101440), past, true);
  return past >= HOUR ? Math.floor(past / HOUR) + LT(100659) : Math.floor(past / MINUTE) + LT(100658);
}
/** The next midnight of the server, in milliseconds since 1970. */
export const GetNextDayTime = () => (serverTime.dayNumber + 1) * DAY - ZONE;
/** Milliseconds to the next weekday (0 or 7 is Sunday) at an hour; 0 or less when that was earlier today. */
export function CalLeftSecs(weekday: number, hour: number): number {
  const now = serverTime.now * 1000,
    midnight = serverTime.dayNumber * DAY - ZONE,
    today = new Date(now + ZONE).getUTCDay() || 7,
    target = weekday || 7,
    ahead = midnight + hour * HOUR > now;
  const days = today === 7 ? (ahead ? target % 7 : target) : target - today + (target < today ? 7 : 0);
  return midnight + days * DAY + hour * HOUR - now;
}
/** Hour of the day, in the server's zone, of a time in seconds. */
export const getHour = (secs: number) => new Date(secs * 1000 + ZONE).getUTCHours();
