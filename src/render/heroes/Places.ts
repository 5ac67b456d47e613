// Heroes to choose from stay where they are while the player chooses: nobody else comes to lie under his finger.
import type { Id } from '#gen/net';
import { sorted } from '../../utils/by.ts';

export class Places {
  readonly #at = new Map<Id | string, number>();
  /** In the order in which they were seen first; who has come since stands at the end. */
  keep<T>(list: readonly T[], key: (one: T) => Id | string): T[] {
    for (const one of list) if (!this.#at.has(key(one))) this.#at.set(key(one), this.#at.size);
    return sorted(list, (one) => this.#at.get(key(one)) ?? 0);
  }
  /** The next list is another one, or begins anew. */
  forget() {
    this.#at.clear();
  }
}
