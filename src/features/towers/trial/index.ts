/*
 * Registers the towers' window, the trial manager and its fights by name, and lets the game action
 * open the tower.
 */
import { ActionID, GameAction, provide } from '#kit';
import { MgrShiLianTaMain, trialField } from './MgrShiLianTaMain.ts';
import { MgrTowerTabNav } from './MgrTowerTabNav.ts';

provide('m_TowerNav', MgrTowerTabNav.getMe);
provide('m_TowerMgr', MgrShiLianTaMain.getMe);
provide('m_TowerFieldMgr', trialField);
GameAction.add({ [ActionID.FID_Shilianta]: () => MgrShiLianTaMain.getMe().TurnOn() });
