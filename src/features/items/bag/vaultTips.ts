// The tips of items that go into the vault or out of it.
import { daojutipsUI } from '#gen/ui';
import { type Counting, CountTip, type EntityItem, LT, moveItem, once, type Shown, TipItm } from '#kit';

/** The tip of an item in the vault's window: it can be stored or taken out, and nothing else. */
export class ItemTipsVault extends TipItm {
  static getMe = once(() => new ItemTipsVault(daojutipsUI));

  override Draw(item: Shown) {
    super.Draw(item);
    const { boxUse, btnVault, btnUse, btnMelt, btnGetWay } = this.ui;
    boxUse.visible = btnVault.visible = true;
    btnUse.visible = btnMelt.visible = false;
    if (item.vaultType) btnGetWay.visible = false;
  }
}

/** How many of a stack go into the vault, or out of it. */
export class TipsVault extends CountTip<EntityItem> {
  static getMe = once(() => new TipsVault());

  protected override counting(item: EntityItem): Counting {
    const deed = LT(item.vaultType ? '取出' : '存放#100536');
    return {
      title: deed,
      item,
      itemTap: () => {},
      caption: LT(item.vaultType ? '取出数量：' : '存放数量：'),
      max: item.dwCount,
      start: 1,
      ok: deed,
      done: (count) => moveItem(item, count),
    };
  }
}
