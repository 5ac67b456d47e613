// The box that tells a price before it is paid.
import { tishi5UI } from '#gen/ui';
import { html, type Words } from '../../engine/markup.ts';
import { set } from '../../engine/set.ts';
import { once } from '../../frame/once.ts';
import { LT } from '../../utils/StrUtils.ts';
import { type Cost, lacks, showCost } from '../deals/CostHtml.ts';
import { AskBox } from './AskBox.ts';

interface Price {
  desc: Words;
  /** A second text below the price. */
  desc1?: Words;
  cost?: Cost;
  /** Words of the button. */
  confirm?: string;
  /** Words beside a box to tick; it is empty at each opening. */
  tipDesc?: string;
  /** What the tick switches on, as a `dayFlag`: while that is on, the price is paid without a question. */
  skip?: { val: boolean };
}
type Pay = (ticked: boolean) => void;

export class LayTipCost extends AskBox<tishi5UI, Price & { pay: Pay }> {
  static getMe = once(() => new LayTipCost(tishi5UI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.#drawPrice(this.m_Data?.cost) });
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnConfirm: this.lastAction(({ cost, pay, skip }) => {
      if (cost && lacks(cost)) return;
      const ticked = this.ui.checkTips.selected;
      if (skip) skip.val = ticked;
      pay(ticked);
    }),
  });
  override Draw({ desc, desc1, cost, confirm, tipDesc }: Price) {
    const { ui } = this;
    ui.htmlDesc.html = html`${desc}`;
    ui.htmlDesc1.html = html`${desc1 ?? ''}`;
    ui.htmlDesc1.visible = desc1 !== undefined;
    this.#drawPrice(cost);
    ui.checkTips.selected = false;
    ui.checkTips.visible = ui.labTips.visible = tipDesc !== undefined;
    this.#drawTip(tipDesc);
    ui.btnConfirm.label = confirm ?? LT('确定#100287');
  }
  #drawPrice(cost: Cost | undefined) {
    const { boxCost, labOwned, imgItem, labItem } = this.ui;
    boxCost.visible = cost !== undefined;
    labOwned.visible = Boolean(cost?.cost && !cost.bare);
    const width = showCost(imgItem, labItem, cost, 0);
    for (const part of [imgItem, labItem]) part.x += (boxCost.width - width) / 2;
  }
  /** The box to tick and its words stand in the middle, however long they are. */
  #drawTip(words = '') {
    const { checkTips: box, labTips: label, htmlDesc: above } = this.ui;
    const gap = label.x - box.x;
    set(label, { width: above.width, text: words });
    label.width = Math.ceil(label.textWidth);
    box.x = above.x + (above.width - gap - label.width) / 2;
    label.x = box.x + gap;
  }
}
/** Asks with the price in sight; who agrees and cannot pay is led to where he gets it. */
export function askCost(price: Price, pay: Pay) {
  const { cost, skip } = price;
  if (skip?.val) return (cost && lacks(cost)) || pay(true);
  return LayTipCost.getMe().open({ ...price, pay });
}
