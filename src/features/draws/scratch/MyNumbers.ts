// The player's own cards, by days.
import type { pbGGLTicketDayInfo, pbGGLTicketInfo } from '#gen/net';
import { myNumberUI } from '#gen/ui';
import { cell, LT, MgrCmn, once, ToChinaNum } from '#kit';
import { bracketed } from './tickets.ts';

interface Ticket extends pbGGLTicketInfo {
  day: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    guaListSmall: Ticket;
  }
}
export class MyNumbers extends MgrCmn<myNumberUI> {
  static getMe = once(() => new MyNumbers(myNumberUI));
  #tickets: readonly Ticket[] = [];
  /** The latest first. */
  whichDays(days: readonly pbGGLTicketDayInfo[]) {
    this.#tickets = days.flatMap(({ day, tickets }) => tickets.map((ticket) => ({ ...ticket, day }))).reverse();
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listTickets.array = this.#tickets;
    this.ui.imgNull.visible = !this.#tickets.length;
  }
}
cell('guaListSmall', (k, { day, number, items }) => {
  k.labDay.text = LT('第&0&天', ToChinaNum(day));
  k.myNum.text = bracketed(number);
  k.listItem.array = items.map(({ itemid: id, itemcount: cnt }) => ({ id, cnt }));
});
