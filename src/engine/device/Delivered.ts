// Pictures from the resource host, each held as long as something shows it.
import { clock } from '../clock.ts';
import type { Bitmap, Loader } from '../device.ts';

interface Held {
  bitmap?: Bitmap;
  /** Those who show it, and how they hear that it has come. */
  owners: Map<object, (bitmap: Bitmap) => void>;
  cancel: () => void;
}
/** A new density has everything dropped and held again: nothing is to load anew for that. */
const LINGER = 1000;
/** How long a picture that failed is not asked for again. */
const REST = 60_000;

export class Delivered {
  #held = new Map<string, Held>();
  #missing = new Map<string, number>();
  constructor(readonly loader: Pick<Loader, 'load'>) {}
  /** The picture, or nothing yet: then `arrived` runs when it comes. One that fails never does. */
  hold(path: string, owner: object, arrived: (bitmap: Bitmap) => void): Bitmap | undefined {
    const held = this.#held.get(path) ?? this.#ask(path);
    held.owners.set(owner, arrived);
    return held.bitmap;
  }
  /** What nobody wants any more is given up at once, if it is still on its way. */
  drop(path: string, owner: object) {
    const held = this.#held.get(path);
    if (!held?.owners.delete(owner) || held.owners.size) return;
    const forget = () => {
      if (held.owners.size) return;
      held.cancel();
      this.#held.delete(path);
    };
    if (held.bitmap) clock.once(LINGER, held, forget);
    else forget();
  }
  #ask(path: string) {
    const held: Held = { owners: new Map(), cancel: () => {} };
    this.#held.set(path, held);
    if (clock.now < (this.#missing.get(path) ?? Number.NEGATIVE_INFINITY)) return held;
    held.cancel = this.loader.load(path, 'picture', (bitmap) => {
      if (!bitmap) return void this.#missing.set(path, clock.now + REST);
      held.bitmap = bitmap;
      for (const arrived of held.owners.values()) arrived(bitmap);
    });
    return held;
  }
}
