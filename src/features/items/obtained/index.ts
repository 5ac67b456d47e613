// Who tells the player what he has won.
import { type Entry, type IconRecord, LayGotItm, provide, type Winning } from '#kit';
import { LayGotEasy } from './LayGotEasy.ts';
import { TipBagFull } from './TipBagFull.ts';
import { TipsCPChange } from './TipsCPChange.ts';

declare module '#refs' {
  interface Slots {
    LayGotEasy: LayGotEasy;
    LayGotItm: LayGotItm;
    TipBagFull: TipBagFull;
    TipsCPChange: TipsCPChange;
  }
  interface Popup {
    readonly isOpen: boolean;
    OpenLay(items: readonly Entry[], how?: Winning): void;
    /** Until it is let go, what was won waits. */
    asyncWait(lock?: boolean): void;
    setCloseFunc(closed: () => void): void;
  }
  interface LayGotEasy extends Popup {}
  interface LayGotItm extends Popup {}
  interface TipBagFull {
    open(items: readonly IconRecord[]): void;
  }
}
provide('LayGotEasy', LayGotEasy.getMe);
provide('LayGotItm', LayGotItm.getMe);
provide('TipBagFull', TipBagFull.getMe);
provide('TipsCPChange', TipsCPChange.getMe);
