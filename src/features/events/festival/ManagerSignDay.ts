/*
 * Shows packs for money whose ids stand in the first line of the event. The last pack goes to a
 * button of its own and the others into the list, so their order in that line decides which one is
 * the bundle.
 */
import { jieritehuiUI } from '#gen/ui';
import { buy, leftOf, MgrActBase, once, packsIn, soldLast } from '#kit';

/** Packs for money; the last of them holds all, for who has bought none. */
export class ManagerSignDay extends MgrActBase<jieritehuiUI> {
  static getMe = once(() => new ManagerSignDay(jieritehuiUI));
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    const { listItem, btnAll, boxAll, listAll } = this.ui;
    const packs = packsIn(this.act.lines[0]?.plain);
    const all = packs.at(-1);
    listItem.array = soldLast(packs.slice(0, -1));
    boxAll.visible = all !== undefined;
    listAll.array = all?.rwds ?? [];
    if (!all) return;
    buy(btnAll, { price: String(all.price), left: leftOf(all) }, () => all.buy());
    // Comes after buy and uses ||= to keep a button that buy has disabled. One single pack bought
    // is enough to shut the bundle.
    btnAll.disabled ||= packs.slice(0, -1).some(({ bought }) => bought);
  }
}
