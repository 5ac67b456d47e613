// The main quest, and the places where tasks of all kinds are done that belong to no other feature.
import { ActionID, GameAction, GlobalRef, provide } from '#kit';
import { MgrMainTask } from './MgrMainTask.ts';

provide('s_MainTask', MgrMainTask.getMe);
GameAction.add({
  [ActionID.Campaign]: () => {
    GlobalRef.BattleSwitch.Turn2Combat();
    GlobalRef.s_Combat.showWayUp();
  },
  [ActionID.Heroes]: () => GlobalRef.s_CardBagMgr.TurnOn(),
  [ActionID.LineUp]: () => GlobalRef.s_FormationMgr.Open(),
});
