// A whole number that the player sets with a slider, the buttons beside it, or by typing.
import type { Button, Input, Slider } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';

interface Controls {
  slider: Slider;
  less: Button;
  more: Button;
  /** Buttons that jump to either end. */
  least?: Button;
  most?: Button;
  input?: Input;
}
export interface Range {
  /** 1, unless told. */
  min?: number;
  max: number;
  /** The most, unless told. */
  start?: number;
}

export class Stepper {
  #value = 0;
  #min = 0;
  #max = 0;
  readonly #controls: Controls;
  readonly #changed: (value: number) => void;

  constructor(controls: Controls, changed: (value: number) => void) {
    this.#controls = controls;
    this.#changed = changed;
    const { slider, less, more, least, most, input } = controls;
    slider.changeHandler = (value) => this.set(value);
    less.tap = () => this.set(this.#value - 1);
    more.tap = () => this.set(this.#value + 1);
    if (least) least.tap = () => this.set(this.#min);
    if (most) most.tap = () => this.set(this.#max);
    if (!input) return;
    input.number = true;
    input.on('input', () => {
      const typed = Number(input.text);
      if (typed > this.#max) input.text = String(this.#max);
      this.set(typed);
    });
    input.on('blur', () => this.set(this.#value));
  }
  get value() {
    return this.#value;
  }
  /** Starts anew, and always reports the first value. With a `max` of 0 the value is 0. */
  reset({ min = 1, max, start = max }: Range) {
    const { slider, input, ...buttons } = this.#controls;
    this.#max = Math.max(0, max);
    this.#min = Math.min(min, this.#max);
    this.#value = Number.NaN;
    set(slider, { min: 0, max: Math.max(1, max) });
    const noChoice = this.#min === this.#max;
    for (const control of [slider, ...Object.values(buttons)]) control.disabled = noChoice;
    if (input) input.editable = !noChoice;
    this.set(start);
  }
  /** Takes the allowed value that is nearest to the wanted one. */
  set(wanted: number) {
    const { slider, input } = this.#controls;
    const before = this.#value;
    const value = Math.max(this.#min, Math.min(Math.floor(wanted) || 0, this.#max));
    this.#value = value;
    slider.value = value;
    if (input && !input.focused) input.text = String(value);
    if (value !== before) this.#changed(value);
  }
}
