/*
 * Lists the hero trial's fights from the record that CombatFieldCardPrac keeps, or a label when
 * there are none.
 */
import { NewCardFightLogUI } from '#gen/ui';
import { cell, MgrCmn, momentText, once } from '#kit';
import { type Fought, fought } from './CombatFieldCardPrac.ts';

export class NewCardFightDetail extends MgrCmn<NewCardFightLogUI> {
  static getMe = once(() => new NewCardFightDetail(NewCardFightLogUI));
  override DrawUI() {
    // The list gets a copy, so later fights added to the shared record don't alter the array it
    // holds.
    this.ui.listLog.array = [...fought()];
    this.ui.labNone.visible = !fought().length;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    TrialLogCell: Fought;
  }
}
cell('TrialLogCell', (k, { name, won, at }) => {
  k.name.text = name;
  k.result.text = won ? '胜利' : '失败';
  k.time.text = momentText('[hh]:[mm]', at);
});
