// What client and server agree on about the campaign.
import { type TblAutoHunting, type TblVIP, TplQuickHuntCost, type TplStageBoss } from '#gen/tables';
import { GlobalID, row } from '#kit';

/** What "7.14" asks for. */
export const Ask = {
  AOT_GETPRIZENOMAL: 0,
  AOT_GETPRIZEQUICK: 1,
  AOT_ELITEFIGHT: 2,
  AOT_STEPPRIZE: 4,
  AOT_NEWPLAYERPRIZE: 5,
  AOT_LILIANBOSS: 6,
} as const;
/** A quick battle brings what so many seconds on the stage do. */
export const QUICK_SECS = 7200;
/** The item that pays for one. */
export const QUICK_CARD = 207021;

/** Settings: how many quick battles of a day cost nothing, and how many can be bought. */
const Setting = { free: 13, forSale: 99 };
/** What his VIP level lets him buy besides, among its counts. */
const VIP_FORSALE = 7;
const LAST_PRICE = 6;
/** What adds to them: running privileges by their kind, the day's meals, an event, and the row of his VIP level. */
interface QuickMore {
  privilege: (kind: number) => number;
  meals: number;
  event: number;
  vip: TblVIP | undefined;
}
/** The quick battles of a day: how many there are and are left, and what the next one costs that is not free. */
export function quickBattles({ used, bought }: { used: number; bought: number }, { privilege, meals, event, vip }: QuickMore) {
  const free = GlobalID.getVal(Setting.free) + privilege(0) + meals;
  const forSale = GlobalID.getVal(Setting.forSale) + privilege(5) + event + (vip?.privDic[VIP_FORSALE] ?? 0);
  return {
    free,
    forSale,
    freeLeft: Math.max(0, free - used),
    left: Math.max(0, free + forSale - used - bought),
    price: (row(TplQuickHuntCost, bought + 1) ?? row(TplQuickHuntCost, LAST_PRICE))?.reqYB ?? 0,
  };
}

export type Yield = 'expEff' | 'goldEff' | 'cardExpEff' | 'energyEff' | 'prestEff';
const BONUS = { expEff: 'huntExpRate', goldEff: 'huntGoldRate', cardExpEff: 'huntHeroexpRate', energyEff: '', prestEff: '' } as const;
const WHOLE = 10_000;
/** For one settlement: the stage and the last boss that was beaten both count, and the VIP level adds its share. */
export function yieldOf(kind: Yield, stage: TblAutoHunting | undefined, boss: TplStageBoss | undefined, vip: TblVIP | undefined) {
  const rate = BONUS[kind];
  const bonus = (rate && vip?.[rate]) || 0;
  return Math.floor((((stage?.[kind] || 0) + (boss?.[kind] || 0)) * (WHOLE + bonus)) / WHOLE);
}
