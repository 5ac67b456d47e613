// The vault, beside the bag.
import { cangkuUI } from '#gen/ui';
import { cell, EntityItem, GlobalData, ItemPos, MgrCmn, moveItem, once, showIcon } from '#kit';
import { SortItm } from './entries.ts';
import { ItemTipsVault } from './ItemTipsVault.ts';

declare module '#gen/ui' {
  interface CellRecords {
    /** Places without an item are a promise of room. */
    VaultCell: EntityItem | 'free';
  }
}
const ROW = 5;
const LEAST = 10;
const grids = ({ usedGrid, maxGrid }: typeof GlobalData.Vault) => `（${usedGrid}/${maxGrid}）`;

/** Items go between bag and vault: whole stacks with one tap, or as many as the player says. */
export class MgrStoreBag extends MgrCmn<cangkuUI> {
  static getMe = once(() => new MgrStoreBag(cangkuUI));
  override cfg = { free: true };

  override on = this.msgs({
    '3.14': () => this.Redraw(),
    UIE_ItemUpdate: (b) => this.#changed(b.btPosition),
    UIE_DeleteItemFinal: (b) => this.#changed(b.dwPos),
  });
  get FastAcc() {
    return this.ui.btnFastAccess.selected;
  }
  override InitLay() {
    this.ui.btnFastAccess.selected = true;
  }
  /**
   * Only opening scrolls both lists to the top; a redraw after a move does not touch the scroll
   * bars.
   */
  override Opened() {
    for (const list of [this.ui.listItemsPack, this.ui.listItemsVault]) list.scrollBar.value = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const { GetBag: bag, Vault: vault } = GlobalData;
    const stored = [...vault.items.values()].sort(SortItm);
    // Filled up to whole rows, and never fewer than two: 7 stacks give 10 places, 12 give 15, an
    // empty vault 10.
    const places = Math.max(LEAST, Math.ceil(stored.length / ROW) * ROW);
    // Marked before the lists are filled, because the tips read this to offer taking out instead
    // of storing.
    for (const item of stored) item.vaultType = 1;
    ui.labCountPack.text = grids(bag);
    ui.labCountVault.text = grids(vault);
    // Items whose base row does not allow the vault are left out here, though labCountPack still
    // counts the whole bag.
    ui.listItemsPack.array = [...bag.items.values()].filter((i) => i.baseInfo?.vault).sort(SortItm);
    ui.listItemsPack.visible = ui.listItemsPack.array.length > 0;
    ui.labNone.visible = !ui.listItemsPack.visible;
    ui.listItemsVault.array = Array.from({ length: places }, (_, n) => stored[n] ?? 'free');
  }
  #changed(place: number) {
    // Changes in other places, such as worn equipment, need no redraw.
    if (place === ItemPos.Vault || place === ItemPos.Bag) this.later(this.#redraw);
  }
  #redraw = () => this.Redraw();
}

cell('VaultCell', (k, item, self) => {
  const stored = item instanceof EntityItem ? item : undefined;
  showIcon(k.ctn, stored);
  // A free place gets no tap at all. Fast access is read at the moment of the tap, so switching it
  // works without a redraw.
  self.tap = stored && (() => (MgrStoreBag.getMe().FastAcc ? moveItem(stored, stored.dwCount) : ItemTipsVault.getMe().Open(stored)));
});
