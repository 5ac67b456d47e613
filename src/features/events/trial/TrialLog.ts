// The fights of the hero trial since the player came in.
import type { TblIns } from '#gen/tables';
import { NewCardFightLogUI } from '#gen/ui';
import { cell, type FightResult, FmtDateMs, FProcMgr, GlobalData, InsMapType, MgrCmn, once } from '#kit';

/**
 * One finished fight, kept in memory only. The list is shared by the field that writes it and the
 * window that shows it.
 */
interface Fought {
  name: string;
  won: boolean;
  /** In seconds. */
  at: number;
}
/** The newest first. */
const fought = once(() => [] as Fought[]);

export class CombatFieldCardPrac extends FProcMgr {
  static getMe = once(() => new CombatFieldCardPrac(InsMapType.IMT_HDCardPrac));
  override FightRet(result: FightResult, ins: TblIns) {
    // The entry goes in before the base class handles the result. A fight without a known last
    // result counts as lost.
    fought().unshift({ name: ins.name, won: this.m_LastFight?.win === true, at: GlobalData.SvrSecs });
    super.FightRet(result, ins);
  }
}
export class NewCardFightDetail extends MgrCmn<NewCardFightLogUI> {
  static getMe = once(() => new NewCardFightDetail(NewCardFightLogUI));
  override DrawUI() {
    // The window gets a copy, so a later fight does not change the array that its list already
    // holds.
    this.ui.listLog.array = [...fought()];
    this.ui.labNone.visible = !fought().length;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    TrialLogCell: Fought;
  }
}
cell('TrialLogCell', (k, { name, won, at }) => {
  k.name.text = name;
  k.result.text = won ? '胜利' : '失败';
  k.time.text = FmtDateMs('[hh]:[mm]', at * 1000, false);
});
