/*
 * Shows the tip of a stone item from its table row, and shares through drawKind what the row tells
 * with the tip of recorded stones. openlay stores the button flag before it opens the tip, because
 * Draw reads it.
 */
import { LingShiTpl } from '#gen/tables';
import { type LingshiTipsUI, LingshiTipUI } from '#gen/ui';
import { ActionTip, type EntityItem, GlobalRef, once, row } from '#kit';

/** What both tips tell from the stone's row. */
export function drawKind({ labEff, labCP, htmlEff }: LingshiTipUI | LingshiTipsUI, id: number) {
  // An id without a row gives "()", a score of 0 and an empty description.
  const { posname = '', score = 0, des = '' } = row(LingShiTpl, id) ?? {};
  labEff.text = `(${posname})`;
  labCP.text = String(score);
  htmlEff.html = des;
}

/** A stone that is still a plain item. */
export class Lingshitip extends ActionTip<LingshiTipUI, EntityItem> {
  static getMe = once(() => new Lingshitip(LingshiTipUI));
  m_HideBtn = true;

  override tap = this.taps({ btnforge: this.lastAction((item) => GlobalRef.LayBatchUseItm.BatchUse(item)) });
  openlay(item: EntityItem, hideButton = true) {
    this.m_HideBtn = hideButton;
    this.open(item);
  }
  override Draw(infos: EntityItem) {
    this.ui.boxItem.dataSource = { infos };
    this.ui.btnforge.visible = !this.m_HideBtn;
    drawKind(this.ui, infos.dwBaseId);
  }
}
