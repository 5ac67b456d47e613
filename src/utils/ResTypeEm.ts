// Resources: amounts of the player as he sees them, each with an item that gives its name and pictures.
import { TblItem, TplCoin } from '#gen/tables';
import { row, rows } from '../tables/rows.ts';

/** Resources of the kinds of wealth that no row names. */
const UNNAMED: Partial<Record<number, number>> = { 3: 1, 15: 12, 23: 17, 5: 2, 7: 8, 62: 55 };
/** Always counted apart, whatever its row says. */
const LS_POINT = 55;

export const ResTypeEm = {
  /** The resource that a kind of wealth counts, 0 for none. */
  GetResType: (wealth: number) => rows(TplCoin, { wealth })[0]?.id ?? UNNAMED[wealth] ?? 0,
  /** The kind of wealth that holds a resource, 0 for none. */
  GetVctType: (resource: number) => (resource === LS_POINT ? 62 : (row(TplCoin, { id: resource })?.wealth ?? 0)),
  GetResItemName(resource: number) {
    const item = row(TplCoin, resource)?.item;
    return (item && row(TblItem, item)?.name) || '';
  },
};
