// Where fights of the arena are seen.
import { FProcMgr } from '#kit';
import { askRecords, MgrJingjichang } from './MgrJingjichang.ts';

/** A message of the arena's own tells the result; whoever has watched a record comes back to the others. */
export class CombatFieldArena extends FProcMgr {
  override OnPlayFightEnd() {
    if (this.m_IsRep) askRecords();
    else MgrJingjichang.getMe().tellResult();
  }
}
