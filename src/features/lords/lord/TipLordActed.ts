// A lord has come to the player's side.
import type { TblChar } from '#gen/tables';
import { shenqijihuotishiUI } from '#gen/ui';
import { cell, FeatureUtils, LT, once, showFigure, showHead, TipsCmn } from '#kit';
import { LORDS, lordOf } from '../lords.ts';

/**
 * Announces a lord by his figure and a sentence of his own, and closes at a tap on the view.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RelicGrid: { tpl: TblChar };
  }
}
export class TipLordActed extends TipsCmn<shenqijihuotishiUI, { index: number }> {
  static getMe = once(() => new TipLordActed(shenqijihuotishiUI));
  override InitLay() {
    if (this.view) this.view.tap = () => this.TurnOff();
  }
  override Draw({ index }: { index: number }) {
    const { tblChar: tpl } = lordOf(index);
    this.ui.boxRelic.dataSource = tpl && { tpl };
    // The whole text is translated first and then split, so a translation must keep the separators
    // and the order of LORDS. An index outside LORDS gives position -1 and thus an empty label.
    this.ui.labRelic.text = LT('青主已激活，愿为您征战四方！|赤主已激活，愿为您征战四方！|…').split('|')[LORDS.indexOf(index)] ?? '';
  }
}
cell('RelicGrid', (k, { tpl }) => {
  showHead(k.icon, tpl.icon);
  k.name.text = tpl.name;
  showFigure(k.eff, FeatureUtils.getUIModel(tpl.uiModelC, true, tpl.uiModelW));
});
