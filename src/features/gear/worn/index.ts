// What heroes and lords wear.
import { provide } from '#kit';
import { EquiplistPanelLeadrole } from './EquiplistPanelLeadrole.ts';
import { LayEquipChange } from './LayEquipChange.ts';
import { MgrHeroEquip } from './MgrHeroEquip.ts';

// The getter itself is handed over, not its result, so these lines do not call getMe themselves.
provide('s_CEquipMgr', MgrHeroEquip.getMe);
provide('LayEquipChange', LayEquipChange.getMe);
provide('EquiplistPanelLeadrole', EquiplistPanelLeadrole.getMe);
