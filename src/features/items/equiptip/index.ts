/*
 * Registers three equipment tips by name and picks the tip for items of the weapon kind. Treasures
 * go to TipLingBao and pieces at EquipPos_Xianqi to LayGodWeapon, with the general TipItm when
 * that screen is absent; the rest go to TipEquips.
 */
import { EquipDefine, GlobalRef, ItemEm, itemTips, provide, TipItm } from '#kit';
import './cells.ts';
import { EquipTipLeadrole, EquipTipTuPo, TipEquips } from './TipEquips.ts';

provide('TipEquips', TipEquips.getMe);
provide('EquipTipLeadrole', EquipTipLeadrole.getMe);
provide('EquipTipTuPo', EquipTipTuPo.getMe);
itemTips.add({
  [ItemEm.ItemEm_Wuqi](item, { canOper }) {
    const { TipLingBao, LayGodWeapon } = GlobalRef;
    const treasure = item.baseInfo?.subType === ItemEm.ItemEm_Sub_Lingbao;
    if (!treasure && item.equipInfo?.index !== EquipDefine.EquipPos_Xianqi) TipEquips.getMe().Open(item, true, canOper);
    else if (treasure && TipLingBao) TipLingBao.Open(item, true, canOper, 0, !canOper);
    else if (!treasure && LayGodWeapon) LayGodWeapon.Open(item, canOper, canOper);
    else TipItm.getIns().Open(item, canOper);
  },
});
