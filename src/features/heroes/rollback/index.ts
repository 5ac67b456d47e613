// What all ways of taking a hero back to an earlier star share: the picker, and the popup of what has come back.
import { provide } from '#kit';
import { MgrCardHuiTuiChoose } from './MgrCardHuiTuiChoose.ts';

declare module '#refs' {
  interface UiEvents {
    /** A line-up has changed. */
    formatrefresh: undefined;
  }
}
provide('MgrCardHuiTuiChoose', MgrCardHuiTuiChoose.getMe);
