// Premium currency and jade for money, as they are sold.
import type { TplReCharge } from '#gen/tables';
import type { CellKids, xianyuchongzhiUI } from '#gen/ui';
import { cell, EconomySrv, GameArguments, ResTypeEm, sorted } from '#kit';

/**
 * Draws buyable amounts for the currency and jade pages alike. showTopUps gives the largest amount
 * to the big box and the others to the list; both cells share one drawing function, where the
 * charge type decides the currency's name and the bonus text.
 */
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
    RechargeBest: TopUp;
  }
}
const showTopUp = (k: CellKids['RechargeBox'] | CellKids['RechargeBest'], { tpl, got }: TopUp) => {
  k.icon.skin = tpl.resID;
  const jade = tpl.chargeType === Kinds.jade;
  k.num.text = tpl.yb + ResTypeEm.GetResItemName(jade ? JADE_COIN : ResTypeEm.RTE_YB);
  k.price.text = tpl.name;
  // Jade shows the tip whatever its firstCharge says; premium currency needs one above 0.
  k.tip.visible = !got && (jade || tpl.firstCharge > 0) && GameArguments.args.versiontype !== '1';
  k.bonus.text = `首充加赠${jade ? '' : tpl.firstCharge}`;
  k.btn.tap = () => EconomySrv.gotoPrepay(tpl);
};
cell('RechargeBox', showTopUp);
cell('RechargeBest', showTopUp);
/** The dearest stands first, across the whole width. */
export function showTopUps({ boxBest, listItem }: Pick<xianyuchongzhiUI, 'boxBest' | 'listItem'>, all: readonly TopUp[]) {
  const best = sorted(all, ({ tpl }) => -tpl.yb)[0];
  boxBest.visible = best !== undefined;
  if (best) boxBest.dataSource = best;
  // Compares by identity, so another entry of the same amount stays in the list.
  listItem.array = all.filter((one) => one !== best);
}
