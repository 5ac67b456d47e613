// The workshop and its forge.
import { ActionID, GameAction, provide } from '#kit';
import { BookCombine } from './BookCombine.ts';
import { LayMakeEquip } from './LayMakeEquip.ts';
import { MgrShenbing, TipEquipInten } from './single.ts';

// What is handed over here is the getter itself, uncalled. `once` builds a window at the first
// call, so the users of a name share one instance.
provide('s_CombineMgr', BookCombine.getMe);
provide('s_EquipMake', LayMakeEquip.getMe);
provide('s_Shenbing', MgrShenbing.getMe);
provide('TipEquipInten', TipEquipInten.getMe);
GameAction.add({
  [ActionID.FID_Com]: () => BookCombine.getMe().TurnOn(),
  [ActionID.FID_ZhuangBeiQiangHua]: () => LayMakeEquip.getMe().TurnOn(),
});
