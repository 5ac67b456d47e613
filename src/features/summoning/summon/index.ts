// Heroes are drawn here; every draw of other features shows here, too, what it brought.
import { ActionID, GameAction, provide } from '#kit';
import { CardProbSummon } from './CardProbSummon.ts';
import { MgrMainSummon } from './MgrMainSummon.ts';
import { SumAniPanel } from './SumAniPanel.ts';

provide('s_SummonMgr', MgrMainSummon.getMe);
provide('SumAniPanel', SumAniPanel.getMe);
provide('CardProbSummon', CardProbSummon.getMe);
GameAction.add({ [ActionID.FID_Chouka]: () => MgrMainSummon.getMe().TurnOn() });
