// The shapes that a line-up can have: which of its places are open.
import { TplFmtShape } from '#gen/tables';
import { yingxiongbuzhen4UI } from '#gen/ui';
import { cell, Image, type LineUpEditor, once, rows, TipsCmn } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    FmtShapeGrid: { tpl: TplFmtShape; current: boolean };
  }
}
export class TipsFmtShape extends TipsCmn<yingxiongbuzhen4UI, LineUpEditor> {
  static getMe = once(() => new TipsFmtShape(yingxiongbuzhen4UI));
  /**
   * Choosing a cell only moves the selection; the line-up changes when the button is tapped. With
   * nothing selected the shape stays as it was, and the window closes all the same.
   */
  override tap = this.taps({
    btnDone: () => {
      const { listFmts } = this.ui;
      const chosen = listFmts.array[listFmts.selectedIndex];
      if (this.m_Data && chosen) this.m_Data.saveFmtShape = chosen.tpl.id;
      this.TurnOff();
    },
  });
  override InitLay() {
    this.ui.listFmts.selects = true;
  }
  override Draw({ saveFmtShape }: LineUpEditor) {
    const { listFmts } = this.ui;
    listFmts.array = rows(TplFmtShape).map((tpl) => ({ tpl, current: tpl.id === saveFmtShape }));
    // If no row has the saved id, the index is -1 and nothing is selected.
    listFmts.selectedIndex = listFmts.array.findIndex(({ current }) => current);
  }
}
cell('FmtShapeGrid', (k, { tpl, current }) => {
  // Other children are filtered out before counting, so that the first image is place 0, the next
  // place 1, and so on.
  for (const [pos, dot] of k.boxDots.children.filter((child) => child instanceof Image).entries())
    dot.alpha = tpl.fmts.includes(pos) ? 1 : 0.15;
  k.name.text = tpl.name;
  k.cur.visible = current;
});
