// Events of servers that were merged: goals for points, tasks, packs, a present, and something back for each day's top-up.
import { huodongzi1UI } from '#gen/ui';
import { once, PackTab, RegAct } from '#kit';
import { ManagerHefuReward } from './ManagerHefuReward.ts';
import { ManagerHefuTask } from './ManagerHefuTask.ts';
import { MgrHFTarAC } from './MgrHFTarAC.ts';
import { MgrMerageSvrHuikui } from './MgrMerageSvrHuikui.ts';

RegAct(50, MgrHFTarAC.getMe);
RegAct(
  53,
  once(() => new PackTab(huodongzi1UI, ({ bgRes }) => bgRes)),
);
RegAct(54, ManagerHefuTask.getMe);
RegAct(55, ManagerHefuReward.getMe);
RegAct(56, MgrMerageSvrHuikui.getMe);
