/*
 * Registers the peach garden, its fight field and its reward panel, and opens the garden for its
 * game action.
 */
import { actionOf, FunctionID, GameAction, provide } from '#kit';
import { FLayArmyFlag, LayRwdArmyFlag, MgrArmyFlag } from './MgrArmyFlag.ts';

provide('s_Baozi', MgrArmyFlag.getMe);
provide('s_BaoziField', FLayArmyFlag.getMe);
provide('LayRwdArmyFlag', LayRwdArmyFlag.getMe);
GameAction.add({ [actionOf(FunctionID.PEACH)]: () => MgrArmyFlag.getMe().TurnOn() });
