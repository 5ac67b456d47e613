// Several robberies at once: how each went, one after the other.
import { TblItem } from '#gen/tables';
import { duobao4UI } from '#gen/ui';
import { cell, cStr, html, LT, MgrCmn, once, QualityDefine, richText, row, showSpoils } from '#kit';
import { Outcome, spoilsOf } from './Raid.ts';

interface Robbed {
  resulttype: number;
  pieceid: number;
  /** From 1. */
  index: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RobResCell: Robbed;
  }
}
const NEXT = 500;
const LONG = 6;

export class RobRwdTip extends MgrCmn<duobao4UI> {
  static getMe = once(() => new RobRwdTip(duobao4UI));
  #all: readonly Robbed[] = [];

  open(results: readonly Robbed[]) {
    // Set before the window opens, because Opened starts to reveal from it.
    this.#all = results;
    this.TurnOn();
  }
  override Opened() {
    this.#reveal(1);
  }
  /**
   * Shows the first `count` results, scrolls to the newest, and calls itself again after NEXT
   * until none is left: three results take one second. With no results the list stays empty and no
   * timer starts. The timer hangs on untilClosed, so closing the window stops the row.
   */
  #reveal(count: number) {
    const { listRwds } = this.ui;
    listRwds.array = this.#all.slice(0, count);
    listRwds.scrollTo(count - 1);
    if (count < this.#all.length) this.untilClosed.once(NEXT, () => this.#reveal(count + 1), 'reveal');
  }
}
/** Long names are cut. */
function fragment(id: number, index: number) {
  const { name = '', quality = 0 } = row(TblItem, id) ?? {};
  // From the hundredth robbery on, the number takes one more digit, so a cut name gives up a
  // letter. A cut name also loses the closing bracket and the count.
  const cut = index > 99 ? LONG - 1 : LONG;
  return cStr(name.length > LONG ? `[${name.slice(0, cut)}...` : `[${name}]*1`, QualityDefine.GetColorBigIn(quality));
}
cell('RobResCell', (k, result) => {
  const { resulttype, pieceid, index } = result;
  const spoils = spoilsOf(result);
  if (resulttype === Outcome.lost) k.desc.html = richText('第&0&次掠夺失败', index);
  else if (resulttype === Outcome.fragment) k.desc.html = html`${LT('第&0&次掠夺成功，获得', index)}${fragment(pieceid, index)}`;
  else k.desc.html = LT('第&0&次掠夺成功，', index) + LT('未获得碎片');
  showSpoils(k.rwds, spoils, spoils.length);
});
