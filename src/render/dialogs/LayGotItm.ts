// The large popup of won things.
import { gongxihuodeUI } from '#gen/ui';
import { clock } from '../../engine/clock.ts';
import { html } from '../../engine/markup.ts';
import { once } from '../../frame/once.ts';
import { Obtained, type Won } from './Obtained.ts';

const STEP = 100;
const ROW = 5;

/** Reveals what was won one by one, and may offer to do it again. */
export class LayGotItm extends Obtained<gongxihuodeUI> {
  static getMe = once(() => new LayGotItm(gongxihuodeUI));
  override cfg = { free: true, hideSheildTip: true, tells: true };
  /** What is still to be revealed. */
  protected m_GotItms: Won[] = [];

  override tap = this.taps({ btnConfirm: () => this.TurnOff(), btnAgain: this.repeat });
  override Draw(won: readonly Won[]) {
    const { ui } = this;
    const { desc = '' } = this.how;
    ui.htmlDesc.html = html`${desc}`;
    ui.htmlDesc.visible = Boolean(desc);
    this.offerAgain(ui);
    ui.listCard.visible = false;
    ui.listRwd.array = won; // the popup takes the room for all of them
    this.center(ui.listRwd, Math.min(won.length, ROW));
  }
  override DrawUI() {
    const { boxEff, listRwd } = this.ui;
    const { length: revealed } = listRwd.array;
    super.DrawUI();
    this.PlayEffect(boxEff, '11007', 'tanchu', 'xunhuan');
    this.m_GotItms = (this.m_Data ?? []).slice(revealed);
    listRwd.array = (this.m_Data ?? []).slice(0, revealed);
    clock.loop(STEP, this, () => this.#tick(), { key: 'reveal' });
    this.#tick();
  }
  #tick() {
    const next = this.m_GotItms.shift();
    if (next) this.AddInLists(next);
    else clock.clear(this, 'reveal');
  }
  protected AddInLists(won: Won) {
    const { listRwd } = this.ui;
    listRwd.array = [...listRwd.array, won];
    listRwd.scrollTo(listRwd.array.length - 1);
  }
  override Closed() {
    clock.clear(this, 'reveal');
    this.ui.listRwd.array = [];
    super.Closed();
  }
}
