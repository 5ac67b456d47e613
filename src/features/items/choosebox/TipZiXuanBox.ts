/*
 * Lets the player spread picks over a box's gifts by slider or by button. Draw fills the rows,
 * each cell passes its counts to the shared chooser's pick(), and showPicks redraws rows and
 * total.
 */
import { zixuanboxUI } from '#gen/ui';
import { cell, type EntityItem, LT, once, set } from '#kit';
import { Chooser } from './Chooser.ts';
import { type Choice, choicesOf, drawChoice } from './TipChooseBox.ts';

/** A gift in a row, with a slider. */
export class TipZiXuanBox extends Chooser<zixuanboxUI> {
  static getMe = once(() => new TipZiXuanBox(zixuanboxUI));

  override tap = this.taps({ btnConfim: this.action((box) => this.QueryUse(box)) });
  override Draw(box: EntityItem) {
    this.ui.Title.text = box.baseInfo?.name ?? '';
    this.ui.listItem.array = choicesOf(box);
    super.Draw(box);
  }
  protected override showPicks() {
    this.ui.listItem.refresh();
    this.ui.labHasChoose.text = `${LT('已选择')}:  ${this.Used}/${this.m_Max}`;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    SelectNumGrid2: Choice;
  }
}
cell('SelectNumGrid2', (k, choice) => {
  const chooser = TipZiXuanBox.getMe();
  const { sliPully: slider } = k;
  const { index } = choice;
  drawChoice(chooser, choice, k, k.btnDecrease, k.btnAdd);
  slider.changeHandler = (count) => {
    chooser.pick(index, count);
    // pick() ignores a count out of reach, so the slider is set back from the stored pick: with 5
    // boxes and 3 picks elsewhere, 4 falls back to 0.
    slider.value = chooser.picked(index);
  };
  set(slider, { min: 0, max: chooser.m_Max, value: chooser.picked(index) });
});
