// What the client knows of the supply escort: the player's own, the carts on the road, and what is in force there.
import { globals } from '#gen/globals';
import type { Id, pbEscortBuff, pbEscortSimpleInfo } from '#gen/net';
import { TblEscort, TplEscortBuff } from '#gen/tables';
import {
  askOnce,
  Cmd,
  type CmdIn,
  type CmdOut,
  type Draft,
  GlobalData,
  GlobalID,
  getHour,
  HOUR,
  type IdCount,
  once,
  QualityDefine,
  row,
  rows,
  sendOnce,
  type TextName,
  weekdayOf,
} from '#kit';

export const Ask = { refresh: 0, start: 1, rob: 2, hurry: 3, detail: 4, carts: 5, records: 6, claim: 7 } as const;
// ~ buff of "31.127" that halves what robbers get: 3
export const Buff = { window: 1, speed: 2, halfLoot: 3, protection: 5 } as const;
/** The player's own, before it leaves: nobody sends it while its quality may change, nor changes that as it leaves. */
export const OWN_CART = 'cart';
/** These only look at something. The details of a cart are asked behind a veil: the player robs the one that he sees. */
const LOOKS: readonly number[] = [Ask.carts, Ask.records];
/** What of these is asked for one at a time. */
const NAMES: Readonly<Record<number, string>> = { [Ask.refresh]: OWN_CART, [Ask.start]: OWN_CART, [Ask.rob]: 'fight' };
/** Global value: how often a day. */
export const ESCORTS = 514;
export const TOP = 5;
/** The picture that names a quality, from 1. */
export const qualityMark = (quality: number) => QualityDefine.getTitleImgRes(quality - 1);

/** Whether the time is on in which escorts bring more: all day at weekends, else for some hours. */
export function limitedTime(secs: number) {
  const { beginTime = [], dureTime = 0 } = row(TplEscortBuff, { id: Buff.window }) ?? {};
  const weekend = isWeekend(secs);
  const hours = beginTime.some(([from = 0]) => (getHour(secs) - from + 24) % 24 < dureTime / HOUR);
  return { weekend, open: weekend || hours };
}
const isWeekend = (secs: number) => [0, 6].includes(weekdayOf(secs));

/** Some are in force without an end. */
const inForce = ({ endtick }: pbEscortBuff) => !endtick || endtick > GlobalData.SvrSecs;

class Escort {
  info: CmdIn['31.122'] | undefined;
  /** By their owners. */
  cars = new Map<Id, pbEscortSimpleInfo>();
  buffs: readonly pbEscortBuff[] = [];
  /** How often the player's cart was robbed. */
  robbed = 0;
  /** Of the cart that was looked at last; its loot is shown again when a robbery was won. */
  tpl: TblEscort | undefined;
  /** Whom the player has asked to guard his cart. */
  helper = '';
  /** The player's cart has left, and may not be among those that the server tells of yet. */
  #sent: pbEscortSimpleInfo | undefined;

  /** How often the player had robbed, and the cart was robbed, when he last set out to do it. */
  #before = { robberies: 0, ofCart: 0 };

