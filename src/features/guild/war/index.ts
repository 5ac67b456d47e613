import { ActionID, FProcMgr, GameAction, InsMapType, once, provide } from '#kit';
import { ClanBattleDetail } from './ClanBattleDetail.ts';
import { ClanBattleManager } from './ClanBattleManager.ts';

provide('s_ClanBattleMgr', ClanBattleManager.getMe);
provide('ClanBattleDetail', ClanBattleDetail.getMe);
// its fights are seen again only, since the guilds meet whether somebody looks or not
provide(
  's_ClanBattleField',
  once(() => new FProcMgr(InsMapType.IMT_ClanBattle)),
);
GameAction.add({ [ActionID.FID__CBattle]: () => ClanBattleManager.getMe().TurnOn() });
