// What follows a battle: victory, defeat, and who did what.

import type { FightRecord } from '#kit';
import { type IdCount, provide } from '#kit';
import { MgrFightStatic } from './MgrFightStatic.ts';
import { LayFightFail, LayJieSuan2 } from './results.ts';

declare module '#refs' {
  interface Slots {
    LayFightFail: LayFightFail;
    LayJieSuan2: LayJieSuan2;
    MgrFightStatic: MgrFightStatic;
  }
  interface LayFightFail {
    OpenLay(type: number, ins?: number): void;
    WujingCrossDay(): void;
  }
  interface LayJieSuan2 {
    OpenLay(info: { rwds: readonly IdCount[] }, type: number, ins?: number): void;
  }
  // Whoever comes through the slots sees the methods declared in these interfaces, not the whole
  // class: showStatisticses is not among those listed here. A changed signature in a class has to
  // be changed here as well.
  interface MgrFightStatic {
    OpenStatic(record: FightRecord): void;
  }
}
provide('LayFightFail', LayFightFail.getMe);
provide('LayJieSuan2', LayJieSuan2.getMe);
provide('MgrFightStatic', MgrFightStatic.getMe);
