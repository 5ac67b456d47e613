// The crystal, a page of the heroes' palace.
import { ActionID, GameAction, provide } from '#kit';
import { MgrShuiJing } from './MgrShuiJing.ts';

provide('s_Crystal', MgrShuiJing.getMe);
provide('s_CrystalMain', MgrShuiJing.getMe);
GameAction.add({ [ActionID.FID_Shuijing]: () => MgrShuiJing.getMe().TurnOn() });
