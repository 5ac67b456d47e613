// What client and server agree on about the campaign.
import type { TblAutoHunting, TblVIP, TplStageBoss } from '#gen/tables';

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

export type Yield = 'expEff' | 'goldEff' | 'cardExpEff' | 'energyEff' | 'prestEff';
const BONUS = { expEff: 'huntExpRate', goldEff: 'huntGoldRate', cardExpEff: 'huntHeroexpRate', energyEff: '', prestEff: '' } as const;
const WHOLE = 10_000;
/** For one settlement: the stage and the last boss that was beaten both count, and an honoured guest gets his share on top. */
export function yieldOf(kind: Yield, stage: TblAutoHunting | undefined, boss: TplStageBoss | undefined, vip: TblVIP | undefined) {
  const rate = BONUS[kind];
  const bonus = (rate && vip?.[rate]) || 0;
  return Math.floor((((stage?.[kind] || 0) + (boss?.[kind] || 0)) * (WHOLE + bonus)) / WHOLE);
}
