// The large popup of won things.
import { gongxihuodeUI } from '#gen/ui';
import { clock, FmtHtm, once } from '#kit';
import { Obtained, type Won } from './Obtained.ts';

/**
 * Milliseconds from one thing to the next.
 */
const STEP = 100;

/** Reveals what was won one by one, and may offer to do it again. */
export class LayGotItm extends Obtained<gongxihuodeUI> {
  static getMe = once(() => new LayGotItm(gongxihuodeUI));
  override cfg = { free: true, strict4Close: true };
  /**
   * The whole list, not what is left of it: how far it has come is read from the length of the
   * list shown.
   */
  #waiting: readonly Won[] = [];

  override tap = this.taps({
    btnConfirm: () => this.TurnOff(),
    btnAgain: () => {
      const { again } = this.how;
      // A tap that comes when the popup is not open must not run it again.
      if (!this.isOpen) return;
      again?.run();
      this.TurnOff();
    },
  });
  override Draw(won: readonly Won[]) {
    const { ui } = this,
      { desc = '', again } = this.how;
    ui.htmlDesc.html = FmtHtm(desc);
    ui.htmlDesc.visible = Boolean(desc);
    ui.btnAgain.visible = again !== undefined;
    ui.btnAgain.label = again?.label ?? '';
    ui.boxCost.visible = again?.cost !== undefined;
    if (again?.cost) ui.boxCost.dataSource = again.cost;
    ui.listRwd.array = won; // its room is measured with all of them
    this.center(ui.listRwd, won.length);
    this.#waiting = won;
    // Put off, because `#begin` empties the list that was just filled for measuring.
    clock.later(this, this.#begin);
  }
  #begin = () => {
    this.ui.listRwd.array = [];
    this.#reveal();
    // The first thing shows at once, so three of them come at 0, 100 and 200 milliseconds, and the
    // third ends the loop.
    clock.loop(STEP, this, this.#reveal);
  };
  #reveal = () => {
    const { listRwd } = this.ui,
      shown = this.#waiting.slice(0, listRwd.array.length + 1);
    listRwd.array = shown;
    listRwd.scrollTo(shown.length - 1);
    if (shown.length >= this.#waiting.length) clock.clear(this, this.#reveal);
  };
  override Closed() {
    // It may be closed halfway through. The loop ends before `super.Closed` calls back, as whoever
    // is called may open something new.
    clock.clear(this, this.#reveal);
    super.Closed();
  }
}
