// Orders for the heroes, which run while the player is away.
import { ActionID, GameAction, provide } from '#kit';
import { MgrBounty } from './MgrBounty.ts';

provide('s_RandYuanZheng', MgrBounty.getMe);
GameAction.add({ [ActionID.FID_XS]: () => MgrBounty.getMe().TurnOn() });
