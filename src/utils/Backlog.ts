/** What waits to be told: the newest few, urgent ones first. More may come while nobody looks than anybody would read. */
export class Backlog<T> {
  readonly #urgent: T[] = [];
  readonly #others: T[] = [];
  constructor(readonly most: number) {}

  get first() {
    return this.#urgent[0] ?? this.#others[0];
  }
  add(one: T, urgent = false) {
    const all = urgent ? this.#urgent : this.#others;
    all.push(one);
    if (all.length > this.most) all.shift();
  }
  next() {
    return this.#urgent.shift() ?? this.#others.shift();
  }
}
