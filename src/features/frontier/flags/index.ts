// Battles for the flag.
import { ActionID, GameAction, provide } from '#kit';
import { MgrFightFlag } from './MgrFightFlag.ts';
import { MgrFlagChat } from './MgrFlagChat.ts';
import { MgrFlagMap } from './MgrFlagMap.ts';

// Provides the getters of three managers under fixed names, and lets the action FID_FightFlag turn
// on MgrFightFlag.
provide('s_duoqi', MgrFightFlag.getMe);
provide('s_duoqichat', MgrFlagChat.getMe);
provide('MgrFlagMap', MgrFlagMap.getMe);
GameAction.add({ [ActionID.FID_FightFlag]: () => MgrFightFlag.getMe().TurnOn() });
