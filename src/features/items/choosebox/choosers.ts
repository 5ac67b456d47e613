// How a player opens boxes whose gifts he may choose.
import { boxtips2UI, type CellKids, zixuanboxUI } from '#gen/ui';
import { ActionTip, type Button, cell, type EntityItem, FlowTextUtils, GlobalRef, LT, once, send, set } from '#kit';
import { giftName, giftsOf, showGift } from './gifts.ts';

/** A gift, by its place in the box: that is what the server knows it by. */
interface Choice {
  item: EntityItem;
  index: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    SelectNumGrid: Choice;
    SelectNumGrid2: Choice;
  }
}
const choicesOf = (box: EntityItem) => giftsOf(box).map((item, index) => ({ item, index }));

/** Spreads as many picks over the gifts as there are boxes. Cells only show the picks, and closing forgets them. */
abstract class Chooser<U extends object> extends ActionTip<U, EntityItem> {
  #picks = new Map<number, number>();
  /** How many different gifts can be chosen at once. */
  protected kinds = Number.POSITIVE_INFINITY;

  protected abstract showPicks(): void;
  /** Picks in all, those that are spread, and those that are left. */
  get m_Max() {
    return this.m_Data?.dwCount ?? 0;
  }
  get Used() {
    return [...this.#picks.values()].reduce((sum, n) => sum + n, 0);
  }
  get Max() {
    return this.m_Max - this.Used;
  }
  override Opened() {
    super.Opened();
    this.#picks.clear();
  }
  picked(index: number) {
    return this.#picks.get(index) ?? 0;
  }
  /** A count that the picks do not reach for leaves all as it is. */
  pick(index: number, count: number) {
    const before = this.picked(index);
    if (count === before || count < 0 || count > before + this.Max) return;
    if (!before && this.#picks.size >= this.kinds) return FlowTextUtils.message(LT('最多可选择') + this.kinds + LT('种奖励'));
    if (count) this.#picks.set(index, count);
    else this.#picks.delete(index);
    this.showPicks();
  }
  protected QueryUse({ dwBaseId: dwBaseID }: EntityItem) {
    const items = [...this.#picks].sort(([a], [b]) => a - b).map(([itemid, itemcount]) => ({ itemid, itemcount }));
    if (!items.length) return FlowTextUtils.messageLocal('请先选择奖励');
    send('3.39', { dwBaseID, items });
    for (const tip of [this, GlobalRef.SelectTips1, GlobalRef.SelectTips]) tip?.TurnOff();
  }
}

const MAX_SELECT = 10;

/** Three gifts in a row, each with plus and minus. */
export class TipChooseBox extends Chooser<boxtips2UI> {
  static getMe = once(() => new TipChooseBox(boxtips2UI));
  protected override kinds = MAX_SELECT;

  override tap = this.taps({ btnDone: this.action((box) => this.QueryUse(box)) });
  override Draw(box: EntityItem) {
    this.ui.listItems.array = choicesOf(box);
    this.ui.listItems.scrollBar.value = 0;
    this.showPicks();
  }
  protected override showPicks() {
    this.ui.listItems.refresh();
    this.ui.labLeft.text = LT('剩余可选：') + this.Max;
  }
}
/** A gift in a row, with a slider. */
export class TipZiXuanBox extends Chooser<zixuanboxUI> {
  static getMe = once(() => new TipZiXuanBox(zixuanboxUI));

  override tap = this.taps({ btnConfim: this.action((box) => this.QueryUse(box)) });
  override Draw(box: EntityItem) {
    this.ui.Title.text = box.baseInfo?.name ?? '';
    this.ui.listItem.array = choicesOf(box);
    this.ui.listItem.scrollBar.value = 0;
    this.showPicks();
  }
  protected override showPicks() {
    this.ui.listItem.refresh();
    this.ui.labHasChoose.text = `${LT('已选择')}:  ${this.Used}/${this.m_Max}`;
  }
}

/** What the cells of both choosers have; gives back what minus and plus do. */
function drawChoice<U extends object>(
  chooser: Chooser<U>,
  { item, index }: Choice,
  k: Pick<CellKids['SelectNumGrid2'], 'item' | 'num'>,
  less: Button,
  more: Button,
) {
  const count = chooser.picked(index);
  k.item.dataSource = Object.assign(item, { clan: true });
  k.item.tap = () => showGift(item);
  k.num.text = String(count);
  less.disabled = !count;
  more.disabled = !chooser.Max;
  const step = (by: number) => () => chooser.pick(index, chooser.picked(index) + by);
  const steps = [step(-1), step(1)] as const;
  [less.tap, more.tap] = steps;
  return steps;
}

export const SelectNumGrid = cell('SelectNumGrid', (k, choice) => {
  [k.red.downHandler, k.add.downHandler] = drawChoice(TipChooseBox.getMe(), choice, k, k.red, k.add);
  k.item.ui.name.text = giftName(choice.item);
});
export const SelectNumGrid2 = cell('SelectNumGrid2', (k, choice) => {
  const chooser = TipZiXuanBox.getMe();
  const { sliPully: slider } = k;
  const { index } = choice;
  drawChoice(chooser, choice, k, k.btnDecrease, k.btnAdd);
  slider.changeHandler = (count) => {
    chooser.pick(index, count);
    slider.value = chooser.picked(index);
  };
  set(slider, { min: 0, max: chooser.m_Max, value: chooser.picked(index) });
});
