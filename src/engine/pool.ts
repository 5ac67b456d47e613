// Things that are made often and live briefly wait for their next use.

export class Pool<T extends object> {
  readonly #idle = new Set<T>();
  constructor(readonly make: () => T) {}
  /** One that was given back, else a new one. */
  take(): T {
    for (const thing of this.#idle) {
      this.#idle.delete(thing);
      return thing;
    }
    return this.make();
  }
  give(thing: T) {
    this.#idle.add(thing);
  }
}
