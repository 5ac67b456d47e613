/*
 * Registers the boss hub and lets its action open it.
 */
import { ActionID, GameAction, provide } from '#kit';
import { MgrBossList } from './MgrBossList.ts';

provide('s_BossList', MgrBossList.getMe);
GameAction.add({ [ActionID.FID_Bossrukou]: () => MgrBossList.getMe().TurnOn() });
