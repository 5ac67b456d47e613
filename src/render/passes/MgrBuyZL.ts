// The dialog that sells a pass: what it gives at once, and what all its levels give.
import { type TblReward, TplReCharge } from '#gen/tables';
import { zhanling1UI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import { EconomySrv } from '../../logic/plat/EconomySrv.ts';
import { row } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { ActionTip } from '../dialogs/ActionTip.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import type { Pass } from './Pass.ts';

interface Sale {
  pass: Pick<Pass, 'bought'>;
  tpl: TblReward;
  /** Asked before money is spent. */
  confirm?: string | undefined;
}
/** What the button says that leads to it, or sells. */
export const passPrice = (pass: Pick<Pass, 'bought'>, tpl: TblReward | undefined) =>
  pass.bought ? LT('已购买') : (row(TplReCharge, tpl?.rechargeid ?? 0)?.name ?? '') + LT('购买#100292');

export class MgrBuyZL extends ActionTip<zhanling1UI, Sale> {
  static getMe = once(() => new MgrBuyZL(zhanling1UI));
  override onOpen = this.whileOpen({ passChanged: () => this.Redraw() });
  override tap = this.taps({
    btnBuy: this.action(({ tpl, confirm }) => {
      const pay = () => {
        EconomySrv.rechargeGoods(tpl.rechargeid);
        this.TurnOff();
      };
      if (confirm) TipBox.STip(confirm, pay);
      else pay();
    }),
  });
  override Draw({ pass, tpl }: Sale) {
    const { ui } = this;
    ui.listRwd.array = tpl.actRwd;
    ui.listAllRwd.array = tpl.showRwd;
    ui.btnBuy.label = passPrice(pass, tpl);
    ui.btnBuy.disabled = pass.bought || !row(TplReCharge, tpl.rechargeid);
  }
}
