import { daojutipsUI } from '#gen/ui';
import { once, type Shown, TipItm } from '#kit';

/** The tip of an item in the vault's window: it can be stored or taken out, and nothing else. */
export class ItemTipsVault extends TipItm {
  static getMe = once(() => new ItemTipsVault(daojutipsUI));

  override Draw(item: Shown) {
    super.Draw(item);
    const { boxUse, btnVault, btnUse, btnMelt, btnMake, btnHC, btnGetWay } = this.ui;
    boxUse.visible = btnVault.visible = true;
    btnUse.visible = btnMelt.visible = btnMake.visible = btnHC.visible = false;
    if (item.vaultType) btnGetWay.visible = false;
  }
}
