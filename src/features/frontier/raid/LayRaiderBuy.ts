// Buys energy for the raid.
import { affordable, BuyTip, FlowTextUtils, GlobalID, lacks, once, ResTypeEm } from '#kit';
import { Ask, ENERGY, raid, Setting } from './Raid.ts';

/** What the dialog shows as energy. */
const PILL = 206150;
/**
 * Worked out anew on each call, so it follows the global value.
 */
const price = () => ({ coinType: ResTypeEm.RTE_YB, cost: GlobalID.getVal(Setting.price) });

export class LayRaiderBuy extends BuyTip<null> {
  static getMe = once(() => new LayRaiderBuy());
  protected offer() {
    // Limited by money as well as by the purchases left, and the dialog starts at this most.
    const max = Math.min(affordable(price()), raid().purchasesLeft);
    const buy = (param1: number) => raid().ask(Ask.energy, { param1 });
    return { item: { id: PILL, cnt: 1 }, price: price(), max, start: max, about: ENERGY, buy };
  }
}
export function buyEnergy() {
  // With no purchases left the player only gets a message; the dialog opens when he can also pay
  // for at least one.
  if (!raid().purchasesLeft) FlowTextUtils.messageLocal('购买次数已用完#101567');
  else if (!lacks(price())) LayRaiderBuy.getMe().open(null);
}
