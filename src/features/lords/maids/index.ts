// Where lords practise, and their maids.
import { ActionID, GameAction, provide } from '#kit';
import { GiftProgress } from './GiftProgress.ts';
import { MgrBeautyXLMain } from './MgrBeautyXLMain.ts';
import { MgrLordLv } from './MgrLordLv.ts';

// Registers three managers by name through their getMe, and makes the practice action turn on the
// same MgrLordLv that m_LordLev names.
provide('s_XiuLian', MgrBeautyXLMain.getMe);
provide('m_LordLev', MgrLordLv.getMe);
provide('p_GiftProgress', GiftProgress.getMe);
GameAction.add({ [ActionID.FID_Xiulian]: () => MgrLordLv.getMe().TurnOn() });
