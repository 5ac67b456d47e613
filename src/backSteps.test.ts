import { expect, onTestFinished, test, vi } from 'vitest';
import { takeBackSteps } from './backSteps.ts';

test('a step back closes something in the game; whoever only goes back gets out of it', () => {
  const browser = new EventTarget();
  const states: unknown[] = ['the page before', null];
  const history = {
    get state() {
      return states.at(-1);
    },
    pushState: (state: unknown) => void states.push(state),
    back() {
      states.pop();
      browser.dispatchEvent(new Event('popstate'));
    },
  };
  vi.stubGlobal('history', history);
  vi.stubGlobal('location', new URL('https://game.example/'));
  vi.stubGlobal('addEventListener', browser.addEventListener.bind(browser));
  onTestFinished(() => void vi.unstubAllGlobals());
  const close = vi.fn();
  takeBackSteps(close);
  for (let n = 1; n < 20; n++) {
    browser.dispatchEvent(new Event('pointerup'));
    history.back();
    expect([close.mock.calls.length, states.length > 2]).toEqual([n, true]);
  }
  for (let n = 0; n < 10 && states.length > 1; n++) history.back();
  expect(states).toEqual(['the page before']);
});
