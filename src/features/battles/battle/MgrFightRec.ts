// Brings each fight record to the battlefield of its kind, and its result to whoever waits for that.
import type { pbFightResult, pbQueryFightResult } from '#gen/net';
import { TblIns } from '#gen/tables';
import {
  type FightResult,
  FlowTextUtils,
  type FProcMgr,
  GlobalRef,
  InsMapType,
  LT,
  logger,
  MapSwitchUtils,
  MgrCmn,
  once,
  raise,
  row,
  send,
} from '#kit';

export type Query = Partial<pbQueryFightResult>;
type Handler = (result: FightResult, ins: TblIns) => void;
/** Their panels look at the map again when a record arrives. */
const LOOK: readonly number[] = [InsMapType.IMT_WuJing, InsMapType.IMT_Ta];

export class MgrFightRec extends MgrCmn {
  static getMe = once(() => new MgrFightRec());
  m_FRFieldHandler = new Map<number, FProcMgr>();
  m_FRHandle = new Map<number, Handler[]>();
  /** The request for a result that has not come; `repeated` after the link was lost. */
  #awaited: { query: Query; repeated: boolean } | undefined;
  override on = this.msgs({
    '7.11': (record) => this.ParseFightMsg(record),
    '7.13': (result) => this.FightRet(result),
    '2.47': () => this.#awaited && this.askResult(this.#awaited.query, true),
  });

  RegFRLay(type: number, field: FProcMgr) {
    if (this.m_FRFieldHandler.has(type)) throw new Error(`${LT(101290)}${type}${LT(100548)}`);
    this.m_FRFieldHandler.set(type, field);
  }
  RegHandler(type: number, owner: object, then: Handler) {
    const all = this.m_FRHandle.get(type) ?? [];
    this.m_FRHandle.set(type, [...all, then.bind(owner)]);
  }
  getFieldByType(type: number) {
    return this.m_FRFieldHandler.get(type);
  }
  /** The battlefield on which the player is. */
  get CurFightLay() {
    return this.m_FRFieldHandler.get(MapSwitchUtils.mapActID);
  }

  ParseFightMsg(record: pbFightResult, replay = false, video = 0) {
    const ins = row(TblIns, record.insid),
      type = ins?.mapActType ?? 0,
      field = this.m_FRFieldHandler.get(type);
    if (!ins || !field) return;
    field.CheckPlayEnd();
    field.SetFight(record, ins, { replay, platNames: type === InsMapType.IMT_Jingji, video });
    const { rounds = [] } = record,
      skips = type === InsMapType.IMT_Jingji && !replay && GlobalRef.s_RaceMgr?.skip;
    if (!rounds.length) logger.error(`${LT(101291)} ${record.insid}`);
    if (skips || field.SkipFight || !rounds.length) field.CheckPlayEnd(true);
    else {
      if (field.OpenWhenGetMsg || !field.view) GlobalRef.s_FunEntry?.Turn2Combat(field);
      if (!field.m_Fighting) field.Play(); // opening starts it, but it may have been open already
    }
    if (LOOK.includes(type)) raise('UIE_MapChanged');
  }
  askResult(query: Query, repeated = false) {
    this.#awaited = { query, repeated };
    send('7.12', query);
  }
  FightRet(result: FightResult) {
    const field = this.CurFightLay;
    // the server knows the fight no more: nobody is left on an empty field
    if (result.thecode && this.#awaited?.repeated && !field?.m_Fighting) field?.CloseRelativeLay();
    this.#awaited = undefined;
    FlowTextUtils.StrErr('7.13', result.thecode);
    const ins = row(TblIns, result.insid);
    if (ins) for (const then of this.m_FRHandle.get(ins.mapActType) ?? []) then(result, ins);
  }
}
