// The battlefield of the campaign: its stages, and the bosses along the road.
import type { TblIns } from '#gen/tables';
import { type FightResult, FProcMgr, GlobalData, GlobalID, GlobalRef, type IdCount, InsMapType, once } from '#kit';
import { Hunt } from './Hunt.ts';

const BEGINNER = 293,
  ADVICE = 294;
const counts = (goods: FightResult['items']) => goods.map(({ itemid: id, itemcount: cnt }): IdCount => ({ id, cnt }));

export class FightLay extends FProcMgr {
  static getMe = once(() => new FightLay(InsMapType.IMT_ZhengZhan));
  /** The player comes back to the battle when he has seen what he won. */
  #returns = false;
  /** Group of the tutorial that follows a victory; the stage is passed by the time it is told. */
  #guide = 0;

  get prevFight() {
    return this.#returns;
  }
  set prevFight(returns: boolean) {
    if (this.#returns && !returns) GlobalRef.s_FunEntry?.Turn2Combat();
    this.#returns = returns;
  }
  override Opened() {
    super.Opened();
    this.#guide = Hunt.getMe().stageTpl?.guideEnd ?? 0;
  }
  override FightRet(result: FightResult, ins: TblIns) {
    if (result.thecode) return;
    if (!result.win) {
      super.FightRet(result, ins);
      if (GlobalData.CoinRes.Lev <= GlobalID.getVal(BEGINNER)) GlobalRef.s_YinDao?.AddGuide(GlobalID.getVal(ADVICE));
    } else if (!this.#guide || !GlobalRef.s_YinDao?.AddGuide(this.#guide)) this.OpenLay_Succ(result, ins);
  }
  OpenLay_Succ({ res, items, expdetail }: FightResult, ins: TblIns) {
    if (expdetail) return GlobalRef.LayFZZOverride?.showInfo([...counts(res), ...counts(items)], ins.id);
    this.CloseRelativeLay(true);
    this.prevFight = true;
  }
}
