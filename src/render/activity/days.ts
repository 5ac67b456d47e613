// Days of a login reward: free ones are claimed, others are bought once the player has come that often.
import type { CellRecords } from '#gen/ui';
import { LT } from '../../utils/StrUtils.ts';
import { cell } from '../logic/cell.ts';
import { buy, type Claim, claim } from '../logic/helpers.ts';

export interface SignDay extends Claim {
  /** From 1. */
  readonly day: number;
  readonly rwds: readonly CellRecords['RTIconGridWithName1'][];
  /** Of a day that is bought. */
  readonly price?: string;
  take(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    HefuSignBox: SignDay;
  }
}
cell('HefuSignBox', (k, day) => {
  const { price, got, can } = day,
    take = () => day.take();
  k.day.text = LT(100297) + day.day + LT(100327);
  k.listItem.array = day.rwds;
  claim(k.btnDone, day, take, k.tip);
  if (price === undefined) return;
  buy(k.btnDone, { price, left: Number(!got) }, take);
  k.btnDone.disabled = got || !can;
});
