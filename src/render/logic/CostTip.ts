// The box that tells a price before it is paid.
import { tishi5UI } from '#gen/ui';
import { html, type Words } from '../../engine/markup.ts';
import { LT } from '../../utils/StrUtils.ts';
import { type Cost, showCost } from './CostHtml.ts';
import { MgrCmn } from './MgrCmn.ts';
import { roomFor } from './roomFor.ts';

interface Price {
  desc: Words;
  /** A second text below the price. */
  desc1?: Words;
  cost?: Cost;
  /** Words of the button. */
  ok?: string;
  /** Words beside a box to tick. */
  tick?: string;
}

class CostTip extends MgrCmn<tishi5UI> {
  override single = false;
  override cfg = { free: true, passing: true };
  constructor(
    readonly price: Price,
    readonly pay: (ticked: boolean) => void,
  ) {
    super(tishi5UI);
  }
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnConfirm: () => {
      if (!this.isOpen) return;
      this.TurnOff();
      this.pay(this.ui.checkTips.selected);
    },
  });
  override InitLay() {
    const { ui, view, price } = this,
      { cost, tick, desc1 } = price;
    ui.htmlDesc.font = { ...ui.htmlDesc.font, size: 26, lineHeight: 34, lines: 99 };
    ui.htmlDesc.html = html`${price.desc}`;
    ui.htmlDesc1.html = html`${desc1 ?? ''}`;
    ui.htmlDesc1.visible = desc1 !== undefined;
    ui.boxCost.visible = cost !== undefined;
    showCost(ui.imgItem, ui.labItem, cost);
    ui.checkTips.visible = ui.labTips.visible = tick !== undefined;
    ui.labTips.text = tick ?? '';
    ui.btnConfirm.label = price.ok ?? LT(100287);
    if (view) roomFor(ui.htmlDesc, Math.max(60, ui.htmlDesc.textHeight), view);
  }
}
/** Asks with the price in sight. Whether the player can pay is for the caller to see, before or after. */
export function askCost(price: Price, pay: (ticked: boolean) => void) {
  const box = new CostTip(price, pay);
  box.boot();
  box.TurnOn();
  return box;
}
