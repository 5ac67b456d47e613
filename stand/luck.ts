// Chance on the stand-in server: everything has its turn as often as its weight says.
import type { IdCount } from '../src/tables/rows.ts';
import type { Me } from './feature.ts';
import { people } from './people.ts';

/** The golden ratio: its multiples are spread evenly. */
const STRIDE = 0.618034;

export class Luck {
  #at = 0;
  /** From 0 to 1. */
  next() {
    this.#at = (this.#at + STRIDE) % 1;
    return this.#at;
  }
  /** `weight` tells how likely each is, beside the others. */
  pick<T extends { readonly weight: number }>(all: readonly T[]): T {
    let left = this.next() * all.reduce((sum, { weight }) => sum + weight, 0);
    return all.find(({ weight }) => (left -= weight) < 0) ?? all.at(-1)!;
  }
}
/** What others have won of late. */
export const wonByOthers = (me: Me, prizes: readonly IdCount[]) =>
  me
    .of(people)
    .neighbours.slice(0, 12)
    .map(({ name: playername }, n) => {
      const { id, cnt } = prizes[n % prizes.length]!;
      return { logtime: me.now - 900 * (n + 1), itemid: id, itemnum: cnt, playername };
    });
/** The same for the player himself. */
export const won = (me: Me, { id, cnt }: IdCount) => ({ logtime: me.now, itemid: id, itemnum: cnt, playername: me.who.name });
