// What things tell of themselves, and how others hear it.
import { attempt } from './faults.ts';

export class Emitter<Events> {
  #heard: Map<keyof Events, Set<(body: never) => void>> | undefined;

  /** Has `run` hear of an event; the function returned ends that. */
  on<E extends keyof Events>(event: E, run: (body: Events[E]) => void): () => void {
    this.#heard ??= new Map();
    const all = this.#heard.get(event) ?? new Set();
    this.#heard.set(event, all.add(run));
    return () => void all.delete(run);
  }
  emit<E extends keyof Events>(event: E, ...[body]: Events[E] extends undefined ? [] : [Events[E]]) {
    const all = this.#heard?.get(event);
    if (all?.size) for (const run of [...all]) attempt(() => run(body as never));
  }
  hears(event: keyof Events) {
    return Boolean(this.#heard?.get(event)?.size);
  }
  /** Nobody hears of it any more. */
  mute() {
    this.#heard = undefined;
  }
}
