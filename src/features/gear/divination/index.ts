// Fate stones are divined, and two of them made into another.
import { ActionID, GameAction, provide } from '#kit';
import { MgrMingGe } from './MgrMingGe.ts';
import { MgrMingGeMerage } from './MgrMingGeMerage.ts';

provide('s_LieMing', MgrMingGe.getMe);
provide('MgrMingGeMerage', MgrMingGeMerage.getMe);
GameAction.add({ [ActionID.FID_Yunshi]: () => MgrMingGe.getMe().TurnOn() });