  ask(opttype: number, more: Omit<Draft<CmdOut['31.119']>, 'opttype'> = {}) {
    if (opttype === Ask.rob)
      this.#before = {
        robberies: this.info?.dailyescortrobcount ?? 0,
        ofCart: this.cars.get(more.targetonlyid ?? 0)?.robbedcount ?? 0,
      };
    const request = { opttype, selfonlyid: this.info?.playeronlydid ?? 0, ...more };
    return (LOOKS.includes(opttype) ? askOnce : sendOnce)(Cmd.escort, request, NAMES[opttype]);
  }
  /** He has won; the server may have told the new counts already. */
  countRobbery(owner: Id) {
    const { info } = this;
    const cart = this.cars.get(owner);
    if (info) info.dailyescortrobcount = Math.max(info.dailyescortrobcount, this.#before.robberies + 1);
    if (cart) cart.robbedcount = Math.max(cart.robbedcount, this.#before.ofCart + 1);
  }
  setOut() {
    const { Only64ID: playeronlyid, name: playername, MyClanName: clanname, SvrSecs: now } = GlobalData;
    const { quality } = this;
    const arrives = this.info?.curescortendtick || Math.round(now) + (row(TblEscort, { quality })?.taskTime ?? 0);
    this.robbed = 0;
    this.#sent = {
      playeronlyid,
      playername,
      clanname,
      quality,
      assistname: this.helper,
      escortendtick: arrives,
      protectendtick: 0,
      robbedcount: 0,
      mulnum: 0,
      headid: 0,
      headframeid: 0,
      playerlev: 0,
      playerviplev: 0,
      fightscore: 0,
      assistfightscore: 0,
    };
  }
  /** The player's cart has arrived. */
  arrive() {
    this.#sent = undefined;
  }
  see(infos: readonly pbEscortSimpleInfo[]) {
    if (infos.some(({ playeronlyid }) => playeronlyid === GlobalData.Only64ID)) this.#sent = undefined;
    this.cars = new Map([...(this.#sent ? [this.#sent] : []), ...infos].map((car) => [car.playeronlyid, car]));
    this.robbed = this.own?.robbedcount ?? this.robbed;
  }
  get left() {
    return Math.max(0, GlobalID.getVal(ESCORTS) - (this.info?.dailyescortcount ?? 0));
  }
  get robberiesLeft() {
    return Math.max(0, GlobalID.limit(globals.robberies) - (this.info?.dailyescortrobcount ?? 0));
  }
  robbableTimes({ robbedcount }: pbEscortSimpleInfo) {
    return Math.max(0, GlobalID.limit(globals.cartRobberies) - robbedcount);
  }
  /** That of the player's cart, or the one that he would send now; 0 while nothing is known. */
  get quality() {
    return this.info ? this.info.curescortqua || this.info.currefreshqua : 0;
  }
  get own() {
    return this.cars.get(GlobalData.Only64ID);
  }
  /** If it is in force. */
  buff(id: number) {
    return this.buffs.find((one) => one.buffid === id && inForce(one));
  }
  has(buff: number) {
    return this.buff(buff) !== undefined;
  }
  /** What a robbery takes from such a cart. */
  lootOf(tpl: TblEscort | undefined): readonly IdCount[] {
    return (this.has(Buff.halfLoot) ? tpl?.lootItem2 : tpl?.lootItem) ?? [];
  }
  /** What the player gets when his cart arrives. */
  get prize(): readonly IdCount[] {
    const { curescortqua = 0, curescortmul = 0 } = this.info ?? {};
    const { taskItem = [], lootItem = [] } = row(TblEscort, { quality: this.quality }) ?? {};
    const robbed = curescortqua ? this.robbed : 0;
    return taskItem.map(({ id, cnt }) => {
      const lost = robbed * (lootItem.find((loot) => loot.id === id)?.cnt ?? 0);
      return { id, cnt: Math.max(0, cnt * (curescortmul || 1) - lost) };
    });
  }
  /** What is in force for the player, but the limited time, which has a place of its own. */
  get shownBuffs() {
    const { protectendtick: endtick = 0 } = this.own ?? {};
    const all = [
      ...this.buffs.filter(({ buffid }) => buffid !== Buff.window && buffid !== Buff.protection),
      ...(endtick ? [{ buffid: Buff.protection, endtick }] : []),
    ];
    return rows(TplEscortBuff).flatMap((tpl) => {
      const data = all.find(({ buffid }) => buffid === tpl.id);
      return data && inForce(data) && tpl.buffRes ? { tpl, data } : [];
    });
  }
  /** Why the player may not rob a cart: the words for it, 0 where it speaks for itself; undefined when he may. */
  refusal(cart: pbEscortSimpleInfo): TextName | 0 | undefined {
    if (cart.playeronlyid === GlobalData.Only64ID) return '这是您自己的粮车';
    if (GlobalData.MyClanName && GlobalData.MyClanName === cart.clanname) return '不能掠夺同公会成员的粮车';
    if (!this.robbableTimes(cart)) return '该粮车已达到被掠夺次数上限';
    if (!this.robberiesLeft) return '今日掠夺次数已用完';
    return cart.escortendtick < GlobalData.SvrSecs || !cart.quality ? 0 : undefined;
  }
}
export const escort = once(() => new Escort());
