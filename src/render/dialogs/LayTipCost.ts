// The box that tells a price before it is paid.
import { tishi5UI } from '#gen/ui';
import { html, type Words } from '../../engine/markup.ts';
import { set } from '../../engine/set.ts';
import { once } from '../../frame/once.ts';
import { LT } from '../../utils/StrUtils.ts';
import { lacks, type Price, partsOf, showPrice, sumWords } from '../deals/CostHtml.ts';
import { AskBox } from './AskBox.ts';

interface Question {
  /** What is asked; a price without it needs a `deed`. */
  desc?: Words;
  /** What the price is for: "购买英雄礼盒" asks "是否花费270元宝购买英雄礼盒？". */
  deed?: Words;
  /** A second text below the price. */
  desc1?: Words;
  cost?: Price;
  /** Words of the button. */
  confirm?: string;
  /** Words beside a box to tick; it is empty at each opening. */
  tipDesc?: string;
  /** What the tick switches on, as a `dayFlag`: while that is on, the price is paid without a question. */
  skip?: { val: boolean };
}
type Pay = (ticked: boolean) => void;

export class LayTipCost extends AskBox<tishi5UI, Question & { pay: Pay }> {
  static getMe = once(() => new LayTipCost(tishi5UI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.#drawPrice(this.m_Data?.cost) });
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnConfirm: this.lastAction(({ cost, pay, skip }) => {
      if (cost && lacks(...partsOf(cost))) return;
      const ticked = this.ui.checkTips.selected;
      if (skip) skip.val = ticked;
      pay(ticked);
    }),
  });
  override Draw({
    cost,
    deed,
    desc = html`${LT('是否花费#100853')}${sumWords(cost ?? [])}${deed ?? ''}？`,
    desc1,
    confirm,
    tipDesc,
  }: Question) {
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
  #drawPrice(price: Price | undefined) {
    const { boxCost, labOwned, imgItem, labItem } = this.ui;
    boxCost.visible = price !== undefined;
    labOwned.visible = partsOf(price ?? []).some(({ cost, bare }) => cost && !bare);
    showPrice(boxCost, imgItem, labItem, price ?? []);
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
export function askCost(question: Question, pay: Pay) {
  const { cost, skip } = question;
  if (skip?.val) return (cost && lacks(...partsOf(cost))) || pay(true);
  return LayTipCost.getMe().open({ ...question, pay });
}
