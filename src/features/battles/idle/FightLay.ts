// The battlefield of the campaign: its stages, and the bosses along the road.
import type { TblAutoHunting, TblIns } from '#gen/tables';
import { type FightResult, FProcMgr, GlobalData, GlobalID, GlobalRef, InsMapType, once } from '#kit';
import { Hunt } from './Hunt.ts';
import { LayFZZOverride } from './LayFZZOverride.ts';
import { Ask } from './rules.ts';

/** Global value: up to this level, whoever loses is shown how to do better. */
const BEGINNER = 293;
/** The guide that shows it. */
const ADVICE = 294;

export class FightLay extends FProcMgr {
  static getMe = once(
    () =>
      new FightLay(InsMapType.IMT_ZhengZhan, {
        back: (home) => ({ TurnOn: () => (home ? GlobalRef.BattleSwitch.Change2Home(true) : GlobalRef.BattleSwitch.Turn2Combat()) }),
      }),
  );
  /** The stage that is fought for; it is passed by the time the result is told. */
  m_StageLB: TblAutoHunting | undefined;
  /** The last victory. */
  m_Msg: FightResult | undefined;
  m_LBIns: TblIns | undefined;
  override on = this.msgs({ '7.15': ({ opttype, thecode }) => thecode && opttype === Ask.AOT_ELITEFIGHT && this.refused() });

  /** One stage may follow the other on a field that stays open. */
  override SetFight(...fight: Parameters<FProcMgr['SetFight']>) {
    super.SetFight(...fight);
    this.m_StageLB = Hunt.getMe().stageTpl;
  }
  override FightRet(result: FightResult, ins: TblIns) {
    const { s_YinDao } = GlobalRef;
    const guide = ins.id === this.m_StageLB?.insID && this.m_StageLB.guideEnd; // bosses are beaten here, too
    if (result.thecode) return;
    if (result.win) {
      [this.m_Msg, this.m_LBIns] = [result, ins];
      if (!guide || !s_YinDao.AddGuide(guide, () => this.OpenLay_Succ())) this.OpenLay_Succ();
      return;
    }
    Hunt.getMe().lost = this.m_StageLB?.id ?? 0;
    super.FightRet(result, ins);
    if (GlobalData.CoinRes.Lev <= GlobalID.getVal(BEGINNER)) s_YinDao.AddGuide(GlobalID.getVal(ADVICE));
  }
  OpenLay_Succ() {
    const { res = [], items = [], expdetail } = this.m_Msg ?? {};
    if (expdetail) LayFZZOverride.getMe().showInfo([...res, ...items], this.m_LBIns?.id);
    else this.CloseRelativeLay(); // what was won is told by itself
  }
}
