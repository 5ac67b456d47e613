// Battles: the records of fights, and the fields on which they are seen.
import type { TblIns } from '#gen/tables';
import { provide } from '#kit';
import './cells.ts';
import type { FightRecord, FightResult, FProcMgr } from './FProcMgr.ts';
import { MgrFightRec } from './MgrFightRec.ts';

declare module '#refs' {
  interface Slots {
    s_Video: s_Video;
    LayCampAbi: LayCampAbi;
  }
  interface s_HandleFight {
    RegFRLay(type: number, field: FProcMgr): void;
    /** `then` hears the result of each fight of that kind. */
    RegHandler(type: number, owner: object, then: (result: FightResult, ins: TblIns) => void): void;
    getFieldByType(type: number): FProcMgr | undefined;
    ParseFightMsg(record: FightRecord, replay?: boolean, operation?: number): void;
  }
  // needed of others
  interface s_Video {
    ExecVideo(operation: number): void;
  }
  interface LayCampAbi {
    /** What the camps of a line-up give it. */
    OpenLay(camps: readonly number[]): void;
  }
}
provide('s_HandleFight', MgrFightRec.getMe);
