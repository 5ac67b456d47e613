// Battles: the records of fights, the fields on which they are seen, and what follows.
import type { TblIns } from '#gen/tables';
import { type IdCount, provide } from '#kit';
import './cells.ts';
import { FightLay } from './FightLay.ts';
import type { FightRecord, FightResult, FProcMgr } from './FProcMgr.ts';
import { MgrFightRec } from './MgrFightRec.ts';

declare module '#refs' {
  interface Slots {
    s_FightFieldMgr: FightLay;
    s_Video: s_Video;
    LayFightFail: LayFightFail;
    LayJieSuan2: LayJieSuan2;
  }
  interface s_HandleFight {
    RegFRLay(type: number, field: FProcMgr): void;
    /** `then` hears the result of each fight of that kind. */
    RegHandler(type: number, owner: object, then: (result: FightResult, ins: TblIns) => void): void;
    getFieldByType(type: number): FProcMgr | undefined;
    ParseFightMsg(record: FightRecord, replay?: boolean, operation?: number): void;
  }
  interface s_Combat {
    /** The player gave the running fight up. */
    disContinue: boolean;
    /** Its controls hide while a fight loads. */
    hideWLoading: boolean;
    /** Up to this level the loading screen stays for a while. */
    readonly fakeLoadingLev: number;
    UpdateTarHP(now: number, total: number): void;
    DrawTotDmg(): void;
  }
  interface LayFightFail {
    OpenLay(type: number, ins?: number): void;
  }
  interface LayJieSuan2 {
    OpenLay(info: { rwds: IdCount[] }, type: number, ins?: number): void;
  }
  // needed of others
  interface s_Video {
    ExecVideo(operation: number): void;
  }
}
provide('s_HandleFight', MgrFightRec.getMe);
provide('s_FightFieldMgr', FightLay.getMe);
