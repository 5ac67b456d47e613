// A value that a finger pushes along: it keeps to its range, gives a little beyond it, and runs on after a quick push.
import { clock } from './clock.ts';
import { Emitter } from './events.ts';
import type { Node } from './node.ts';
import type { Grip } from './touch.ts';

/** The speed, in pixels a millisecond, at which it comes to rest. */
const STILL = 0.02;
/** Share of what is seen that makes room for what follows. */
const TURN = 0.75;
/** Share of a line that holds nothing but its edge. */
const EDGE = 0.12;
const within = (v: number, min: number, max: number) => Math.max(min, Math.min(v, max));

export class ScrollBar extends Emitter<{ change: undefined; end: undefined }> {
  min = 0;
  /** Whether a finger moves it. */
  enabled = true;
  /** What is left of its speed after each 16 ms of running on; at 0 it stops with the finger. */
  rollRatio = 0.95;
  /** How far it gives beyond its range, and how long it takes to come back. */
  elasticDistance = 0;
  elasticBackTime = 100;
  #value = 0;
  #max: number | undefined;
  #speed = 0;

  /** `reach` is how far there is something to see, `seen` how much of it at once, `line` what should not be cut. */
  constructor(
    readonly reach: () => number = () => 0,
    readonly seen: () => number = () => 0,
    readonly line: () => number = () => 1,
  ) {
    super();
  }
  /** As far as there is something to see, until code sets it. */
  get max(): number {
    return this.#max ?? this.reach();
  }
  set max(v: number | undefined) {
    this.#max = v;
  }
  get value() {
    return this.#value;
  }
  set value(v: number) {
    this.#speed = 0;
    this.#go(within(v, this.min, this.max));
  }
  /** How far it was pulled beyond its range. */
  get over() {
    return this.#value - within(this.#value, this.min, this.max);
  }
  set over(v: number) {
    this.#go(within(this.#value, this.min, this.max) + v);
  }
  /** So little may lie out of sight without being missed. */
  get edge() {
    return Math.max(1, EDGE * this.line());
  }
  get movable() {
    return this.enabled && this.max > this.min;
  }
  /** What it moves has another size: keeps to the new range, and has everybody look again. */
  settle() {
    this.#value = within(this.#value, this.min, this.max);
    this.emit('change');
  }
  /** Ends running on, and every tween of it. */
  stopScroll() {
    this.#speed = 0;
    clock.stop(this);
  }
  /** To its beginning, at once. */
  rewind() {
    this.stopScroll();
    this.value = this.min;
  }
  /** On to what follows, or back, by whole lines; where more than one is seen, a part of them stays in sight. */
  turn(way: 1 | -1) {
    const line = this.line();
    const lines = Math.max(1, Math.floor((TURN * this.seen()) / line));
    this.value = (Math.round(this.value / line) + way * lines) * line;
  }
  push(by: number) {
    const { min, max, elasticDistance } = this;
    this.#go(within(this.#value + (this.over ? by / 2 : by), min - elasticDistance, max + elasticDistance));
  }
  /** The finger let go of it, at a speed. */
  release(speed: number) {
    if (this.over) clock.tween<ScrollBar>(this, { over: 0 }, this.elasticBackTime);
    else if (this.rollRatio) {
      this.#speed = speed;
      clock.loopFrames(1, this, this.#run);
    }
    this.emit('end');
  }
  /** Has a finger that is drawn over a node move this, along a side. */
  gripOf(node: Node, side: 0 | 1): Grip {
    const sign = side ? () => node.globalScaleY : () => node.globalScaleX;
    return {
      hold: () => {
        const moving = Math.abs(this.#speed) >= STILL;
        this.stopScroll();
        return moving;
      },
      pull: (...by) => this.push(-by[side] / sign()),
      letGo: (...speed) => this.release(-speed[side] / sign()),
    };
  }

  #run = () => {
    const { delta } = clock;
    const before = this.#value;
    if (this.#speed) this.#go(within(before + this.#speed * delta, this.min, this.max));
    this.#speed *= this.rollRatio ** (delta / 16);
    if (Math.abs(this.#speed) >= STILL && this.#value !== before) return;
    this.#speed = 0; // also at the end of its range: the next tap there is a tap
    clock.clear(this, this.#run);
  };
  #go(value: number) {
    if (value === this.#value) return;
    this.#value = value;
    this.emit('change');
  }
}

/**
 * Shows marks while there is more beyond the end, and before the beginning, of a list that is seen. A tap on them leads there, unless they do
 * something else.
 */
export function hint(bar: ScrollBar, next?: Node, last?: Node, list?: Node) {
  const show = () => {
    const seen = list?.visible !== false;
    if (next) next.visible = seen && bar.value < bar.max - bar.edge;
    if (last) last.visible = seen && bar.value > bar.min + bar.edge;
  };
  list?.on('visible', show);
  if (next) next.tap ??= () => bar.turn(1);
  if (last) last.tap ??= () => bar.turn(-1);
  show();
  return bar.on('change', show);
}
