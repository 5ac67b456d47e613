// The signed-in player, as every feature reads it.
import type { CmdIn, Id } from '#gen/net';
import { TblQuanju, type TblVIP } from '#gen/tables';
import { GlobalRef } from '#refs';
import { row } from '../tables/rows.ts';
import { Container, ContBag } from './container/Container.ts';
import { LoginDefine } from './logon/LoginDefine.ts';
import { RecordWealth } from './RecordWealth.ts';
import { RecordRole } from './role/RecordCret.ts';
import { serverTime } from './serverTime.ts';

/** The player's record. The server's messages change it, screens read it. */
export class RecordData {
  readonly role = new RecordRole();
  readonly CoinRes = new RecordWealth();
  readonly GetBag = new ContBag();
  readonly Vault = new Container();
  /** What treasure hunts have found, until it is taken out. */
  readonly treasure = new ContBag(1000);
  /** Resources without a kind of wealth, by resource. */
  readonly coinCotainer = new Map<number, number>();
  /** Heroes ever obtained, by their star. */
  #cardStars = new Map<number, number>();

  Only64ID: Id = 0;
  /** The platform and the zone that the role was made on. */
  PlatStr: { platform: string; zoneid: number } | undefined;
  PlatFormID = 0;
  /** Whether the server was merged with others, and when that last happened. */
  IsHefu = false;
  HefuTime = 0;
  /** The row of the player's VIP level. */
  GetVipLB: TblVIP | undefined;
  /** The attributes and the power that the server told last. */
  Ability: Partial<CmdIn['2.10']> = {};
  WorldLevel = 0;
  /** Stage of the main road that the player has come to. */
  NowStageId = 0;
  /** Room for heroes, and how often it was enlarged. */
  BagSize = 0;
  BagBuyTime = 0;
  /** Age of the role in days. */
  CreateRole = 0;
  /** How often the role was renamed. */
  ReNameTime = 0;
  /** Whether touching gold gives more just now. */
  ActPGoldOpen = false;
  /** Who was worshipped today, in the arena and among the champions. */
  arenaWorT = 0;
  CSGJSWorT = 0;
  /** What was paid ever and today, in premium currency: `YB_RATE` for each unit of money. */
  readonly ReChargeData = { Total: 0, Today: 0, YB_RATE: 10 };
  /** What counts towards the next VIP level; as a rule, what was paid. */
  VipExp: number | undefined;

  constructor() {
    serverTime.reset();
  }
  get name() {
    return LoginDefine.s_LoginRoleStr;
  }
  /** 1 for a man. */
  get sex() {
    return this.role.feature?.sex ?? 0;
  }
  get VipLev() {
    return this.role.feature?.VIPLevel ?? 0;
  }
  /** Empty for a player without a guild. */
  get MyClanName() {
    return GlobalRef.ClanDataMgr?.ClanName ?? '';
  }
  MyLev() {
    return this.CoinRes.Lev;
  }
  /** Power of the main line-up. */
  GetFScore() {
    return this.Ability.FightScore ?? 0;
  }
  UpdateStarDic(infos: CmdIn['28.34']['infos']) {
    this.#cardStars = new Map(infos.map((i) => [i.itemid, i.itemcount]));
  }
  GetCardStarNum(star: number) {
    return this.#cardStars.get(star) ?? 0;
  }
  /** Server time in seconds, with a fraction. */
  get SvrSecs() {
    return serverTime.now;
  }
  /** 1 on the first day of the server. */
  get SvrOpenDay() {
    return serverTime.openDay;
  }
  /** The server's date as a number; it changes at midnight there. */
  get dayNumber() {
    return serverTime.dayNumber;
  }
  /** The same of another moment, in seconds. */
  dayNumberOf(secs: number) {
    return serverTime.dayNumberOf(secs);
  }
  /** Seconds since midnight there. */
  get dayPassSec() {
    return serverTime.dayPassSec;
  }
  /** Milliseconds for which the server has been running. */
  get SvrRunedTime() {
    return serverTime.running.value;
  }
  get SvrOpenTime() {
    return serverTime.opened;
  }
}
export let GlobalData = new RecordData();
/** A record that knows nothing yet, for a fresh start. */
export function newRecord() {
  GlobalData = new RecordData();
}
/** Values that the game's designers turn, by number. */
export const GlobalID = {
  getVal: (id: number) => row(TblQuanju, id)?.value ?? 0,
  getStrVal: (id: number) => row(TblQuanju, id)?.strValue ?? '',
  /** Nothing where nobody has given it: there is no price, then, and no item. */
  given: (id: number) => row(TblQuanju, id)?.value,
  /** A limit that nobody has given is none. */
  limit: (id: number) => GlobalID.given(id) ?? Number.POSITIVE_INFINITY,
  /** `3/10`, or `3` where there is no limit. */
  ofLimit: (count: number, id: number) => [count, GlobalID.given(id) ?? []].flat().join('/'),
};
