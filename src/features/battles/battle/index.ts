// Battles: each record finds the field of its kind, and each result whoever waits for it.
import type { TblIns } from '#gen/tables';
import { type FightRecord, type FightResult, type FProcMgr, provide } from '#kit';
import { MgrFightRec, type Query } from './MgrFightRec.ts';

declare module '#refs' {
  interface s_HandleFight {
    RegFRLay(type: number, field: FProcMgr): void;
    /** `then` hears the result of each fight of that kind. */
    RegHandler(type: number, owner: object, then: (result: FightResult, ins: TblIns) => void): void;
    getFieldByType(type: number): FProcMgr | undefined;
    ParseFightMsg(record: FightRecord, replay?: boolean, operation?: number): void;
    askResult(query: Query): void;
  }
}
provide('s_HandleFight', MgrFightRec.getMe);
