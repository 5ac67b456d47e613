// A bubble beside the manual's button.
import { shouceBubbleUI } from '#gen/ui';
import { GlobalRef, LT, MgrCmn, once, playerValue } from '#kit';
import type { Entry } from './entries.ts';

const GAP = 12;

/** Points at a function that has opened, until the player has looked at it. */
export class BubbleShouce extends MgrCmn<shouceBubbleUI> {
  static getMe = once(() => new BubbleShouce(shouceBubbleUI));
  #open: readonly number[] = [];
  #news: Entry | undefined;
  /** Functions that were pointed at before, by their numbers. */
  readonly #seen = playerValue<string>('137_', '');

  override on = this.msgs({ HomeReady: () => GlobalRef.sys_guide?.offer() });
  override tap = this.taps({
    btnBub: () => {
      const fun = this.#news?.tpl.funId ?? 0;
      // Marks all open functions as seen, not only the one shown: with 3 known and 3, 5 and 8
      // open, it stores 3,5,8 and the bubble does not return for 8.
      this.#seen.val = [...new Set([...this.#known(), ...this.#open])].join();
      this.TurnOff();
      GlobalRef.sys_guide?.open(fun);
    },
  });
  #known() {
    // Empty parts go first, as Number would turn them into 0.
    return this.#seen.val.split(',').filter(Boolean).map(Number);
  }
  open(entries: readonly Entry[]) {
    const home = GlobalRef.s_HDEntry?.view,
      known = this.#known();
    this.#open = entries.filter((e) => e.isOpen).map((e) => e.tpl.funId);
    // The first new one in the caller's order: with 3 known and 3, 5 and 8 open, it is 5.
    this.#news = entries.find((e) => e.isOpen && !known.includes(e.tpl.funId));
    if (!this.#news || !home) return this.TurnOff();
    // Set before TurnOn, which opens by it; strict4Close keeps the bubble when other panels make
    // room.
    this.cfg = { uiStage: home.ui.boxLDV, noShield: true, strict4Close: true };
    if (this.isOpen) this.Redraw();
    else this.TurnOn();
  }
  override DrawUI() {
    const { btnSysGuide } = GlobalRef.s_HDEntry?.view?.ui ?? {},
      { btnBubble, htmltip } = this.ui;
    htmltip.html = LT(102181, this.#news?.fun?.funcName ?? '');
    if (!btnSysGuide || !this.view) return;
    // Leaves GAP between its right edge and the button, and centres it on the button's height: at
    // y 100 and 80 high, a bubble 40 high gets y 120.
    this.view.x = btnSysGuide.x - btnBubble.width - GAP;
    this.view.y = btnSysGuide.y + (btnSysGuide.height - btnBubble.height) / 2;
  }
}
