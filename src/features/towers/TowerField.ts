// The battlefield of a tower. Who asks for the next floor waits here, until the fight or a refusal comes.
import { clock, FProcMgr, GlobalRef } from '#kit';

/** Nobody waits longer than this many milliseconds for an answer. */
const PATIENCE = 5000;

export class TowerField extends FProcMgr {
  #waits = false;

  awaitNext() {
    this.#waits = true;
    clock.once(PATIENCE, this, this.refused);
  }
  /** Back to the tower. */
  refused = () => {
    const waited = this.#waits;
    this.#stopWaiting();
    if (waited && !this.m_Fighting && GlobalRef.s_HandleFight?.CurFightLay === this) this.CloseRelativeLay();
  };
  #stopWaiting() {
    this.#waits = false;
    clock.clear(this, this.refused);
  }
  override SetFight(...fight: Parameters<FProcMgr['SetFight']>) {
    this.#stopWaiting();
    super.SetFight(...fight);
  }
  override CloseRelativeLay(reopen?: boolean) {
    if (!this.#waits || GlobalRef.s_HandleFight?.CurFightLay !== this) super.CloseRelativeLay(reopen);
  }
}
