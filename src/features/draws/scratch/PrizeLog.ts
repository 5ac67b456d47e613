// Who has won the draws of each day. The more cards all players scratch, the more prizes there are.
import type { CmdIn, pbGGLPrizeDay, pbGGLPrizeInfo } from '#gen/net';
import { GuagualeLogUI } from '#gen/ui';
import { CommonColor, cell, cStr, fitSnugly, GlobalID, html, LT, MgrCmn, once, PlatformInterface, richText, type Words } from '#kit';
import { bracketed, State } from './tickets.ts';

/** A global value: how many cards unlock each prize. */
const THRESHOLDS = 831;
const LAST_DAY = 7;
const MARK = CommonColor.CC_Lianghong;
interface Slot {
  name: string;
  words: Words;
  locked: boolean;
}
interface PrizeDay {
  day: number;
  slots: readonly Slot[];
}
declare module '#gen/ui' {
  interface CellRecords {
    PrizeDay: PrizeDay;
    guaRwdLog: Slot;
  }
}
/**
 * The value is one string, such as 100_500_1000. Its number of parts also decides how many places
 * each day shows.
 */
const thresholds = () => GlobalID.getStrVal(THRESHOLDS).split('_');

/**
 * The place in the day picks the threshold that is named; a place beyond the list names none.
 */
const locked = (at: number): Slot => ({
  name: LT('未解锁#102121'),
  words: html`${LT('全服刮卡满')}${cStr(thresholds()[at] ?? '', MARK)}${LT('张解锁')}`,
  locked: true,
});
const waits = (): Slot => ({ name: LT('虚位以待#102126'), words: richText('等待开奖'), locked: false });
/**
 * A winner needs a number, a player and a name. If one is 0 or empty, the place shows as locked,
 * with the threshold of that same place.
 */
const winner = ({ number, playerid, name }: pbGGLPrizeInfo, at: number): Slot =>
  number && playerid && name ? { name: PlatformInterface.getMe().unSrvName(name), words: bracketed(number), locked: false } : locked(at);

/** The prizes of all days, and those that are still to be drawn today. */
export function prizeDays(days: readonly pbGGLPrizeDay[], { state, oaday, todayprizenum }: CmdIn['28.170']): PrizeDay[] {
  const places = thresholds().map((_, at) => at);
  const past = days.map(({ day, list }) => {
    const slots = list.map(winner);
    // Days are filled up to the number of thresholds. With six thresholds and four winners, places
    // 4 and 5 are added; slicing places keeps their numbers, so each names its own threshold.
    return { day, slots: [...slots, ...places.slice(slots.length).map(locked)] };
  });
  // Today is added only while its draw is still ahead. With six thresholds and todayprizenum 4,
  // four places wait and two are locked. Once the state is drawn, or after day 7, only the given
  // days are listed.
  return oaday > LAST_DAY || state === State.drawn
    ? past
    : [...past, { day: oaday, slots: places.map((at) => (at < todayprizenum ? waits() : locked(at))) }];
}
export class PrizeLog extends MgrCmn<GuagualeLogUI> {
  static getMe = once(() => new PrizeLog(GuagualeLogUI));
  #days: readonly PrizeDay[] = [];
  whichArrays(days: readonly pbGGLPrizeDay[], today: CmdIn['28.170']) {
    this.#days = prizeDays(days, today);
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.logList.array = this.#days;
    // The panel is a single instance that is opened again and again, so the list is put back to
    // its start.
    this.ui.logList.scrollTo(0);
    fitSnugly(this);
  }
}
cell('PrizeDay', (k, { day, slots }) => {
  k.wDays.text = LT('第#101952') + day + LT('天#102122');
  k.listNm.array = slots;
});
// locked is renamed to shut here, so that it does not hide the function of that name above.
cell('guaRwdLog', (k, { name, words, locked: shut }) => {
  k.awdname.text = name;
  k.awdnum.html = html`${words}`;
  k.awdimage.gray = shut;
  k.imgsuo.visible = shut;
});
