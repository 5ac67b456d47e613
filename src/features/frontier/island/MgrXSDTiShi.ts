// Asks before the player stops to idle on the island.
import { xsdtishiUI } from '#gen/ui';
import { AskBox, Cmd, GlobalRef, once, sendOnce } from '#kit';
import { Ask } from './rules.ts';

const stop = () => sendOnce(Cmd.island, { querytype: Ask.idle, parm1: 0 });

export class MgrXSDTiShi extends AskBox<xsdtishiUI, true> {
  static getMe = once(() => new MgrXSDTiShi(xsdtishiUI));
  /** Until the next sign-in he is not asked again. */
  #quiet = false;
  override on = this.msgs({
    '2.13': () => {
      this.#quiet = false;
    },
  });
  override tap = this.taps({
    btnByRes: this.lastAction(stop),
    btnByItem: this.lastAction(() => {}),
  });
  ask() {
    if (!this.#quiet) return this.open(true);
    stop();
    GlobalRef.s_XiongShouDao.tishiSta();
  }
  override InitLay() {
    this.ui.xsdtsbox.on('change', () => {
      this.#quiet = this.ui.xsdtsbox.selected;
    });
  }
  override Draw() {
    this.ui.xsdtsbox.selected = this.#quiet;
  }
  /** However it closes, the island shows what holds. */
  override Closed() {
    GlobalRef.s_XiongShouDao.tishiSta();
  }
}
