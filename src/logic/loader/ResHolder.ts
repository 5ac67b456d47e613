// Resources that many share: loaded for the first who needs one, and kept for a while after the last has gone.

import { clock } from '../../engine/clock.ts';
import { onForget } from '../../frame/once.ts';

/** Loads what stands at a path; the function returned gives that up. */
export type Load<T> = (path: string, done: (content: T | undefined) => void) => () => void;
interface Held<T> {
  /** Who needs it, and how they hear of it. */
  users: Map<object, (content: T | undefined) => void>;
  cancel: () => void;
  /** There once it has loaded or failed. */
  answer?: { content: T | undefined };
}
const all = new Set<{ clear(): void }>();

export class ResHolder<T> {
  #held = new Map<string, Held<T>>();
  constructor(
    readonly load: Load<T>,
    /** Milliseconds that a resource stays when nobody needs it. */
    readonly stay = 120_000,
  ) {
    all.add(this);
    onForget(() => this.#held.clear());
  }
  /** `arrived` runs once, later than this call, and gets nothing when the resource does not load. */
  checkAddRef(path: string, user: object, arrived: (content: T | undefined) => void = () => {}) {
    const held = this.#held.get(path) ?? this.#ask(path);
    const { answer, users } = held;
    clock.clear(held);
    users.set(user, arrived);
    if (answer) clock.later(user, () => users.get(user) === arrived && arrived(answer.content), path);
  }
  checkDelRef(path: string, user: object) {
    const held = this.#held.get(path);
    if (!held?.users.delete(user) || held.users.size) return;
    if (held.answer) clock.once(this.stay, held, () => this.#forget(path, held));
    else this.#forget(path, held);
  }
  /** Lets go of what waits for somebody to need it again. */
  clear() {
    for (const [path, held] of this.#held) if (!held.users.size) this.#forget(path, held);
  }
  static clearCheckingRes() {
    for (const holder of all) holder.clear();
  }

  #ask(path: string) {
    const held: Held<T> = { users: new Map(), cancel: () => {} };
    this.#held.set(path, held);
    held.cancel = this.load(path, (content) => {
      held.answer = { content };
      for (const arrived of [...held.users.values()]) arrived(content);
    });
    return held;
  }
  #forget(path: string, held: Held<T>) {
    if (!held.answer) held.cancel();
    clock.clear(held);
    this.#held.delete(path);
  }
}
