// Plays the cues of one step after the other, at whatever pace time passes.
import type { Cue, Step } from './cues.ts';

export class Replay {
  #steps: Step[] = [];
  #next = 0;
  #time = 0;
  /** Waits for somebody who speaks. */
  held = false;

  /** `over` is called when there is nothing left to play; it may bring more. */
  constructor(
    readonly show: (cue: Cue) => void,
    readonly over: () => void,
  ) {}
  get running() {
    return this.#steps.length > 0;
  }
  play(steps: readonly Step[]) {
    this.#steps.push(...steps);
  }
  /** What it has not shown of the steps that it was given. */
  get rest(): readonly Cue[] {
    return this.#steps.flatMap(({ cues }, n) => (n ? cues : cues.slice(this.#next)));
  }
  stop() {
    this.#steps = [];
    this.held = false;
    this.#next = this.#time = 0;
  }
  /** However long a frame was, everything comes in its order. */
  advance(ms: number) {
    if (this.running && !this.held) this.#time += ms;
    for (let step = this.#steps[0]; step && !this.held; step = this.#steps[0]) {
      const cue = step.cues[this.#next];
      if (cue && (cue.at <= this.#time || step.length <= this.#time)) {
        this.#next++;
        this.show(cue);
      } else if (!cue && step.length <= this.#time) {
        this.#time -= step.length;
        this.#next = 0;
        this.#steps.shift();
        if (!this.#steps.length) this.over();
        if (!this.#steps.length) this.#time = 0;
      } else return;
    }
  }
}
