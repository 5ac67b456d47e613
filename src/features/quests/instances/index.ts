// Daily instances, one of the trials.
import { ActionID, GameAction, provide } from '#kit';
import { FLayDayIns, MgrInsDay } from './MgrInsDay.ts';

/**
 * Shared by both actions. The manager is asked for when an action runs, not while this module
 * loads.
 */
const open = () => MgrInsDay.getMe().TurnOn();
provide('m_DayInsMgr', MgrInsDay.getMe);
provide('m_DayInsFieldMgr', FLayDayIns.getMe);
GameAction.add({ [ActionID.FID_RiChangIns]: open, [ActionID.FID_RKIns]: open });
