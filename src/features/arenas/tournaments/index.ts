/*
 * Hands the tournament managers to the rest of the program: each is provided under a fixed name by
 * its `getMe`, and three game actions open theirs with `TurnOn`. The actions ask for the manager
 * when they run, not when they are added.
 */
import { ActionID, GameAction, provide } from '#kit';
import { LayGuanJunRec } from './LayGuanJunRec.ts';
import { ManagerBarrageChild } from './ManagerBarrageChild.ts';
import { MgrBarrage } from './MgrBarrage.ts';
import { MgrCyMain } from './MgrCyMain.ts';
import { MgrGuanJun } from './MgrGuanJun.ts';
import { MgrKFGuanjunRace } from './MgrKFGuanjunRace.ts';

provide('MgrBarrage', MgrBarrage.getMe);
provide('ManagerBarrageChild', ManagerBarrageChild.getMe);
provide('s_GJS_RaceLay', LayGuanJunRec.getMe);
provide('s_GJSMgr', MgrGuanJun.getMe);
provide('s_KF_Chapion', MgrKFGuanjunRace.getMe);
provide('s_KF_GodFight', MgrCyMain.getMe);
GameAction.add({
  [ActionID.WarGod]: () => MgrCyMain.getMe().TurnOn(),
  [ActionID.FID_Guanjunsai]: () => MgrGuanJun.getMe().TurnOn(),
  [ActionID.FID_Kuafuguanjun]: () => MgrKFGuanjunRace.getMe().TurnOn(),
});
