// Brings each fight record to the battlefield of its kind, and its result to whoever waits for that.
import type { pbFightResult, pbQueryFightResult } from '#gen/net';
import { TblIns } from '#gen/tables';
import {
  Cmd,
  type FightResult,
  FlowTextUtils,
  type FProcMgr,
  GlobalRef,
  InsMapType,
  LT,
  MapSwitchUtils,
  MgrCmn,
  once,
  playerValue,
  raise,
  row,
  send,
} from '#kit';

export type Query = Partial<pbQueryFightResult>;
type Handler = (result: FightResult, ins: TblIns) => void;
/** Their panels look at the map again when a record arrives. */
const LOOK: readonly number[] = [InsMapType.IMT_WuJing, InsMapType.IMT_Ta];
/** With these codes of a result the endless trial goes on, or its day is over; elsewhere all but 0 say that nothing is to be shown. */
const TRIAL: readonly number[] = [4, 5, 6];
/** No fight has ended. */
const NONE = 1;

export class MgrFightRec extends MgrCmn {
  static getMe = once(() => new MgrFightRec());
  m_FRFieldHandler = new Map<number, FProcMgr>();
  m_FRHandle = new Map<number, Handler[]>();
  /** By kind of battle, in the order of the requests: results that were asked for and have not come. */
  readonly #awaited = new Map<number, Query>();
  /** Kinds of the fights that are on; they go on without him when the page is closed. */
  readonly #on = playerValue<string>('fightsOn', '');
  /** Kinds that he has fought since the page was opened: the record of another one may have gone with the link. */
  readonly #kinds = new Set<number>();
  /** Results may wait that nobody has asked for. */
  #lost = false;
  override on = this.msgs({
    '7.11': (record) => this.ParseFightMsg(record),
    '7.13': (result) => this.FightRet(result),
    '2.47': () => {
      for (const query of this.#awaited.values()) send(Cmd.fightResult, query);
      for (const kind of this.#running) this.#kinds.add(kind);
      this.#lost = true;
      this.#askLost();
    },
  });

  RegFRLay(type: number, field: FProcMgr) {
    if (this.m_FRFieldHandler.has(type)) throw new Error(`${LT('战斗类型')}${type}${LT('重复注册')}`);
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

  ParseFightMsg(record: pbFightResult, replay = false) {
    const type = row(TblIns, record.insid)?.mapActType ?? 0;
    const platNames = type === InsMapType.IMT_Jingji;
    const skip = platNames && !replay && GlobalRef.s_RaceMgr.skip;
    this.m_FRFieldHandler.get(type)?.fight(record, { replay, platNames, ...(skip && { skip }) });
    if (LOOK.includes(type)) raise('UIE_MapChanged');
  }
  /** A fight begins whose result will be asked for. */
  begins(kind: number) {
    this.#running = [...new Set([...this.#running, kind])];
    this.#kinds.add(kind);
  }
  get #running() {
    return this.#on.val.split(',').filter(Boolean).map(Number);
  }
  set #running(kinds: readonly number[]) {
    this.#on.val = kinds.join();
  }
  askResult(type: number, query: Query) {
    this.#awaited.set(type, query);
    send(Cmd.fightResult, query);
  }
  /** One that still runs here asks by itself, and for those that were lost afterwards. */
  #askLost() {
    const runs = [...this.m_FRFieldHandler.values()].some(({ m_Fighting, watched }) => m_Fighting && !watched);
    if (!this.#lost || runs) return;
    this.#lost = false;
    const asked = [...this.#awaited.values()].map(({ fighttype }) => fighttype);
    for (const fighttype of this.#kinds) if (!asked.includes(fighttype)) send(Cmd.fightResult, { fighttype });
    this.#running = [];
  }
  FightRet(result: FightResult) {
    const { thecode } = result;
    const ins = result.insid ? row(TblIns, result.insid) : undefined;
    const [first = 0] = this.#awaited.keys();
    const type = ins?.mapActType ?? first; // a refusal names no fight, but answers what was asked first
    const asked = this.#awaited.get(type);
    this.#awaited.delete(type);
    const field = this.getFieldByType(type);
    this.#running = this.#running.filter((kind) => kind !== (ins?.combatType ?? asked?.fighttype));
    if (thecode === NONE && !asked) return;
    FlowTextUtils.StrErr('7.13', thecode);
    const goesOn = !thecode || (type === InsMapType.IMT_WuJing && TRIAL.includes(thecode));
    if (!goesOn && !field?.m_Fighting) field?.CloseRelativeLay(); // nobody is left on an empty field
    if (ins) for (const then of this.m_FRHandle.get(type) ?? []) then(result, ins);
    this.#askLost();
  }
}
