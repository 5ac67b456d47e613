// What has happened to the player out there: dated lines, with the names of others and with goods.
import { TblItem } from '#gen/tables';
import { xunbao6UI } from '#gen/ui';
import { CommonColor, cell, cStr, html, type IdCount, type Markup, MgrCmn, momentText, once, row, type Words } from '#kit';

export interface Happened {
  /** Seconds. */
  readonly time: number;
  readonly words: Words;
}
declare module '#gen/ui' {
  interface CellRecords {
    ReportCell: Happened;
  }
}
const Color = { words: CommonColor.CC_Brown_L, name: CommonColor.CC_Lianghong, goods: CommonColor.CC_Lianglv };
const WHEN = '[yy]-[momo]-[dd] [hh]:[mm]:[ss]';
const SIZE = 20;
const PAD = 12;
/** In a line of the report: who, and what he won or lost. */
export const who = (name: string): Markup => cStr(name, Color.name, SIZE);
export const thing = (name: string): Markup => cStr(name, Color.goods, SIZE);
export const goods = (items: readonly IdCount[]): Markup =>
  thing(items.map(({ id, cnt }) => `${row(TblItem, id)?.name ?? ''}*${cnt}`).join('，'));

export class Report extends MgrCmn<xunbao6UI> {
  static getMe = once(() => new Report(xunbao6UI));
  #title = '';
  #lines: readonly Happened[] = [];

  /** In the order that is told. */
  open(title: string, lines: readonly Happened[]) {
    this.#title = title;
    this.#lines = lines;
    return this.TurnOn();
  }
  /** More has happened; another report may be open. */
  update(title: string, lines: readonly Happened[]) {
    if (this.#title !== title) return;
    this.#lines = lines;
    this.Redraw();
  }
  override Opened() {
    this.ui.listRec.scrollTo(0);
  }
  override DrawUI() {
    const { labTitle, listRec, imgBg } = this.ui;
    labTitle.text = this.#title;
    listRec.array = this.#lines;
    imgBg.visible = !this.#lines.length;
  }
}
/** As high as its words are. */
cell('ReportCell', (k, { time, words }, self) => {
  k.words.font = { ...k.words.font, lines: Number.POSITIVE_INFINITY, leading: 4 };
  k.words.html = html`${cStr(`[${momentText(WHEN, time)}]`, Color.words, 18)}<br/>${cStr(words, Color.words, SIZE)}`;
  k.words.height = k.words.textHeight;
  self.height = k.words.height + 2 * PAD;
});
