import { clock } from '../../engine/clock.ts';

/** Something rests for so many milliseconds; then its window is drawn anew, where that shows it. */
export class Rest {
  #until = 0;
  constructor(
    readonly owner: { Redraw(): void } | undefined,
    readonly ms: number,
  ) {}
  begin() {
    this.#until = clock.now + this.ms;
    clock.once(this.ms, this, () => this.owner?.Redraw());
  }
  get on() {
    return clock.now < this.#until;
  }
}
