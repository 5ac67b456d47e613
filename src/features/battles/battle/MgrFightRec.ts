// Brings each fight record to the battlefield of its kind, and its result to whoever waits for that.
import type { pbFightResult, pbQueryFightResult } from '#gen/net';
import { TblIns } from '#gen/tables';
import {
  Cmd,
  countStanding,
  type FightResult,
  FlowTextUtils,
  type FProcMgr,
  GlobalRef,
  InsMapType,
  LT,
  MapSwitchUtils,
  MgrCmn,
  once,
  raise,
  row,
  rows,
  send,
  watchHoldings,
} from '#kit';

export type Query = Partial<pbQueryFightResult>;
type Handler = (result: FightResult, ins: TblIns) => void;
/** Their panels look at the map again when a record arrives. */
const LOOK: readonly number[] = [InsMapType.IMT_WuJing, InsMapType.IMT_Ta];
/** With these codes of a result the endless trial goes on, or its day is over; elsewhere all but 0 say that nothing is to be shown. */
const TRIAL: readonly number[] = [4, 5, 6];
const ENDED = '断线前的战斗已经结束';
interface Asked {
  readonly query: Query;
  /** The fight that has ended here; none where a result may wait of which nobody knows. */
  readonly fight?: { readonly type: number; readonly changes: ReturnType<typeof watchHoldings> };
  /** The link broke before it was told: its prize may be there already. */
  readonly lost?: boolean;
}

export class MgrFightRec extends MgrCmn {
  static getMe = once(() => new MgrFightRec());
  m_FRFieldHandler = new Map<number, FProcMgr>();
  m_FRHandle = new Map<number, Handler[]>();
  /** Results that were asked for and have not come; the server answers in that order, but may say nothing where there is none. */
  #asked: readonly Asked[] = [];
  /** So many fights have had their result. */
  #ended = 0;
  override on = this.msgs({
    '7.11': (record) => this.ParseFightMsg(record),
    '7.13': (result) => this.FightRet(result),
    '2.47': () => this.#askLost(),
  });

  override MgrInit() {
    countStanding(() => String(this.#ended));
  }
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
  askResult(type: number, query: Query) {
    const isAsked = this.#asked.some(({ fight }) => fight?.type === type);
    this.#ask(isAsked ? { query } : { query, fight: { type, changes: watchHoldings() } });
  }
  #ask(asked: Asked) {
    this.#asked = [...this.#asked, asked];
    send(Cmd.fightResult, asked.query);
  }
  /** Fights may have ended whose record or result went with the link, or with the page. One that runs here asks by itself. */
  #askLost() {
    const ended = this.#asked.filter(({ fight }) => fight);
    const isKnown = ({ type, mode, m_Fighting, watched }: FProcMgr) =>
      mode.over || (m_Fighting && !watched) || ended.some(({ fight }) => fight?.type === type);
    const unknown = new Set<number>();
    const known = new Set(ended.map(({ query }) => query.fighttype)); // modes may share a kind of result
    for (const [type, field] of this.m_FRFieldHandler) {
      if (field.m_Fighting && !field.watched) known.add(field.m_InsLB?.combatType);
      if (isKnown(field)) continue;
      unknown.add(type);
      field.m_LastFight = undefined;
    }
    const kinds = new Set(
      rows(TblIns).flatMap(({ mapActType, combatType }) => (unknown.has(mapActType) && !known.has(combatType) && combatType) || []),
    );
    this.#asked = [];
    for (const asked of ended) this.#ask({ ...asked, lost: true });
    for (const fighttype of kinds) this.#ask({ query: { fighttype } });
  }
  FightRet(result: FightResult) {
    const { thecode } = result;
    const ins = result.insid ? row(TblIns, result.insid) : undefined;
    const at = ins ? this.#asked.findLastIndex(({ query }) => query.fighttype === ins.combatType) : 0; // a refusal names no fight
    const asked = this.#asked[at];
    this.#asked = this.#asked.slice(at + 1);
    const type = ins?.mapActType ?? asked?.fight?.type ?? 0;
    const goesOn = !thecode || (type === InsMapType.IMT_WuJing && TRIAL.includes(thecode));
    if (!goesOn && asked && !asked.fight) return; // there was none
    const field = this.getFieldByType(type);
    if (!thecode) this.#ended++;
    FlowTextUtils.StrErr('7.13', thecode);
    if (!goesOn && !field?.m_Fighting) field?.CloseRelativeLay(); // nobody is left on an empty field
    if (!goesOn && asked?.lost) this.#tellEnd(asked);
    if (ins) for (const then of this.m_FRHandle.get(type) ?? []) then(result, ins);
  }
  #tellEnd({ fight }: Asked) {
    const won = fight?.changes().won ?? [];
    if (won.length) GlobalRef.LayGotEasy.OpenLay(won, { desc: ENDED });
    else FlowTextUtils.message(ENDED);
  }
}
