import { type EntityItem, provide } from '#kit';
import './cells.ts';
import { EquipTipLeadrole, EquipTipTuPo, TipEquips } from './TipEquips.ts';

declare module '#refs' {
  interface EquipSlot {
    index: number;
    equip: EntityItem | null;
    cardid: number;
  }
}
provide('TipEquips', TipEquips.getMe);
provide('EquipTipLeadrole', EquipTipLeadrole.getMe);
provide('EquipTipTuPo', EquipTipTuPo.getMe);
