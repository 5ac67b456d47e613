// Tells every screen what is open to the player.
import { provide } from '#kit';
import { MgrFunOpen } from './MgrFunOpen.ts';

declare module '#refs' {
  interface Slots {
    f_FunPre: f_FunPre;
  }
  interface s_FOpen {
    FunOK(fun: number): boolean;
    LayCanOpen(fun: number, tip?: boolean): boolean;
    OpenDesc(fun: number): string;
    /** The tutorial has nothing more to show: a guide that waited may start. */
    ChkSysGuideAwaitting(): void;
  }
  interface UiEvents {
    /** Something that functions wait for has changed, and has no event of its own: the world level, for one. */
    glevChange: undefined;
  }
  // needed of others
  interface s_YinDao {
    readonly NowGuide: RunningGuide | undefined;
  }
  interface RunningGuide {
    readonly IsSysGuide: boolean;
  }
  interface f_FunPre {
    /** What is still closed may have changed. */
    updateShowList(): void;
  }
}
provide('s_FOpen', MgrFunOpen.getMe);
