/*
 * Registers the boss screen and its field under their global names and ties an action to opening
 * the screen.
 */
import { ActionID, FProcMgr, GameAction, GlobalRef, InsMapType, once, provide } from '#kit';
import { MgrClanBoss } from './MgrClanBoss.ts';

const open = () => MgrClanBoss.getMe().TurnOn();
provide('s_ClanBoss', MgrClanBoss.getMe);
provide(
  's_ClanBossField',
  once(
    () =>
      new FProcMgr(InsMapType.IMT_ClanBoss, {
        hideFoeHud: true,
        get bossLeft() {
          return MgrClanBoss.getMe().Precent;
        },
        back: () => ({
          TurnOn() {
            // Home opens too, so closing the boss screen leaves the player there.
            GlobalRef.s_ClanMgr.TurnOn();
            return open();
          },
        }),
      }),
  ),
);
GameAction.add({ [ActionID.FID_CBoss]: open });
