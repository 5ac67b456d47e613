import { ActionID, FunctionID, GameAction, once, provide } from '#kit';
import { ModeList } from './ModeList.ts';

/** Contests between all servers, and what is fought over on maps. */
export const contests = once(() => new ModeList('跨服战场', FunctionID.FID_RKCS, 1, 99));
const wars = once(() => new ModeList('群雄逐鹿', FunctionID.FID_QXZL, 100, 999));
provide('s_KFMgr', contests);
GameAction.add({
  [ActionID.FID_RKCS]: () => contests().TurnOn(),
  [ActionID.FID_QXZL]: () => wars().TurnOn(),
});
