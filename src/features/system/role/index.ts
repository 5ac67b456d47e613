// What every screen asks of the signed-in player.
import type { stClanAddItem } from '#gen/net';
import { type Draft, type EntityItem, provide } from '#kit';
import { MgrRoleSubFun } from './MgrRoleSubFun.ts';

declare module '#refs' {
  interface UiEvents {
    /** The lord wears something else. */
    ItmUpdateEquip: { type: 'ItmSubInit' | 'ItmSubUpdateOrAdd' | 'ItmSubDel' | 'ItmSubWear' | 'ItmSubOff'; opItem?: EntityItem };
    UpdateBagWealth: { type: number };
    /** The player has taken another name. */
    UIE_UName: { name: string };
    UIE_EquipIni: undefined;
    UIE_EquipItem: { item: EntityItem };
    UIE_TakeOffItem: { item: EntityItem };
    /** An item is no longer shown in the bag. */
    UIE_DelItemIcon: { dwBaseId: number; item: EntityItem };
  }
  interface Notices {
    /** Items for the guild's treasury. */
    '6.55': Draft<stClanAddItem> | undefined;
    /** The player has got a gift that his channel is to hear of. */
    Spe_AddBotCard: undefined;
  }
}
provide('s_SomeMgr', MgrRoleSubFun.getMe);
