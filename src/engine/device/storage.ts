// What stays on this device between visits.
import type { Storage } from '../device.ts';

/** Ids too big for a number are kept as `{ bigint: "…" }`. */
const keep = (_: string, value: unknown) => (typeof value === 'bigint' ? { bigint: String(value) } : value);
const restore = (_: string, value: { bigint?: unknown } | null) => (typeof value?.bigint === 'string' ? BigInt(value.bigint) : value);

/** Keeps values as JSON. A browser may refuse to store: then they live as long as the page. */
export class KeptJson implements Storage {
  #unkept = new Map<string, string>();
  constructor(readonly store: () => Pick<globalThis.Storage, 'getItem' | 'setItem' | 'removeItem'>) {}
  get(key: string): unknown {
    try {
      return JSON.parse(this.#unkept.get(key) ?? this.store().getItem(key) ?? 'null', restore) ?? undefined;
    } catch {
      return undefined; // not ours, or damaged
    }
  }
  set(key: string, value: unknown) {
    const text = JSON.stringify(value, keep) ?? 'null';
    try {
      this.store().setItem(key, text);
      this.#unkept.delete(key);
    } catch {
      this.#unkept.set(key, text);
    }
  }
  remove(key: string) {
    this.#unkept.delete(key);
    try {
      this.store().removeItem(key);
    } catch {}
  }
}
