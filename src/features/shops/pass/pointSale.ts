import { TblItem } from '#gen/tables';
import { Cmd, type PointSale, ResTypeEm, row, sendOnce } from '#kit';

/** Points of a pass for as much premium currency. */
export const pointSale = (type: number, price: number, item: number): PointSale => ({
  price: { coinType: ResTypeEm.RTE_YB, cost: price },
  item,
  gain: price + (row(TblItem, { id: item })?.name ?? ''),
  buy: () => sendOnce(Cmd.buyPassPoints, { nType: type }),
});
