/*
 * Provides the raid window as s_Grab and opens it on FID_Grab2.
 */
import { ActionID, GameAction, provide } from '#kit';
import { MgrGrab } from './MgrGrab.ts';

provide('s_Grab', MgrGrab.getMe);
GameAction.add({ [ActionID.FID_Grab2]: () => MgrGrab.getMe().TurnOn() });
