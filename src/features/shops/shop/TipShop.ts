// A shop by itself.
import { shop4UI } from '#gen/ui';
import { LT, once } from '#kit';
import type { Counter } from './counter.ts';
import { fixedShop } from './fixed.ts';
import { Shop } from './Shop.ts';

export class TipShop extends Shop<shop4UI> {
  static getMe = once(() => new TipShop(shop4UI));
  override cfg = { free: true, hideSheildTip: true };
  /**
   * Kept as a function, so that each redraw after a purchase asks for the current wares instead of
   * showing old ones.
   */
  #shop: () => Counter = () => fixedShop(0);
  openShop(shop: () => Counter) {
    // Before the first opening there may be no view to rewind.
    this.view?.rewind();
    this.#shop = shop;
    return this.TurnOn();
  }
  protected override get counter() {
    return this.#shop();
  }
  override DrawUI() {
    super.DrawUI();
    this.ui.title.text = this.counter.name + LT('商店');
  }
}
