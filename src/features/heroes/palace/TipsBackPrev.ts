// Tells what heroes would leave behind, and asks whether they are to go.
import { yingxiongshendian2UI } from '#gen/ui';
import { ActionTip, type EntityCard, FmtHtm, LT, once, sendOnce, TipBox } from '#kit';
import { returnsOf } from './returns.ts';

interface Offer {
  heroes: readonly EntityCard[];
  /** Chosen by the palace, not by the player. */
  all?: boolean;
  /** There is nothing to decide yet. */
  look?: boolean;
}
/** From this star on, the player is asked once more. */
const DEAR = 5;

export class TipsBackPrev extends ActionTip<yingxiongshendian2UI, Offer> {
  static getMe = once(() => new TipsBackPrev(yingxiongshendian2UI));
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnDone: this.lastAction(({ heroes }) => giveUp(heroes)) });
  override Draw({ heroes, all, look }: Offer) {
    const { ui } = this;
    ui.labDesc.html = FmtHtm(LT(all ? 100068 : 100197));
    ui.listItems.array = returnsOf(heroes);
    ui.btnDone.visible = !look;
  }
}
function giveUp(heroes: readonly EntityCard[]) {
  const go = () => sendOnce('3.79', { cardonlyid: heroes.map(({ OnlyID }) => OnlyID) }, '2.6');
  if (heroes.some(({ Star }) => Star >= DEAR)) TipBox.STip(LT(101562), go, { wait: 1 });
  else go();
}
