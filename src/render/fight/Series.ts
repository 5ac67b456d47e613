// Fights that follow each other by themselves; a single one is a series, too.
import type { pbFightResult } from '#gen/net';

/** A series has so many marks above the field, also when fewer fights decide it. */
const USUAL = 3;

export class Series {
  #begun: number;
  /** With `skip` only the last one is left. */
  constructor(
    readonly fights: readonly pbFightResult[] = [],
    skip = false,
  ) {
    this.#begun = skip ? fights.length - 1 : 0;
  }
  next() {
    return this.fights[this.#begun++];
  }
  /** How those have ended that were played, a bit for each victory, while the next of several is on. */
  get marks() {
    const round = this.#begun - 1;
    const { length } = this.fights;
    const bit = this.fights.slice(0, round).reduce((bits, { win }, n) => (win ? bits + 2 ** n : bits), 0);
    return length > 1 && round < length ? { bit, round, max: Math.max(USUAL, length) } : undefined;
  }
}
