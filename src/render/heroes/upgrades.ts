// Whatever grows step by step at a price: lords, their mounts, arts and techs, and divine beasts.
import { TblUpgrade } from '#gen/tables';
import { row } from '../../tables/rows.ts';
import { costOf } from '../deals/CostHtml.ts';

/** What grows. The level comes with a parameter: the lord whose it is, or 0. */
export const BagUpgradeDefine = { ZHENFA: 0, CHAR: 1, RIDE: 2, LordTF: 3, LordTY: 4, BeastOrder: 5, BeastUp: 6 } as const;

/** Lords pay with all that a step's kind of price names, their arts and mounts with one resource and one item, all others with items. */
function priceOf({ id, reqType, srcCost, itemCost }: TblUpgrade) {
  if (id === BagUpgradeDefine.CHAR) return [...(reqType === 1 ? [] : srcCost), ...(reqType ? itemCost : [])];
  if (id === BagUpgradeDefine.ZHENFA || id === BagUpgradeDefine.RIDE) return [...srcCost.slice(0, 1), ...itemCost.slice(0, 1)];
  return itemCost;
}
/** The step from a level to the next one. At the end there is none, or one without a price. */
export function upgradeStep(kind: (typeof BagUpgradeDefine)[keyof typeof BagUpgradeDefine], lev: number, param = 0) {
  const tpl = row(TblUpgrade, kind)?.[lev]?.[param];
  return (
    tpl && {
      tpl,
      price: priceOf(tpl)
        .map(costOf)
        .filter(({ cost }) => cost),
    }
  );
}
