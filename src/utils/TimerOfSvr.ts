// Timers of screens, and lengths and moments of time in words.
import { CommonColor } from '../define/CommonColor.ts';
import { clock } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { roughly, serverTime } from '../logic/serverTime.ts';
import { DAY_MS as DAY, midnight, weekdayOf } from './calendar.ts';
import { LT } from './StrUtils.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/** The server's zone. */
const ZONE = 8 * HOUR;
const two = (n: number) => String(n).padStart(2, '0');

/** What a timer counts. */
export const TimerMode = { Down: 0, Up: 1, Clock: 2 } as const;
export type TimerMode = (typeof TimerMode)[keyof typeof TimerMode];

/** What timers go by: time that passes for everybody, that of the server, as it is known by now, and that in which the player sees the page. */
const passing = () => device.now();
const told = () => roughly() * 1000;
const seen = () => clock.now;

/** Tells its listener a time and its text, about twice a second. Who starts one ends it; a countdown also ends by itself. */
export class TimerOfSvr {
  /** Gets the milliseconds left or gone by; from a clock, those since 1970. */
  ListenFun: ((ms: number, text: string) => void) | undefined;
  #length = 0;
  #now = passing;
  /** When the count begins. */
  #from = 0;
  #running = false;
  /** The client itself gives the player this time: none of it passes while he cannot see the page, nor while this says so. */
  rests: (() => boolean) | undefined;
  /** When it last looked at the time. */
  #seen = 0;

  constructor(
    public mode: TimerMode,
    /** It writes lengths, not moments. */
    readonly utc = false,
    public showmod = '[yy]年[momo]月[dd]日 [hh]:[mm]:[ss]',
  ) {}
  get IsWorking() {
    return this.#running;
  }
  /** The length that it was last started with. */
  get cdTime() {
    return this.#length;
  }
  get value() {
    if (this.mode === TimerMode.Clock) return device.now();
    const gone = this.#now() - this.#from;
    return this.mode === TimerMode.Up ? this.#length + gone : Math.max(0, this.#length - gone || 0);
  }

  /** Counts down from `length`, or up from there, once `delay` is over. */
  StartRun(length = 0, delay = 0, every = 490, now = this.rests ? seen : passing) {
    this.#length = length;
    this.#now = now;
    this.#seen = now();
    this.#from = this.#seen + delay;
    this.#running = true;
    clock.loop(every, this, this.#tick);
    this.#tick();
  }
  /** Counts down to a moment of the server's clock, in seconds since 1970; nothing is left where none is known. */
  runTo(secs: number) {
    this.mode = TimerMode.Down;
    this.StartRun((secs - roughly()) * 1000 || 0, 0, undefined, told);
  }
  EndRun() {
    this.#running = false;
    clock.clear(this);
  }
  #tick = () => {
    const now = this.#now();
    if (this.rests?.()) this.#from += now - this.#seen;
    this.#seen = now;
    const { value, mode, ListenFun } = this;
    const waits = mode === TimerMode.Down ? now < this.#from : value < 0;
    if (waits || !ListenFun) return;
    if (mode === TimerMode.Down && !value) this.EndRun(); // first, so that the listener may start it anew
    ListenFun(value, FmtDateMs(this.showmod, value, this.utc));
  };
}

/**
 * A length by a pattern: "[day]天[hh]小时". The largest unit that it has counts all above it: 30 hours are "30:00:00" by "[hh]:[mm]:[ss]". What
 * is over has no length.
 */
export const lengthText = (pattern: string, ms: number) => FmtDateMs(pattern, Math.max(0, ms), true);
/** A moment in the server's zone, in seconds since 1970: "[momo]-[dd] [hh]:[mm]". */
export const momentText = (pattern: string, secs: number) => FmtDateMs(pattern, 1000 * secs, false);
/** "周日" for 0. */
export const weekdayName = (weekday: number) => `周${'日一二三四五六'[weekday]}`;
/** Writes lengths (`utc`) and moments. */
export function FmtDateMs(pattern: string, ms: number, utc: boolean): string {
  const at = new Date(utc ? ms : ms + ZONE);
  const largest = (unit: number, above: RegExp, part: number) => (utc && !above.test(pattern) ? Math.floor(ms / unit) : part);
  const hours = largest(HOUR, /\[day/, at.getUTCHours());
  const minutes = largest(MINUTE, /\[(day|h)/, at.getUTCMinutes());
  const seconds = largest(1000, /\[(day|h|m)/, at.getUTCSeconds());
  const fields: Record<string, string | number> = {
    yy: at.getUTCFullYear(),
    momo: at.getUTCMonth() + 1,
    dd: at.getUTCDate(),
    hh: two(hours),
    h: hours,
    mm: two(minutes),
    m: minutes,
    ss: two(seconds),
    s: seconds,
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
export const GetCountDownCol = (ms: number, light = false) =>
  ms >= MINUTE ? (light ? CommonColor.CC_Lianglv : CommonColor.CC_Lv) : ms > 0 ? CommonColor.CC_Hong : '';

/** How long ago something was, in whole minutes, hours or days. */
export function getOffTStr(secs: number): string {
  const past = Math.max(0, serverTime.now - secs) * 1000; // the server's clock may be a moment ahead
  if (past >= DAY) return FmtDateMs(LT('[day]天前'), past, true);
  return past >= HOUR ? Math.floor(past / HOUR) + LT('小时前') : Math.floor(past / MINUTE) + LT('分钟前');
}
/** The next midnight of the server, in seconds or milliseconds since 1970. */
export const GetNextDayTime = (inSeconds: boolean) => midnight(serverTime.now, 1) * (inSeconds ? 1 : 1000);
/** Milliseconds to the next weekday (0 or 7 is Sunday) at an hour; 0 or less when that was earlier today. */
export function CalLeftSecs(weekday: number, hour: number): number {
  const now = serverTime.now * 1000;
  const began = 1000 * midnight(serverTime.now);
  const today = weekdayOf(serverTime.now) || 7;
  const target = weekday || 7;
  const ahead = began + hour * HOUR > now;
  const days = today === 7 ? (ahead ? target % 7 : target) : target - today + (target < today ? 7 : 0);
  return began + days * DAY + hour * HOUR - now;
}
