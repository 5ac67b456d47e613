/*
 * Registers the tier screen and its battlefield under global names and ties three action ids to
 * their screens. When the field is over, `tellResult` passes on the waiting result and clears it,
 * so the same result is not shown after a later fight.
 */
import { ActionID, FProcMgr, GameAction, GlobalRef, InsMapType, idOf, once, provide } from '#kit';
import { LayCFFRet } from './LayCFFRet.ts';
import { LayChaoFanMatch } from './LayChaoFanMatch.ts';
import { LayChaoFanSeasonInfo } from './LayChaoFanSeasonInfo.ts';
import { MgrChaoFan } from './MgrChaoFan.ts';

/** The result comes with the record. */
function tellResult() {
  const match = LayChaoFanMatch.getMe();
  if (match.chlgInfo) LayCFFRet.getMe().showRet(match.chlgInfo);
  match.chlgInfo = undefined;
}
provide('s_KingRoad', MgrChaoFan.getMe);
provide(
  's_KingRoadField',
  once(() => new FProcMgr(InsMapType.IMT_WuDaoHui, { back: () => GlobalRef.s_KingRoad, over: tellResult })),
);
GameAction.add({
  [ActionID.FID_Chaofan]: () => MgrChaoFan.getMe().TurnOn(),
  [ActionID.FarRanks]: () => MgrChaoFan.getMe().TurnOn(),
  [ActionID.SharedSeason]: ({ value = '' }) => LayChaoFanSeasonInfo.getMe().ShowRstTar(idOf(value)),
});
