// Which managers of the first bundle are replaced by those of this one.
import type { Once } from '../frame/once.ts';

const places: (() => void)[] = [];

export const SysRef = {
  /** Declares that `make` gives the one instance from now on, to all who ask for it. */
  set<T extends object>(getMe: Once<T>, make: () => T) {
    places.push(() => getMe.use(make));
  },
  /** Runs before any manager is made. */
  init() {
    for (const put of places) put();
  },
};
