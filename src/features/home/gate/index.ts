// Tells every screen what is open to the player.
import { provide } from '#kit';
import { MgrFunOpen } from './MgrFunOpen.ts';

declare module '#refs' {
  interface UiEvents {
    /** Something that functions wait for has changed, and has no event of its own: the highest star of a hero, for one. */
    glevChange: undefined;
  }
}
provide('s_FOpen', MgrFunOpen.getMe);
