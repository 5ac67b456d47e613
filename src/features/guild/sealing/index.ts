/*
 * Provides the sealing manager as s_fm and opens it by its action.
 */
import { ActionID, GameAction, provide } from '#kit';
import { MgrClanFm } from './MgrClanFm.ts';

provide('s_fm', MgrClanFm.getMe);
GameAction.add({ [ActionID.FID_FM]: () => MgrClanFm.getMe().TurnOn() });
