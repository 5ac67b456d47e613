// The gem dungeon, one of the trials.
import { ActionID, FProcMgr, GameAction, GlobalRef, InsMapType, LayJieSuan2, once, provide } from '#kit';
import { MgrGemIns } from './MgrGemIns.ts';

/** Its victory stays until the player leaves it. */
class PanelGemInsRet extends LayJieSuan2 {
  static override getMe = once(() => new PanelGemInsRet());
  protected override get stays() {
    return 0;
  }
}
export const field = once(
  () =>
    new FProcMgr(InsMapType.IMT_Gem, {
      // A function, so the manager is looked up only when it is needed; it is provided further
      // down.
      back: () => GlobalRef.s_GemIns,
      ownResult({ win, items: rwds }, { id }) {
        // A victory ends here with its own window. Past this line the fight was lost: tip is set
        // to false first, which quiets the hub's dot for today, and then the common window for
        // defeats opens.
        if (win) return PanelGemInsRet.getMe().OpenLay({ rwds }, InsMapType.IMT_Gem, false, id);
        MgrGemIns.getMe().tip = false;
        GlobalRef.LayFightFail.OpenLay(InsMapType.IMT_Gem, id);
      },
    }),
);
provide('s_GemIns', MgrGemIns.getMe);
provide('s_GemInsField', field);
GameAction.add({ [ActionID.FID_GemIns]: () => MgrGemIns.getMe().TurnOn() });
