// The dialog that asks how many.
import { boxtipsUI } from '#gen/ui';
import { CommonColor } from '../../define/CommonColor.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { ShowCoinStr } from '../../utils/StrUtils.ts';
import { showIcon } from '../icons/cells.ts';
import type { IconRecord } from '../icons/icon.ts';
import { ActionTip } from './ActionTip.ts';
import '../deals/CoinIcon.ts';
import { type Range, Stepper } from './Stepper.ts';

/** All in which one count dialog differs from the next. */
export interface Counting extends Range {
  title: string;
  item: IconRecord;
  /** Stands below the item in place of its name. */
  words?: string;
  /** Runs when the item is tapped, in place of its usual tip. */
  itemTap?: () => void;
  /** The item's icon shows this many for each that is chosen. */
  yields?: number;
  /** Stands before the count. */
  caption: string;
  /** The player has no choice, and sees none. */
  fixed?: boolean;
  /** The item that is paid with, and the line beside it; `short` turns that red. */
  cost?: (count: number) => { item: number; text: string; short: boolean };
  /** Shows what there is to win. */
  preview?: () => void;
  /** Words of the confirm button. */
  ok: string;
  /** A toast that refuses a count of 0. */
  none?: string;
  /** Whether the player cannot have so many: then it has told him why, and the dialog stays. */
  refuse?: (count: number) => boolean;
  /** Stays open after `done`, until its owner closes it. */
  stays?: boolean;
  done: (count: number) => void;
}

/** Lets the player choose a count. A subclass says of what, up to how many, and what is done with it. */
export abstract class CountTip<D> extends ActionTip<boxtipsUI, D> {
  override onOpen = this.whileOpen({ ownedChanged: () => this.drawAnew() });
  #asked: Counting | undefined;
  #stepper: Stepper | undefined;

  constructor() {
    super(boxtipsUI);
  }
  protected abstract counting(data: D): Counting;

  override tap = this.taps({
    btnRwd: this.action(() => this.#asked?.preview?.()),
    btnDone: this.action(() => this.#confirm()),
  });
  /** The chosen count; it keeps to what is allowed. */
  get Num() {
    return this.#stepper?.value ?? 0;
  }
  set Num(count: number) {
    this.#stepper?.set(count);
  }

  override InitLay() {
    const { sliderVal: slider, btnRec: less, btnAdd: more, btnLeast: least, btnMost: most, inputCnt: input } = this.ui;
    this.#stepper = new Stepper({ slider, less, more, least, most, input }, (count) => this.#show(count));
  }
  override Draw(data: D) {
    const { ui } = this;
    const asked = this.counting(data);
    const icon = showIcon(ui.imgIcon, asked.item);
    this.#asked = asked;
    if (icon) icon.tap = asked.itemTap;
    ui.labName.text = asked.words ?? icon?.info?.baseInfo?.name ?? '';
    ui.labPanelTitle.text = asked.title;
    ui.labNum.text = asked.caption;
    ui.labMax.text = `/${ShowCoinStr(asked.max)}`;
    ui.btnDone.label = asked.ok;
    ui.btnDone.gray = asked.max < 1;
    ui.boxOper.visible = !asked.fixed;
    ui.btnRwd.visible = asked.preview !== undefined;
    ui.boxKey.visible = asked.cost !== undefined;
    this.#stepper?.reset(asked);
  }
  #show(count: number) {
    const { ui } = this;
    const { item, yields, cost } = this.#asked ?? {};
    const price = cost?.(count);
    if (yields) showIcon(ui.imgIcon, item)?.updateCount(yields * count);
    if (price) {
      ui.icon2.itemID = price.item;
      ui.labNumKey.text = price.text;
      ui.labNumKey.color = price.short ? CommonColor.CC_CNum4_NOK : CommonColor.CC_CNum2_OK;
    }
  }
  #confirm() {
    const { Num: count } = this;
    const { none, refuse, stays, done } = this.#asked ?? {};
    if (!count && none) return FlowTextUtils.message(none);
    if (refuse?.(count)) return;
    if (stays) return done?.(count);
    this.agreed(() => done?.(count));
    this.TurnOff();
  }
}
