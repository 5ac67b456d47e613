// The shops as the player sees them: one by itself, or all of them with their departments.
import { TblShop } from '#gen/tables';
import { shop4UI, shopUI } from '#gen/ui';
import { FeatureUtils, LT, MgrCmn, once, rows, showFigure, typeOut } from '#kit';
import { drawCounter } from './counter.ts';

/** Departments that are only reached from elsewhere, or have a page of their own. */
const APART = [0, 7, 10, 13];

const KEEPER = 500021,
  GREETING = '欢迎光临，看看今天需要些什么？';

export class TipShop extends MgrCmn<shop4UI> {
  static getMe = once(() => new TipShop(shop4UI));
  override cfg = { free: true, hideSheildTip: true };
  #shown: readonly [type: number, sub: number] = [0, -1];
  override onOpen = this.whileOpen({ shopChanged: () => this.Redraw(), UIE_URes: () => this.Redraw() });
  openType(type: number, sub: number) {
    this.#shown = [type, sub];
    return this.TurnOn();
  }
  override DrawUI() {
    const [type, sub] = this.#shown,
      first = rows(TblShop, { type, ...(sub >= 0 && { ptTab: sub }) })[0];
    this.ui.title.text = (sub < 0 ? first?.shopName : first?.ptTabName) + LT(200205);
    drawCounter(this.ui, type, sub);
  }
}

export class ShopWindow extends MgrCmn<shopUI> {
  static getMe = once(() => new ShopWindow(shopUI));
  #departments: readonly TblShop[] = [];
  override onOpen = this.whileOpen({ shopChanged: () => this.Redraw(), UIE_URes: () => this.Redraw(), UIE_MainPLev: () => this.Redraw() });
  override InitLay() {
    const { tabShop, listPoint, boxModel } = this.ui;
    showFigure(boxModel, FeatureUtils.getUIModel(KEEPER));
    tabShop.selectHandler = (type) => {
      this.#departments = [...new Map(rows(TblShop, { type }).map((tpl) => [tpl.ptTab, tpl])).values()].filter(
        (t) => !APART.includes(t.ptTab),
      );
      listPoint.selectedIndex = -1;
      listPoint.labels = this.#departments.map((t) => t.ptTabName);
      listPoint.visible = this.#departments.length > 1;
      listPoint.selectedIndex = 0;
      this.Redraw();
    };
    listPoint.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabShop.selectedIndex = 0;
    typeOut(this.ui.labWords, GREETING);
  }
  override DrawUI() {
    const { tabShop, listPoint } = this.ui;
    drawCounter(this.ui, tabShop.selectedIndex, this.#departments[listPoint.selectedIndex]?.ptTab);
  }
}
