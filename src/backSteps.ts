// The phone's back button, or a stroke from the edge of its screen, closes what is open in the game before it leaves the page.

import { showsSigns } from './address.ts';

/** So many steps back lead nowhere. Each finger lays them anew: browsers pass over those that were laid without one. */
const STEPS = 5;

export function takeBackSteps(back: () => void) {
  const at = () => Number(history.state?.steps ?? 0);
  let steps = at();
  const lay = () => {
    if (showsSigns()) return; // each step would keep them
    while (steps < STEPS) history.pushState({ ...history.state, steps: ++steps }, '');
  };
  addEventListener('pointerup', lay, true);
  addEventListener('popstate', () => {
    const before = steps;
    steps = at();
    if (steps < before) back();
  });
}
