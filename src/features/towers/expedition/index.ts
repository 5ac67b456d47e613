/*
 * Offers the expedition's panels to other features by name, as getters, and lets its action open
 * the map.
 */
import { ActionID, GameAction, provide } from '#kit';
import { AdventureShop } from './counters.ts';
import { FLayYZ } from './LayYZStage.ts';
import { MgrYZ } from './MgrYZ.ts';

provide('s_YuanZhengMgr', MgrYZ.getMe);
provide('s_YuanZhengFieldMgr', FLayYZ.getMe);
provide('AdventureShop', AdventureShop.getMe);
GameAction.add({ [ActionID.FID_YuanZheng]: () => MgrYZ.getMe().TurnOn() });
