/*
 * Plays a browser tab with stubbed globals, so that steps back can be tested without a page. The
 * stubbed location reads from the same list of entries that the stubbed history writes, and one
 * event target carries both taps and steps back.
 */
import { expect, test, vi } from 'vitest';
import { hideSigns, openingQuery } from '../src/address.ts';
import { takeBackSteps } from '../src/backSteps.ts';

/** The history of a tab in which the game was opened. */
function tab(address: string) {
  const page = new EventTarget();
  const entries = [{ state: null as unknown, address }];
  let at = 0;
  const entry = (state: unknown, address: string | URL = entries[at]!.address) => ({ state, address: String(address) });
  // Bound, because code that calls addEventListener as a bare global gives it no event target of
  // its own.
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('location', {
    get href() {
      return entries[at]!.address;
    },
    get search() {
      return new URL(entries[at]!.address).search;
    },
    hash: '',
  });
  vi.stubGlobal('history', {
    get state() {
      return entries[at]!.state;
    },
    pushState(state: unknown) {
      // As in a browser, a push drops all entries ahead: at 1 of 4 entries, it leaves 3.
      entries.splice(at + 1, entries.length, entry(state));
      at++;
    },
    replaceState: (state: unknown, _: string, to: string | URL) => void (entries[at] = entry(state, new URL(to, entries[at]!.address))),
  });
  return {
    entries,
    touch: () => page.dispatchEvent(new Event('pointerup')),
    back() {
      // Only the position moves. The entry that was left stays in the list until a push cuts it
      // off.
      at--;
      page.dispatchEvent(new Event('popstate'));
    },
  };
}

test('steps back close what is open, and none of them has the sign by which the platform knows the player', () => {
  const { entries, touch, back } = tab('https://host/?username=a&sign=SECRET');
  const closes = vi.fn();
  takeBackSteps(closes);
  touch(); // while the channel still signs him in
  hideSigns();
  touch();
  back();
  expect([closes.mock.calls.length, entries.length, new Set(entries.map((entry) => entry.address))]).toEqual([
    1,
    6,
    new Set(['https://host/?username=a']),
  ]);
  // The location has lost the sign by now, so the full query cannot come from there.
  expect(openingQuery()).toBe('?username=a&sign=SECRET'); // when the page is loaded anew there
  vi.unstubAllGlobals();
});
