// The dialog that asks how many of an offer the player wants to buy.
import { daojugoumaiUI } from '#gen/ui';
import { CommonColor } from '../../define/CommonColor.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { LT, ShowPrice } from '../../utils/StrUtils.ts';
import { affords, type Cost, lacks } from '../deals/CostHtml.ts';
import { greyWhileAsked } from '../deals/deeds.ts';
import { showIcon } from '../icons/cells.ts';
import type { IconRecord } from '../icons/icon.ts';
import { ActionTip } from './ActionTip.ts';
import { Stepper } from './Stepper.ts';

/** All in which one shop's dialog differs from the next. */
export interface Offer {
  /** What one purchase gives, and what it costs. */
  item: IconRecord;
  price: Cost;
  max: number;
  /** 1, unless told. */
  start?: number;
  /** Purchases that are left, where the shop shows them. */
  limit?: number;
  /** Tenths of the full price, where the shop shows a discount. */
  discount?: number;
  /** What its request names: the next purchase of the same waits for the answer. */
  about?: string | undefined;
  buy: (count: number) => void;
}

/** Shows the total price of the chosen count. A subclass turns its shop's goods into an offer. */
export abstract class BuyTip<D> extends ActionTip<daojugoumaiUI, D> {
  override endsWithDay = true;
  override onOpen = this.whileOpen({ ownedChanged: () => this.drawAnew() });
  #offer: Offer | undefined;
  #stepper: Stepper | undefined;

  constructor() {
    super(daojugoumaiUI);
  }
  protected abstract offer(data: D): Offer;

  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnBuy: this.lastAction(() => this.#buy()),
  });
  get m_BuyCnt() {
    return this.#stepper?.value ?? 0;
  }

  override InitLay() {
    const { sliderNum, btnReduce, btnAdd, btnMax } = this.ui;
    this.#stepper = new Stepper({ slider: sliderNum, less: btnReduce, more: btnAdd, most: btnMax }, (count) => this.#total(count));
  }
  override Draw(data: D) {
    const { ui } = this;
    const offer = this.offer(data);
    const { item, price, max, start = 1, limit, discount, about = '' } = offer;
    this.#offer = offer;
    const { name = '', useFor = '' } = showIcon(ui.imgCtn, item)?.info?.baseInfo ?? {};
    ui.labName.text = name;
    ui.htmlUse.html = useFor;
    ui.htmlUse.visible = useFor !== '';
    for (const icon of [ui.imgCost, ui.imgTotal]) icon.price = price;
    ui.labCost.text = ShowPrice(price.cost);
    ui.boxPrice.visible = ui.boxcost.visible = price.cost > 0;
    ui.labLimit.visible = limit !== undefined;
    ui.labLimit.text = LT('限购') + (limit ?? 0) + LT('个');
    ui.imgCount.visible = Boolean(discount);
    ui.imgCount.text = (discount ?? 0) + LT('折');
    ui.btnBuy.gray = max < 1;
    greyWhileAsked(about, ui.btnBuy);
    this.#stepper?.reset({ max, start });
  }
  #total(count: number) {
    const { labNum, labTotal } = this.ui;
    const price = this.#offer?.price;
    const cost = count * (price?.cost ?? 0);
    labNum.text = String(count);
    labTotal.text = ShowPrice(cost);
    labTotal.color = affords({ ...price, cost }) ? CommonColor.CC_CNum2_OK : CommonColor.CC_CNum4_NOK;
  }
  #buy() {
    const offer = this.#offer;
    if (!offer) return;
    if (this.m_BuyCnt) offer.buy(this.m_BuyCnt);
    else if (!lacks(offer.price)) FlowTextUtils.messageLocal('购买次数已用完#101663');
  }
}
