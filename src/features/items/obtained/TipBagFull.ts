// What found no room in the bag.
import { bagfullUI } from '#gen/ui';
import { type IdCount, once, summed, TipsCmn } from '#kit';

/** Tells which rewards have gone to the mail. */
export class TipBagFull extends TipsCmn<bagfullUI, readonly IdCount[]> {
  static getMe = once(() => new TipBagFull(bagfullUI));
  override on = this.msgs({
    '3.178': ({ items }) => {
      const unread = this.isOpen ? (this.m_Data ?? []) : [];
      if (items.length) this.open(summed([...unread, ...items.map(({ itemid: id, itemcount: cnt }) => ({ id, cnt }))]));
    },
  });
  override tap = this.taps({ btnDone: () => this.TurnOff() });
  override Draw(items: readonly IdCount[]) {
    this.ui.listItems.array = items;
    this.ui.listItems.scrollBar.value = 0;
  }
}
