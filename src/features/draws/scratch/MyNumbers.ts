// The player's own cards, by days.
import type { pbGGLTicketDayInfo, pbGGLTicketInfo } from '#gen/net';
import { myNumberUI } from '#gen/ui';
import { cell, fitSnugly, LT, MgrCmn, once, ToChinaNum } from '#kit';
import { bracketed } from './tickets.ts';

const LAST_DAY = 7;
/** A day on which he has scratched none has an entry without a ticket. */
interface Entry {
  day: number;
  ticket?: pbGGLTicketInfo;
}
declare module '#gen/ui' {
  interface CellRecords {
    guaListSmall: Entry;
  }
}
export class MyNumbers extends MgrCmn<myNumberUI> {
  static getMe = once(() => new MyNumbers(myNumberUI));
  #entries: readonly Entry[] = [];
  /** All days until today, the latest first. */
  whichDays(days: readonly pbGGLTicketDayInfo[], today: number) {
    const past = Array.from({ length: Math.min(today, LAST_DAY) }, (_, n) => n + 1);
    const on = (day: number) => days.find((one) => one.day === day)?.tickets ?? [];
    this.#entries = past.flatMap((day): Entry[] => (on(day).length ? on(day).map((ticket) => ({ day, ticket })) : [{ day }])).reverse();
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listTickets.array = this.#entries;
    fitSnugly(this);
  }
}
cell('guaListSmall', (k, { day, ticket }) => {
  k.labDay.text = LT('第&0&天', ToChinaNum(day));
  k.myNum.text = ticket ? bracketed(ticket.number) : '没有刮卡';
  k.listItem.array = ticket?.items ?? [];
});
