// Where fights of the arena are seen.
import { FProcMgr } from '#kit';
import { MgrJingjichang } from './MgrJingjichang.ts';

/** A message of the arena's own tells the result. */
export class CombatFieldArena extends FProcMgr {
  override OnPlayFightEnd() {
    MgrJingjichang.getMe().tellResult();
  }
}
