/*
 * Registers the purgatory tower and its fight field, and opens the tower for its game action.
 */
import { actionOf, FunctionID, GameAction, provide } from '#kit';
import { MgrLianYuTaMain, purgatoryField } from './MgrLianYuTaMain.ts';

provide('m_TowerLianYu', MgrLianYuTaMain.getMe);
provide('s_AdventureField', purgatoryField);
GameAction.add({ [actionOf(FunctionID.FID_LianYu)]: () => MgrLianYuTaMain.getMe().TurnOn() });
