import type { TplWorldBoss } from '#gen/tables';
import type { AttemptRule } from '#kit';

/** Already the first one that is bought costs a step more than the base. */
export const attempts = (tpl: TplWorldBoss | undefined): AttemptRule => {
  const { freeNum: free = 0, buyNum: forSale = 0, baseCost = 0, bonusCost: dearer = 0 } = tpl ?? {};
  return { free, forSale, price: baseCost + dearer, dearer };
};
