// The main quest, and the places where tasks of all kinds are done that belong to no other feature.
import { ActionID, GameAction, GlobalRef, provide } from '#kit';
import { MgrMainTask } from './MgrMainTask.ts';

/** Whoever comes for something else would look for it where the way up points. */
const RISING = [1, 6]; // ~ `type` of quests: 1 asks for a stage, 6 for a level

provide('s_MainTask', MgrMainTask.getMe);
GameAction.add({
  [ActionID.Campaign]: ({ quest }) => {
    GlobalRef.BattleSwitch.Turn2Combat();
    if (!quest || RISING.includes(quest)) GlobalRef.s_Combat.showWayUp();
  },
  [ActionID.Heroes]: () => GlobalRef.s_CardBagMgr.TurnOn(),
  [ActionID.LineUp]: () => GlobalRef.s_FormationMgr.Open(),
});
