/*
 * Registers MgrJunXu's singleton as `s_JunXu` and opens it for FID_Junxu.
 */
import { ActionID, GameAction, provide } from '#kit';
import { MgrJunXu } from './MgrJunXu.ts';

provide('s_JunXu', MgrJunXu.getMe);
GameAction.add({ [ActionID.FID_Junxu]: () => MgrJunXu.getMe().TurnOn() });
