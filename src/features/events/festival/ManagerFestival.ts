import { jrhdmrqdUI } from '#gen/ui';
import { claim, LT, MgrActBase, once, take } from '#kit';

/** A reward for each day that the player came; the last one is for all of them. */
export class ManagerFestival extends MgrActBase<jrhdmrqdUI> {
  static getMe = once(() => new ManagerFestival(jrhdmrqdUI));
  /** The day that was brought into sight: the list moves for another one alone. */
  #next = -1;
  override Opened() {
    super.Opened();
    this.#next = -1;
  }
  override DrawUI() {
    const { ui } = this;
    const goals = this.goals();
    const prize = goals.at(-1);
    const came = goals.filter(({ got, can }) => got || can).length;
    ui.listDays.array = goals.slice(0, -1).map(({ tpl, got, can }) => ({
      got,
      can,
      day: tpl.param1,
      item: tpl.rwd0[0],
      ...(can && !got && { tap: () => take(tpl, tpl.limitCnt) }),
    }));
    const next = goals.findIndex(({ got, can }) => can && !got);
    if (next !== this.#next && next >= 0 && next < goals.length - 1) ui.listDays.reveal(next);
    this.#next = next;
    ui.labDays.text = `${came}/${goals.length}${LT('天#100327')}`;
    ui.proDays.value = came / Math.max(1, goals.length);
    ui.boxPrize.visible = prize !== undefined;
    if (!prize) return;
    ui.listPrize.array = prize.tpl.rwd0;
    claim(ui.btnGet, prize, () => take(prize.tpl, prize.tpl.limitCnt), ui.imgTipPrize);
  }
}
