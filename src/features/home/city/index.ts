import { provide } from '#kit';
import { MgrActEntry } from './MgrActEntry.ts';
import { MgrDiLan } from './MgrDiLan.ts';

declare module '#refs' {
  interface UiEvents {
    /** The home screen stands: panels that belong on it can come. */
    HomeReady: undefined;
    /** Payments have become possible, or no longer are. */
    canPayChange: undefined;
  }
}
provide('s_HDEntry', MgrActEntry.getMe);
provide('s_FunEntry', MgrDiLan.getMe);
