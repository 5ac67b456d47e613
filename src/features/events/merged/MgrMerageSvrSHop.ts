/*
 * Lists the money packs whose ids stand in bgRes of the first line, parted by "|". It draws again
 * on lecgiftchange and sets no dot.
 */
import { huodongzi1UI } from '#gen/ui';
import { MgrActBase, moneyPacks, once, soldLast } from '#kit';

/** Packs for money. */
export class MgrMerageSvrSHop extends MgrActBase<huodongzi1UI> {
  static getMe = once(() => new MgrMerageSvrSHop(huodongzi1UI));
  override single = false;
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    this.ui.listRwds.array = soldLast(moneyPacks((this.act.lines[0]?.bgRes ?? '').split('|').map(Number)));
  }
}
