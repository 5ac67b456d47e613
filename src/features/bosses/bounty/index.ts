/*
 * Registers the getters of both bounty managers by name and lets the game action open the screen.
 */
import { ActionID, GameAction, provide } from '#kit';
import { FightLastDmgData } from './FightLastDmgData.ts';
import { RewardBossUIMgr } from './RewardBossUIMgr.ts';

provide('f_FightLastDmgData', FightLastDmgData.getMe);
provide('RBUIMgr', RewardBossUIMgr.getMe);
GameAction.add({ [ActionID.FID_RewardBoss]: () => RewardBossUIMgr.getMe().OpenLast() });
