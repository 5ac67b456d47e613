// What heroes and lords wear.
import { provide } from '#kit';
import { LayEquipChange } from './LayEquipChange.ts';
import { MgrHeroEquip } from './MgrHeroEquip.ts';

provide('s_CEquipMgr', MgrHeroEquip.getMe);
provide('LayEquipChange', LayEquipChange.getMe);
