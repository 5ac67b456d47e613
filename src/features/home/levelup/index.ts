// What a new level brings.
import { provide } from '#kit';
import { LayLvChange } from './LayLvChange.ts';

declare module '#refs' {
  interface Slots {
    /** What a won fight of the campaign gives. */
    LayFightZhengZhan: Panel;
  }
}
provide('s_LevUpMgr', LayLvChange.getMe);
