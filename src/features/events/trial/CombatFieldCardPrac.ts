// The fights of the hero trial since the player came in.
import type { TblIns } from '#gen/tables';
import { type FightResult, FProcMgr, GlobalData, InsMapType, once } from '#kit';

export interface Fought {
  name: string;
  won: boolean;
  /** In seconds. */
  at: number;
}
/** The newest first. */
export const fought = once(() => [] as Fought[]);

export class CombatFieldCardPrac extends FProcMgr {
  static getMe = once(() => new CombatFieldCardPrac(InsMapType.IMT_HDCardPrac));
  override FightRet(result: FightResult, ins: TblIns) {
    fought().unshift({ name: ins.name, won: result.win, at: GlobalData.SvrSecs });
    super.FightRet(result, ins);
  }
}
