// The dialog that asks how many.
import { boxtipsUI } from '#gen/ui';
import { html, type Words } from '../../engine/markup.ts';
import { FlowTextUtils } from '../../utils/FlowText.ts';
import { LT, ShowCoinStr } from '../../utils/StrUtils.ts';
import type { IconRecord } from '../runtime/icon.ts';
import type { Cost } from './CostHtml.ts';
import { cell } from './cell.ts';
import { TipsCmn } from './TipsCmn.ts';

/** So much of a resource, or of an item. */
export interface Gain {
  coin?: number;
  item?: number;
  num: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    ResNumIcon: Gain;
  }
}
export interface Counting {
  item: IconRecord;
  /** The most that can be chosen; with 0 there is only to be seen what lacks. */
  max: number;
  /** What is chosen at first: the most, unless told. */
  start?: number;
  title: string;
  /** Words of the button. */
  ok: string;
  /** A line that may speak of the number. */
  note?: (count: number) => Words;
  /** What one costs, and what one brings. */
  cost?: Cost;
  gains?: readonly Gain[];
  /** Shows what there is to win. */
  preview?: () => void;
  /** Told of each choice, before the player is sure. */
  chosen?: (count: number) => void;
  /** Left without an answer. */
  left?: () => void;
  /** Why nothing can be chosen. */
  none?: string;
  /** Stays until its caller closes it. */
  stays?: boolean;
}

export class CountTip extends TipsCmn<boxtipsUI, Counting> {
  override single = false;
  override cfg = { free: true, passing: true };
  #count = 0;
  #sure = false;
  constructor(readonly done: (count: number) => void) {
    super(boxtipsUI);
  }
  override tap = this.taps({
    btnRec: () => this.#choose(this.#count - 1),
    btnAdd: () => this.#choose(this.#count + 1),
    btnLeast: () => this.#choose(1),
    btnMost: () => this.#choose(this.m_Data?.max ?? 1),
    btnRwd: () => this.m_Data?.preview?.(),
    btnDone: () => this.#confirm(),
  });
  override InitLay() {
    const { sliderVal, inputCnt } = this.ui;
    inputCnt.number = true;
    sliderVal.changeHandler = (value) => this.#choose(value);
    inputCnt.on('blur', () => this.#choose(Number(inputCnt.text)));
  }
  override Draw(asked: Counting) {
    const { ui } = this,
      { max, start = max } = asked,
      free = max > 1;
    ui.labPanelTitle.text = asked.title;
    ui.boxItem.dataSource = asked.item;
    ui.btnDone.label = asked.ok;
    ui.btnDone.gray = max < 1;
    ui.btnRwd.visible = asked.preview !== undefined;
    ui.htmlNote.visible = asked.note !== undefined;
    ui.boxKey.visible = asked.cost !== undefined;
    ui.labMax.text = `/${ShowCoinStr(max)}`;
    Object.assign(ui.sliderVal, { min: Math.min(1, max), max: Math.max(1, max) });
    for (const part of [ui.sliderVal, ui.btnRec, ui.btnAdd, ui.btnLeast, ui.btnMost]) part.disabled = !free;
    ui.inputCnt.editable = free;
    this.#choose(start);
  }
  #choose(wanted: number) {
    const { ui, m_Data: asked } = this;
    if (!asked) return;
    const { max, gains = [], cost } = asked,
      count = Math.min(Math.max(Math.floor(wanted) || 0, 1), max),
      times = Math.max(1, count);
    ui.inputCnt.text = String(count);
    ui.sliderVal.value = count;
    if (asked.note) ui.htmlNote.html = html`${asked.note(count)}`;
    if (cost) ui.boxKey.dataSource = { ...cost, cost: cost.cost * times };
    ui.listGain.array = gains.map((g) => ({ ...g, num: g.num * times }));
    ui.listGain.visible = gains.length > 0;
    if (count === this.#count) return;
    this.#count = count;
    asked.chosen?.(count);
  }
  #confirm() {
    const { m_Data: asked } = this;
    if (!asked || !this.isOpen) return;
    if (!this.#count) return FlowTextUtils.message(asked.none ?? LT(101710));
    this.#sure = true;
    if (!asked.stays) this.TurnOff();
    this.done(this.#count);
  }
  override Closed() {
    if (!this.#sure) this.m_Data?.left?.();
  }
}
/** Asks how many of something; the answer comes once, with the number. */
export function askCount(asked: Counting, done: (count: number) => void) {
  const box = new CountTip(done);
  box.boot();
  box.open(asked);
  return box;
}
export const ResNumIcon = cell('ResNumIcon', (k, { coin = 0, item = 0, num }) => {
  k.icon.coinType = coin;
  k.icon.itemID = item;
  k.num.text = ShowCoinStr(num);
});
