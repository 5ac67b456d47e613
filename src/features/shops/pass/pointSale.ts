import { Cmd, type PointSale, ResTypeEm, sendOnce } from '#kit';

/** Points of a pass for as much premium currency. */
export const pointSale = (type: number, price: number, item: number): PointSale => ({
  price: { coinType: ResTypeEm.RTE_YB, cost: price },
  points: { id: item, cnt: price },
  buy: () => sendOnce(Cmd.buyPassPoints, { nType: type }),
});
