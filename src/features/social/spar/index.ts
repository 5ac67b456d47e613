/*
 * Registers the friendly fights and their fight field, whose ending goes to tellResult, and makes
 * chat links replay the numbered fight.
 */
import { ActionID, FProcMgr, GameAction, InsMapType, once, provide } from '#kit';
import { FriendlyFights } from './FriendlyFights.ts';

provide('FriendlyFights', FriendlyFights.getMe);
provide(
  's_FightField',
  once(
    () =>
      new FProcMgr(InsMapType.IMT_QieCuo, {
        ownResult: ({ win }) => FriendlyFights.getMe().tellResult(win),
      }),
  ),
);
GameAction.add({ [ActionID.FriendlyFight]: ({ value }) => FriendlyFights.getMe().watch(Number(value)) });
