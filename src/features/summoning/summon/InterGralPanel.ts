// A draw for the points that all other draws have brought.
import { TblSummon } from '#gen/tables';
import { zhaohuan1UI } from '#gen/ui';
import { draw, drawCost, GlobalRef, LotteryType, LT, MgrCmn, once, row } from '#kit';

const POINTS = LotteryType.SP_POINT;

/**
 * Keeps no state of its own: points and VIP level are read from the summon screen's manager at
 * each drawing.
 */
export class InterGralPanel extends MgrCmn<zhaohuan1UI> {
  static getMe = once(() => new InterGralPanel(zhaohuan1UI));
  override onOpen = this.whileOpen({ '3.64': () => this.Redraw() });
  override tap = this.taps({
    btnSummon: () => {
      // The panel closes before the draw is asked for; `OnSummonRet` of the summon screen shows
      // the result.
      this.TurnOff();
      draw(POINTS);
    },
  });
  override DrawUI() {
    const { ui } = this;
    const summon = GlobalRef.s_SummonMgr;
    const pool = row(TblSummon, { type: POINTS });
    ui.labVip.text = `(vip${summon.vipLev}${LT('可用)')}`;
    ui.boxCost.dataSource = pool && drawCost(pool);
    ui.btnSummon.disabled = !summon.CanSummon;
  }
}
