// The way between the city and its battles. Whoever only watches finds the windows from which he came as he left them.
import { clock, type FProcMgr, GlobalRef, MgrCmn, notYet, once, type Panel, stageMgr } from '#kit';

export class BattleSwitch {
  static getMe = once(() => new BattleSwitch());
  HomeMode = true;
  /** When the player last went home by himself. */
  wentHome = Number.NEGATIVE_INFINITY;
  /** The city of all servers fills the stage: it makes room for a battle, and is there again when the player comes home. */
  #fromCity = false;

  /** Shows a battle; else the fight for a stage, while there is one, or the stage where the heroes fight by themselves. */
  Turn2Combat(field?: FProcMgr | Panel) {
    const { s_Guaji, s_FightFieldMgr, s_HandleFight, s_HDEntry, s_KF_City, s_Combat, s_FunEntry } = GlobalRef;
    const target = field ?? s_Guaji;
    const before = s_HandleFight.CurFightLay;
    if (!target) return void notYet('征战');
    if (!field) this.wentHome = Number.NEGATIVE_INFINITY; // he is back
    if (!field && s_FightFieldMgr.OpenByFighting()) return;
    stageMgr.ReOpenFloats();
    if ('watched' in target && target.watched) stageMgr.storeFloatsToStack(s_FunEntry.view && [s_FunEntry.view]);
    else if (field) stageMgr.turnToFight();
    else stageMgr.turnTo();
    this.HomeMode = false;
    s_HDEntry.HideByOrder(this, true);
    this.#fromCity ||= s_KF_City.isOpen;
    s_KF_City.TurnOff();
    if (before !== target) before?.TurnOff();
    if (s_Guaji !== target) s_Guaji.TurnOff();
    for (const panel of [target, s_Combat]) if (panel && !panel.isOpen) panel.TurnOn();
  }
  /** By the player himself: a fight that he has asked for, and that is still to come, does not call him back. */
  GoHome(close = false) {
    this.wentHome = clock.now;
    this.Change2Home(close);
  }
  /** Leaves the battle; `close` closes the open panels, but for those of `opener`. */
  Change2Home(close = false, opener?: object) {
    const { s_Guaji, s_HandleFight, s_HDEntry, s_KF_City, s_Combat, s_LevUpMgr } = GlobalRef;
    this.HomeMode = true;
    stageMgr.ReOpenFloats();
    if (close) {
      stageMgr.turnTo(opener instanceof MgrCmn ? opener : undefined);
      s_LevUpMgr.checkOpen();
    }
    s_HDEntry.HideByOrder(this, false);
    for (const panel of [s_Guaji, s_HandleFight.CurFightLay, s_Combat]) panel?.TurnOff();
    if (this.#fromCity) s_KF_City.TurnOn();
    this.#fromCity = false;
  }
}
