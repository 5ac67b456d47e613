/*
 * Runs the back-step code against a small model of a tab's history, without a browser. `tab`
 * replaces the globals that code reads and returns the means to touch the page, go back and see
 * whether it was left.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { hideSigns, openingQuery } from './address.ts';
import { takeBackSteps } from './backSteps.ts';

/** The history of a tab in which the game was opened after another page. */
function tab(address: string) {
  const page = new EventTarget();
  const entries = [
    { state: null as unknown, address: 'https://before/' },
    { state: null as unknown, address },
  ];
  // Index of the current entry; 0 is the page before the game.
  let at = 1;
  const here = () => entries[at]!;
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('location', {
    get href() {
      return here().address;
    },
    get search() {
      return new URL(here().address).search;
    },
    hash: '',
  });
  vi.stubGlobal('history', {
    get state() {
      return here().state;
    },
    // `++at` runs first, so `entries[at - 1]` is the entry being left, whose address the new one
    // inherits. Everything after it is dropped, as in a browser.
    pushState: (state: unknown) => void entries.splice(++at, entries.length, { state, address: entries[at - 1]!.address }),
    replaceState: (state: unknown, _: string, to: string | URL) =>
      void (entries[at] = { state, address: String(new URL(to, here().address)) }),
  });
  onTestFinished(() => void vi.unstubAllGlobals());
  return {
    entries,
    left: () => at === 0,
    touch: () => page.dispatchEvent(new Event('pointerup')),
    back() {
      at--;
      page.dispatchEvent(new Event('popstate'));
    },
  };
}

test('a step back closes something in the game; whoever only goes back gets out of it', () => {
  const { left, touch, back } = tab('https://game.example/');
  const close = vi.fn();
  takeBackSteps(close);
  for (let n = 1; n < 20; n++) {
    touch();
    back();
    expect([close.mock.calls.length, left()]).toEqual([n, false]);
  }
  // Four steps remain after the loop, so the fifth step back leaves.
  for (let n = 0; n < 10 && !left(); n++) back();
  expect(left()).toBe(true);
});

test('no step back has the sign by which the platform knows the player; the page has it when it is loaded anew', () => {
  const { entries, touch, back } = tab('https://host/?username=a&sign=SECRET');
  takeBackSteps(() => {});
  touch(); // while the channel still signs him in
  hideSigns();
  touch();
  back();
  // The page before, the game's page and five steps. The first touch lays none, as the sign is
  // still showing.
  expect([entries.length, new Set(entries.slice(1).map((entry) => entry.address))]).toEqual([7, new Set(['https://host/?username=a'])]);
  expect(openingQuery()).toBe('?username=a&sign=SECRET');
});
