// The window of the arenas of the player's own server.
import { pvpzhuUI } from '#gen/ui';
import { FunctionID, GlobalRef, once, TabFrame } from '#kit';

export class ManagerPvpParent extends TabFrame<pvpzhuUI> {
  static getMe = once(() => new ManagerPvpParent(pvpzhuUI, 'tabPvp'));
  /** Opens on the champions' tournament. */
  OpenIdx() {
    if (GlobalRef.s_FOpen.LayCanOpen(FunctionID.FID_Guanjunsai)) GlobalRef.s_GJSMgr.TurnOn();
  }
}
