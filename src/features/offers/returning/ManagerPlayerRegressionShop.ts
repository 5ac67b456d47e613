/*
 * Lists the packs whose ids stand in the desc of the tab's first row, sold ones last.
 */
import { huodongzi1UI } from '#gen/ui';
import { once, packsIn, soldLast } from '#kit';
import { HuiGui, ReturnPanel } from './ReturnPanel.ts';

/** Packs for money. */
export class ManagerPlayerRegressionShop extends ReturnPanel<huodongzi1UI> {
  static getMe = once(() => new ManagerPlayerRegressionShop(huodongzi1UI, HuiGui.Mall));
  /**
   * Redraw does nothing before the first "28.130", so an earlier event is harmless.
   */
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override DrawUI() {
    this.showPicture(this.ui.imgAD);
    this.ui.listRwds.array = soldLast(packsIn(this.lines()[0]?.tpl.desc));
  }
}
