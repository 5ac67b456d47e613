// The workshop and its forge.
import { ActionID, GameAction, provide } from '#kit';
import { BookCombine } from './BookCombine.ts';
import { LayMakeEquip } from './LayMakeEquip.ts';

provide('s_CombineMgr', BookCombine.getMe);
provide('s_EquipMake', LayMakeEquip.getMe);
GameAction.add({ [ActionID.FID_Com]: () => BookCombine.getMe().TurnOn() });
