// Events of servers that were merged: goals for points, tasks, packs, a present, and something back for each day's top-up.
import { RegAct } from '#kit';
import { ManagerHefuReward } from './ManagerHefuReward.ts';
import { ManagerHefuTask } from './ManagerHefuTask.ts';
import { MgrHFTarAC } from './MgrHFTarAC.ts';
import { MgrMerageSvrHuikui } from './MgrMerageSvrHuikui.ts';
import { MgrMerageSvrSHop } from './MgrMerageSvrSHop.ts';

RegAct(50, MgrHFTarAC.getMe);
RegAct(53, MgrMerageSvrSHop.getMe);
RegAct(54, ManagerHefuTask.getMe);
RegAct(55, ManagerHefuReward.getMe);
RegAct(56, MgrMerageSvrHuikui.getMe);
