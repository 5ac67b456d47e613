/*
 * Shows the packs whose ids stand in the event's first line, and redraws on lecgiftchange while
 * open.
 */
import { HolidayGiftUI } from '#gen/ui';
import { MgrActBase, moneyPacks, once, soldLast } from '#kit';

/**
 * Missing or empty text gives [0], not an empty list, because Number('') is 0.
 */
export const idsOf = (text = '') => text.split('|').map(Number);

export class MgrHolidayGift extends MgrActBase<HolidayGiftUI> {
  static getMe = once(() => new MgrHolidayGift(HolidayGiftUI));
  override single = false;
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    this.ui.listRwds.array = soldLast(moneyPacks(idsOf(this.act.lines[0]?.plain)));
  }
}
