// Targets of the day and the week.
import { ActionID, GameAction, homeEntries, provide } from '#kit';
import { MgrDailyTask } from './MgrDailyTask.ts';

provide('s_DayTask', MgrDailyTask.getMe);
homeEntries({ btnDailyTask: () => MgrDailyTask.getMe().TurnOn() });
GameAction.add({ [ActionID.FID_RiChangTask]: () => MgrDailyTask.getMe().TurnOn() });
