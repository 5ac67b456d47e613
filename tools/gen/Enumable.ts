// Hands out the numbers of an enumeration in the order of its members.
export class Enumable {
  #next: number;
  #em = 0;
  constructor(start = 0) {
    this.#next = start;
  }
  get v() {
    return this.Skip(1);
  }
  /** The first number of a run of `count`. */
  Skip(count: number) {
    this.#next += count;
    return this.#next - count;
  }
  /** Goes on from `n`, which it hands out. */
  reset(n: number) {
    this.#next = n;
    return this.v;
  }
  /** A second count, from 0 and without gaps. */
  get em() {
    return this.#em++;
  }
}
