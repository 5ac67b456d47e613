// The server's clock, carried on by the client's own between two messages.

import { clock, type Run } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { toldAt } from '../frame/hub.ts';
import { DAY, dayOf, midnight, timeOfDay } from '../utils/calendar.ts';

/** A time that the server told, which runs on until it tells another. */
class Running {
  #told = Number.NaN;
  #at = 0;
  constructor(readonly unitMs: number) {}
  get value() {
    return this.#told + (device.now() - this.#at) / this.unitMs;
  }
  /** The same time told twice does not turn the clock back. */
  set value(told: number) {
    if (Object.is(told, this.#told)) return;
    this.#told = told;
    this.#at = toldAt();
  }
}

/** Seconds that this clock may be behind the server's: what tells the time has been on its way. */
const BEHIND = 60;

/** Times in seconds since 1970; days and opening hours turn on these, never on the device's clock. */
export class ServerTime {
  readonly #secs = new Running(1000);
  /** Milliseconds since the server was started. */
  readonly running = new Running(1);
  /** When the server opened. */
  opened = Number.NaN;

  /** Now, with a fraction; not a number before the server has told its time. */
  get now() {
    return this.#secs.value;
  }
  set now(secs: number) {
    this.#secs.value = secs;
  }
  reset() {
    this.now = this.running.value = this.opened = Number.NaN;
  }
  /** 1 for the first 24 hours after the server opened. */
  get openDay() {
    return Math.ceil((this.now - this.opened) / DAY);
  }
  /** Days since 1970 in the server's zone: it changes at midnight there. */
  get dayNumber() {
    return this.dayNumberOf(this.now);
  }
  dayNumberOf(secs: number) {
    return dayOf(secs);
  }
  /** The server has begun another day: this clock is no longer in the one before, nor on the very edge of it. */
  newDay() {
    if (this.dayPassSec > DAY - BEHIND) this.now = midnight(this.now, 1) + 1;
  }
  /** Seconds since that midnight. */
  get dayPassSec() {
    return timeOfDay(this.now);
  }
}
export const serverTime = new ServerTime();
/** Until the server has told its time the device's own has to do for what lasts. */
export const roughly = () => serverTime.now || device.now() / 1000;
/** What a message means by "in so many seconds", as a moment of the server's clock: it counts from when it was told, not from when it is heard. */
export const momentIn = (secs: number) => roughly() + secs - (device.now() - toldAt()) / 1000;
/** So often a moment is looked for: a timer of frames stands still while the page lies in the background. */
const LOOK = 500;
/** Runs at that moment of the server's clock, in seconds; at once when he comes back to the page after it. It replaces a timer as others do. */
export function atSecond(secs: number, owner: object, run: Run, key: string | Run = run) {
  const look = () => {
    if (!(serverTime.now >= secs)) return; // nor before the time is known
    clock.clear(owner, key);
    run();
  };
  clock.loop(LOOK, owner, look, { key });
}
