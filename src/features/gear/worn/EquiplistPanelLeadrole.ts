// What else the lord on the screen could wear in a place: pieces of his own kind, but none that another lord claims.
import { zhuangbeigenghuanUI } from '#gen/ui';
import { type EntityItem, GlobalRef, ItemEm, once } from '#kit';
import { LayEquipChange } from './LayEquipChange.ts';

export class EquiplistPanelLeadrole extends LayEquipChange {
  static override getMe = once(() => new EquiplistPanelLeadrole(zhuangbeigenghuanUI));
  override get owner() {
    return GlobalRef.s_Lord.curOnlyid;
  }
  override fits({ equipInfo, baseInfo }: EntityItem, index: number) {
    const { leadroleId = 0 } = equipInfo ?? {};
    const his = !leadroleId || leadroleId === GlobalRef.s_Lord.currIndex;
    return equipInfo?.index === index && baseInfo?.subType === ItemEm.ItemEm_Sub_LordEquip && his;
  }
}
