/*
 * Registers the ladder's screen and the field for its fights with the kit, and binds the actions
 * that enter the ladder or replay a shared fight.
 */
import { ActionID, FProcMgr, GameAction, GlobalRef, InsMapType, idOf, once, provide, TypeOfFight } from '#kit';
import './cells.ts';
import { MgrKFJJ } from './MgrKFJJ.ts';

provide('s_KF_Race', MgrKFJJ.getMe);
provide(
  's_KF_RaceField',
  once(() => new FProcMgr(InsMapType.IMT_TianTi, { back: () => GlobalRef.s_KF_Race, over: () => MgrKFJJ.getMe().tellResult() })),
);
GameAction.add({
  [ActionID.FID_KuafuLadder]: () => MgrKFJJ.getMe().enter(),
  [ActionID.LadderFight]: ({ value = '' }) => GlobalRef.s_Video.replay(TypeOfFight.TF_LAD, idOf(value)),
});
