// Whatever grows step by step at a price: lords, their mounts, arts and techs, and divine beasts.
import { TblUpgrade } from '#gen/tables';
import { row } from '../../tables/rows.ts';
import { type Cost, costOf } from '../deals/CostHtml.ts';

/** What grows. The level comes with a parameter: the lord whose it is, or 0. */
export const BagUpgradeDefine = { ZHENFA: 0, CHAR: 1, RIDE: 2, LordTF: 3, LordTY: 4, BeastOrder: 5, BeastUp: 6 } as const;

/** The step from a level to the next one. At the end there is none, or one without a price. */
export function upgradeStep(kind: (typeof BagUpgradeDefine)[keyof typeof BagUpgradeDefine], lev: number, param = 0) {
  const tpl = row(TblUpgrade, kind)?.[lev]?.[param];
  if (!tpl) return undefined;
  const price: Cost[] = [...tpl.srcCost.map(costOf), ...tpl.itemCost.map(({ id: itemID, cnt: cost }) => ({ itemID, cost }))].filter(
    ({ cost }) => cost,
  );
  return { tpl, price };
}
