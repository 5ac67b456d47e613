// The server's clock, carried on by the client's own between two messages.
import { device } from '../engine/device.ts';

const DAY = 86400;
/** Hours of the server's zone before UTC, in seconds. */
const ZONE = 8 * 3600;

/** Times in seconds since 1970; days and opening hours turn on these, never on the device's clock. */
export class ServerTime {
  #secs = Number.NaN;
  #at = 0;
  /** When the server opened. */
  opened = Number.NaN;

  /** Now, with a fraction; not a number before the server has told its time. */
  get now() {
    return this.#secs + (device.now() - this.#at) / 1000;
  }
  /** The same second told twice does not turn the clock back. */
  set now(secs: number) {
    if (secs === this.#secs) return;
    this.#secs = secs;
    this.#at = device.now();
  }
  reset() {
    this.#secs = this.opened = Number.NaN;
  }
  /** 1 for the first 24 hours after the server opened. */
  get openDay() {
    return Math.ceil((this.now - this.opened) / DAY);
  }
  /** Days since 1970 in the server's zone: it changes at midnight there. */
  get dayNumber() {
    return Math.floor((this.now + ZONE) / DAY);
  }
}
export const serverTime = new ServerTime();
