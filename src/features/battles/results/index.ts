// What follows a battle: victory, defeat, and who did what.
import { type IconRecord, LayJieSuan2, provide } from '#kit';
import { LayFightFail } from './LayFightFail.ts';
import { type FightOfSet, MgrFightStatic } from './MgrFightStatic.ts';

declare module '#refs' {
  interface Slots {
    LayFightFail: LayFightFail;
    LayJieSuan2: LayJieSuan2;
  }
  interface LayFightFail {
    OpenLay(type: number, ins?: number): void;
    WujingCrossDay(): void;
  }
  interface LayJieSuan2 {
    OpenLay(info: { rwds: readonly IconRecord[] }, type: number, showText?: boolean, ins?: number): void;
  }
  interface MgrFightStatic {
    showStatisticses(fights: readonly FightOfSet[]): void;
  }
  // needed of others
  interface s_HDEntry {
    checkFg(on: boolean): void;
  }
}
provide('LayFightFail', LayFightFail.getMe);
provide('LayJieSuan2', LayJieSuan2.getMe);
provide('MgrFightStatic', MgrFightStatic.getMe);
