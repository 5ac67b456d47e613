/*
 * Makes the quiz field reachable by name and lets its action open the door.
 */
import { ActionID, GameAction, provide } from '#kit';
import { chijipipei } from './chijipipei.ts';
import { MgrCJScene } from './MgrCJScene.ts';

provide('s_CJGameScene', MgrCJScene.getMe);
GameAction.add({ [ActionID.FID_ChiJi]: () => chijipipei.getMe().TurnOn() });
