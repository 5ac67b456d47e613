// Takes number properties of anything to other values, in a time and along a curve.
import { type Curve, curveOf, type Ease } from './ease.ts';
import { attempt } from './faults.ts';

/** What a tween can change: every property that holds a number. */
export type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

export interface Tweening {
  ease?: Ease;
  delay?: number;
  /** Starts at the values given and ends at the present ones. */
  from?: boolean;
  /** Leaves other tweens of the target running. */
  beside?: boolean;
  /** Never ends: comes back the way it went, or starts anew each time. */
  endless?: 'sway' | 'anew';
  /** Curve of the way back. */
  back?: Ease;
  /** After each step. */
  update?: () => void;
  done?: () => void;
}

export class Tween {
  /** It is over, or was stopped. */
  over = false;
  readonly #props: Record<string, number>;
  readonly #keys: string[];
  readonly #given: number[];
  #start: number[] | undefined;
  #end: number[];
  #at: number;
  #curve: Curve;
  #next: Curve;

  constructor(
    target: object,
    to: object,
    readonly ms: number,
    readonly how: Tweening,
    now: number,
  ) {
    this.#props = target as Record<string, number>;
    this.#keys = Object.keys(to);
    this.#given = this.#end = Object.values(to);
    this.#at = now + (how.delay ?? 0);
    this.#curve = curveOf(how.ease ?? 'linear');
    this.#next = how.endless === 'sway' ? curveOf(how.back ?? how.ease ?? 'linear') : this.#curve;
    if (how.from) this.#begin();
  }
  /** Takes the target to where it belongs at a time. */
  step(now: number) {
    const past = now - this.#at;
    if (this.over || past <= 0) return;
    const start = this.#start ?? this.#begin();
    if (past >= this.ms) return this.#arrive();
    const part = this.#curve(past / this.ms);
    for (let n = 0; n < start.length; n++) this.#props[this.#keys[n]!] = start[n]! + (this.#end[n]! - start[n]!) * part;
    if (this.how.update) attempt(this.how.update);
  }
  /** Ends it at once, at its goal. */
  complete() {
    if (this.over) return;
    if (!this.#start) this.#begin();
    this.over = true;
    this.#put(this.#end);
    if (this.how.update) attempt(this.how.update);
    if (this.how.done) attempt(this.how.done);
  }
  /** Leaves the target where it is; one that came from elsewhere is taken home, whatever was set meanwhile. */
  stop() {
    if (this.how.from && !this.over) this.#put(this.#end);
    this.over = true;
  }

  #begin() {
    const present = this.#keys.map((key) => this.#props[key]!);
    [this.#start, this.#end] = this.how.from ? [this.#given, present] : [present, this.#given];
    this.#put(this.#start);
    return this.#start;
  }
  #put(values: readonly number[]) {
    for (let n = 0; n < values.length; n++) this.#props[this.#keys[n]!] = values[n]!;
  }
  #arrive() {
    const { endless, update } = this.how;
    if (!endless || !this.#start) return this.complete();
    if (endless === 'anew') this.#put(this.#start);
    else {
      this.#put(this.#end);
      [this.#start, this.#end] = [this.#end, this.#start];
      [this.#curve, this.#next] = [this.#next, this.#curve];
    }
    this.#at += this.ms;
    if (update) attempt(update);
  }
}
