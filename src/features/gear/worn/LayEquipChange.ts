// What else could take the place of a piece: all that fits, the best first.
import { TblJewel } from '#gen/tables';
import { zhuangbeigenghuanUI } from '#gen/ui';
import {
  cell,
  EntityCardMgr,
  type EntityItem,
  type EquipOp,
  type EquipSlot,
  GetEquipScore,
  GlobalData,
  GlobalRef,
  ItemEm,
  once,
  row,
  showEquipOp,
  sorted,
  TipsCmn,
} from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTEquipOpNoDel: EquipOp;
  }
}
cell('RTEquipOpNoDel', showEquipOp);

/**
 * Draw asks owner and fits for what to show, so EquiplistPanelLeadrole changes these two and uses
 * the rest as it is.
 */
export class LayEquipChange extends TipsCmn<zhuangbeigenghuanUI, EquipSlot> {
  static getMe = once(() => new LayEquipChange(zhuangbeigenghuanUI));
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw(), '3.16': () => this.Redraw() });

  /** Who is to wear it. */
  get owner() {
    return this.m_Data?.owner ?? GlobalRef.MgrHeroLay.currID;
  }
  fits(item: EntityItem, index: number) {
    return item.equipInfo?.index === index && item.baseInfo?.subType !== ItemEm.ItemEm_Sub_LordEquip;
  }
  /** Treasures go by their kind, their camp and their level, all else by its score. */
  #order(item: EntityItem) {
    const treasure = row(TblJewel, { id: item.dwBaseId });
    if (!treasure) return [0, 0, -GetEquipScore(item)];
    // Smaller comes first, hence the minus signs. A treasure of type 1 and of the wearer's camp at
    // level 8 gives -1, 0, -8 and stands before one of another camp at level 35 with -1, 1, -35.
    return [-treasure.type, treasure.type === 1 && treasure.camp === EntityCardMgr.getMe().getCard(this.owner)?.Camp ? 0 : 1, -item.param1];
  }
  override Draw({ index }: EquipSlot) {
    const { ui, owner } = this;
    const equip = GlobalRef.s_CEquipMgr.getEquip(owner, index);
    const fitting = GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter((item) => !item.expired && this.fits(item, index));
    // One function for each of the three numbers; a later one counts where the earlier ones are
    // equal.
    const by = (n: number) => (item: EntityItem) => this.#order(item)[n] ?? 0;
    ui.boxEquip.dataSource = equip ? { equip, owner, worn: true } : undefined;
    ui.listEquip.array = sorted(fitting, by(0), by(1), by(2)).map((piece) => ({ equip: piece, owner, worn: false }));
    // Looks at the pieces from the bag alone, so it also shows when a piece is worn and nothing
    // else fits.
    ui.imgNil.visible = !fitting.length;
  }
}
