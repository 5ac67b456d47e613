// Bars: one shows a part of something, the other is set by a finger.
import { Stale, shows } from '../node.ts';
import type { Grip, Touch } from '../touch.ts';
import { Control } from './box.ts';

export class Progress extends Control {
  /** From 0 to 1. */
  declare value: number;
  set main(v: unknown) {
    this.value = Number(v);
  }
}
shows(Progress, Stale.Look, { value: 0 });

/** It takes the drags over it, so that what it stands in keeps still. */
const KEPT: Grip = { pull() {} };

export class Slider extends Control {
  declare min: number;
  declare max: number;
  /** Distance between the values that it can have. */
  tick = 1;
  /** Told of every change; it may set the value back. */
  changeHandler: ((value: number) => void) | undefined;
  override solid = true;
  #value = 0;

  constructor() {
    super();
    this.on('press', this.#follow);
    this.on('move', this.#follow);
  }
  set main(v: unknown) {
    this.value = Number(v);
  }
  get value() {
    return this.#value;
  }
  set value(v: number) {
    const steps = Math.round((v - this.min) / this.tick);
    const value = Math.max(this.min, Math.min(this.min + steps * this.tick, this.max));
    if (value === this.#value || Number.isNaN(value)) return;
    this.#value = value;
    this.touch(Stale.Look);
    this.changeHandler?.(value);
    this.emit('change');
  }
  override grip() {
    return KEPT;
  }
  #follow = ({ x, y }: Touch) => {
    const [at] = this.fromStage(x, y);
    this.value = this.min + ((this.max - this.min) * at) / this.width;
  };
}
shows(Slider, Stale.Look, { min: 0, max: 100 });
