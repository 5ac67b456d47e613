// What found no room in the bag.
import { bagfullUI } from '#gen/ui';
import { type IconRecord, once, TipsCmn } from '#kit';

/** Tells which rewards have gone to the mail. */
export class TipBagFull extends TipsCmn<bagfullUI, readonly IconRecord[]> {
  static getMe = once(() => new TipBagFull(bagfullUI));
  override on = this.msgs({
    '3.178': ({ items }) => items.length && this.open(items.map((i) => ({ id: i.itemid, cnt: i.itemcount }))),
  });
  override tap = this.taps({ btnDone: () => this.TurnOff() });
  override Draw(items: readonly IconRecord[]) {
    this.ui.listItems.array = items;
    this.ui.listItems.scrollBar.value = 0;
  }
}
