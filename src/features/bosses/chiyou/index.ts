/*
 * Registers the Chiyou screen and the field manager for his fights under their global names, and
 * lets the FarBoss action open the screen. The field manager leads back to that screen.
 */
import { ActionID, FProcMgr, GameAction, InsMapType, LayJieSuan2, once, provide } from '#kit';
import { LayCYBoss } from './LayCYBoss.ts';
import { LayCYFail } from './LayCYFail.ts';

provide('LayCYBoss', LayCYBoss.getMe);
provide(
  's_BossField',
  once(
    () =>
      new FProcMgr(InsMapType.IMT_ChiYou, {
        back: LayCYBoss.getMe,
        // A getter, so each read gives the current ShowHP and not the one at construction.
        get bossDmg() {
          return LayCYBoss.getMe().ShowHP;
        },
        ownResult({ win, items: rwds }, { id, mapActType }) {
          if (win) LayJieSuan2.getMe().OpenLay({ rwds }, mapActType, false, id);
          else LayCYFail.getMe().Open(rwds, id);
        },
      }),
  ),
);
GameAction.add({ [ActionID.FarBoss]: () => LayCYBoss.getMe().TurnOn() });
