// Premium currency and jade for money, as they are sold.
import type { TplReCharge } from '#gen/tables';
import { cell, EconomySrv, GameArguments, png, ResTypeEm } from '#kit';

export const Kinds = { yb: 1, jade: 5 };
const JADE_COIN = 48;
export interface TopUp {
  tpl: TplReCharge;
  /** The bonus for the first time is taken. */
  got: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RechargeBox: TopUp;
  }
}
cell('RechargeBox', (k, { tpl, got }) => {
  k.icon.skin = png(tpl.resID);
  k.num.text = tpl.yb + ResTypeEm.GetResItemName(tpl.chargeType === Kinds.jade ? JADE_COIN : ResTypeEm.RTE_YB);
  k.price.text = tpl.name;
  k.tip.visible = !got && tpl.firstCharge > 0 && GameArguments.args.versiontype !== '1';
  k.bonus.text = `首充加赠${tpl.firstCharge}`;
  k.btn.tap = () => EconomySrv.gotoPrepay(tpl);
});
