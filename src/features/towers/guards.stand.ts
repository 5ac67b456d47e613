// What guards towers, and what is sold in them.
import { TblShop } from '#gen/tables';
import { sample } from '#stand/pack';

export { guard } from '#stand/guards';
/** What the shop of a tower sells to those who have come so high. */
export const sells = (type: number, shopName: string, floors: readonly number[]) =>
  sample(
    TblShop,
    ...floors.map((unlockNum, n) => ({
      id: 1000 * type + n,
      type,
      shopName,
      moneyType: 2,
      dwBaseId: [207015, 400101, 207012, 400108][n % 4]!,
      dwCount: 1 + (n % 4 === 1 ? 40 : n),
      price: 60 * (n + 1),
      limit: 1,
      unlockNum,
      unlockType: 1,
    })),
  );
