// What a sale brings, before it is made.
import { zhuangbeichushou1UI } from '#gen/ui';
import { type IdCount, LT, once, TipsCmn } from '#kit';

export interface Sale {
  desc: string;
  gains: readonly IdCount[];
  /** Something of value is among it: the player has a moment to think. */
  precious?: boolean;
  sell: () => void;
}
const THINK = 3000;

export class SellTip extends TipsCmn<zhuangbeichushou1UI, Sale> {
  static getMe = once(() => new SellTip(zhuangbeichushou1UI));
  #timer = this.clock('btnSell', { steps: [[0, 101107]] }, (left) => this.#ready(left <= 0));

  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnSell: () => {
      if (!this.isOpen) return;
      this.TurnOff();
      this.m_Data?.sell();
    },
  });
  override Draw({ desc, gains, precious = false }: Sale) {
    const { ui } = this;
    ui.labDesc.text = desc;
    ui.listItems.array = gains;
    ui.labTip.visible = precious;
    this.#ready(!precious);
    if (precious) this.#timer.run(THINK);
  }
  #ready(now: boolean) {
    const { btnSell } = this.ui;
    btnSell.disabled = !now;
    if (now) btnSell.label = LT(100424);
  }
}
