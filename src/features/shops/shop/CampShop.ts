// Heroes by their camps.
import { shop3UI } from '#gen/ui';
import { CardCampType, campTabs, once } from '#kit';
import { campShop } from './fixed.ts';
import { Shop } from './Shop.ts';

export class CampShop extends Shop<shop3UI> {
  static getMe = once(() => new CampShop(shop3UI));
  override cfg = { free: true };
  /**
   * A default until InitLay puts in the reader that campTabs returns. The counter calls it at each
   * drawing, so a redraw is enough to show another camp.
   */
  #camp = () => CardCampType.CardCampType_WEI as number;
  override InitLay() {
    super.InitLay();
    this.#camp = campTabs(this.ui.tabShop, () => this.Redraw());
  }
  override Opened() {
    super.Opened();
    this.ui.tabShop.selectedIndex = 0;
  }
  protected override get counter() {
    return campShop(this.#camp());
  }
}
