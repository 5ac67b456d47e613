// Rewards for time online, as the battle screen offers them.
import type { TabkeOnlineRwd } from '#gen/tables';
import { provide } from '#kit';
import { MgrOnlineRwd } from './MgrOnlineRwd.ts';
import './OnlineRwdCell.ts';

declare module '#refs' {
  interface Slots {
    p_OnlineRwd: p_OnlineRwd;
    s_Fight5: s_Fight5;
  }
  interface p_OnlineRwd extends Panel {
    getrwdList(): { tpl: readonly TabkeOnlineRwd[]; gotArr: readonly number[] };
    OnlineTimeMS(): number;
    canShow(): boolean;
  }
  // needed of others
  interface s_Fight5 extends Panel {
    /** Shows the next reward anew. */
    DrawOnlineRwd(): void;
  }
}
provide('p_OnlineRwd', MgrOnlineRwd.getMe);
