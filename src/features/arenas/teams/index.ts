/*
 * Makes the team arena known to the rest of the program: its window and the runner of its fights
 * are provided by name, a home button and an action open the window, and the end of the fights
 * leads to `tellResult`.
 */
import { ActionID, FProcMgr, GameAction, GlobalRef, homeEntries, InsMapType, once, provide } from '#kit';
import { MgrGroupRace } from './MgrGroupRace.ts';

provide('s_TeamJJC', MgrGroupRace.getMe);
provide(
  's_TeamJJCField',
  once(() => new FProcMgr(InsMapType.IMT_GroupJingJi, { back: () => GlobalRef.s_TeamJJC, over: () => MgrGroupRace.getMe().tellResult() })),
);
homeEntries({ btnTipTeamArena: () => MgrGroupRace.getMe().TurnOn() });
GameAction.add({ [ActionID.FID_Zudui]: () => MgrGroupRace.getMe().TurnOn() });
