import { boxtips2UI, type CellKids } from '#gen/ui';
import { type Button, cell, type EntityItem, LT, once } from '#kit';
import { Chooser } from './Chooser.ts';
import { giftName, giftsOf, showGift } from './gifts.ts';

/** A gift, by its place in the box: that is what the server knows it by. */
export interface Choice {
  item: EntityItem;
  index: number;
}
export const choicesOf = (box: EntityItem) => giftsOf(box).map((item, index) => ({ item, index }));

const MAX_SELECT = 10;

/** Three gifts in a row, each with plus and minus. */
export class TipChooseBox extends Chooser<boxtips2UI> {
  static getMe = once(() => new TipChooseBox(boxtips2UI));
  protected override kinds = MAX_SELECT;

  override tap = this.taps({ btnDone: this.action((box) => this.QueryUse(box)) });
  override Draw(box: EntityItem) {
    this.ui.listItems.array = choicesOf(box);
    super.Draw(box);
  }
  protected override showPicks() {
    this.ui.listItems.refresh();
    this.ui.labLeft.text = LT('剩余可选：') + this.Max;
  }
}

/** What the cells of both choosers have; gives back what minus and plus do. */
export function drawChoice<U extends object>(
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
declare module '#gen/ui' {
  interface CellRecords {
    SelectNumGrid: Choice;
  }
}

cell('SelectNumGrid', (k, choice) => {
  [k.red.downHandler, k.add.downHandler] = drawChoice(TipChooseBox.getMe(), choice, k, k.red, k.add);
  k.item.ui.name.text = giftName(choice.item);
});
