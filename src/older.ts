// What browsers of before 2024 lack of all that the game uses. It runs before the rest of the program.
function fill(on: object, what: Readonly<Record<string, (...given: never[]) => unknown>>) {
  for (const [name, value] of Object.entries(what))
    if (!(name in on)) Object.defineProperty(on, name, { value, writable: true, configurable: true });
}
type List = readonly unknown[];
fill(Array.prototype, {
  toReversed(this: List) {
    return [...this].reverse();
  },
  toSorted(this: List, order: (a: unknown, b: unknown) => number) {
    return [...this].sort(order);
  },
  with(this: List, index: number, value: unknown) {
    const copy = [...this];
    copy[index < 0 ? index + copy.length : index] = value;
    return copy;
  },
});
fill(AbortSignal, {
  timeout(ms: number) {
    const patience = new AbortController();
    setTimeout(() => patience.abort(new DOMException('it took too long', 'TimeoutError')), ms);
    return patience.signal;
  },
});
fill(URL, {
  canParse(address: string) {
    try {
      return Boolean(new URL(address));
    } catch {
      return false;
    }
  },
});
/** Nothing can be read or drawn: the page says what to do. */
export const isTooOld = () => !('DecompressionStream' in globalThis && 'roundRect' in CanvasRenderingContext2D.prototype);
