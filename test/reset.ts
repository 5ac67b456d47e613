// What lives on between the tests of one file.
import { clock } from '../src/engine/clock.ts';
import { hub } from '../src/frame/hub.ts';
import { forgetAll } from '../src/frame/once.ts';

/** Ends single instances, timers and listeners, and what modules have named to `onForget`: open views, red dots, held files. */
export function resetAll() {
  forgetAll();
  clock.reset();
  hub.reset();
}
