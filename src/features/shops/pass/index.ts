// Passes: the window of those that belong to no event of their own.
import { homeEntries, provide } from '#kit';
import { MgrNowmalZL } from './MgrNowmalZL.ts';

provide('s_ZLMgr', MgrNowmalZL.getMe);
homeEntries({ btnZhanLing: () => MgrNowmalZL.getMe().TurnOn() });
