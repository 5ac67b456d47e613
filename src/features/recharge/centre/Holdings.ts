// What the player holds of privileges and of the daily selection, and until when.
import { DAY, GlobalData, MgrCmn, once, raise } from '#kit';

/** Goods that stand for a privilege, by its number. */
export const LINKED: Readonly<Record<number, number>> = { 71: 1, 300: 5, 301: 7 };
export const FOREVER = -1;
export interface Held {
  /** In seconds; -1 for ever. */
  time: number;
  totalbuytimes: number;
}
export const runs = (held: Held | undefined): held is Held =>
  held !== undefined && (held.time === FOREVER || held.time > GlobalData.SvrSecs);
/** Not bought yet, or for the first time and still running. */
export const timed = (held: Held | undefined) => !held || held.totalbuytimes < 1 || (held.totalbuytimes === 1 && runs(held));
/** Roles that are older have the quick fights for good at once. */
const OLD_ROLE = 1677477084;
export const QUICK_FIGHTS = 1;
export const quickFightsEnd = () =>
  GlobalData.SvrSecs - GlobalData.CreateRole * DAY > OLD_ROLE && timed(Holdings.getMe().privileges.get(QUICK_FIGHTS));
export class Holdings extends MgrCmn {
  static getMe = once(() => new Holdings());
  privileges = new Map<number, Held>();
  packs = new Map<number, Held>();
  override on = this.msgs({
    '28.56': ({ infos }) => {
      this.privileges = new Map(
        infos.map(({ tequanmallid, endtime, totalbuytimes }) => [tequanmallid, { time: endtime || FOREVER, totalbuytimes }]),
      );
      raise('spchange');
    },
    '13.35': ({ infos }) => {
      this.packs = new Map(infos.map(({ itemid, endtime, itemcount }) => [itemid, { time: endtime, totalbuytimes: itemcount }]));
      raise('mrjxchange');
      raise('spchange');
    },
  });
  of(goods: number) {
    const linked = LINKED[goods];
    return linked ? this.privileges.get(linked) : (this.packs.get(goods) ?? this.privileges.get(goods));
  }
}
declare module '#refs' {
  interface UiEvents {
    /** The player's privileges have changed. */
    spchange: undefined;
    /** Packs of the daily selection were bought. */
    mrjxchange: undefined;
  }
}
