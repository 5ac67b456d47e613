// What a limited-time race gives: prizes for places, and a share of what was spent in it.
import { type TplActivityMain, type TplActivitySub, TplCrossActRwd } from '#gen/tables';
import { GlobalID, type IdCount, rows, type Tier, tierAt, tiersOf } from '#kit';
import { boardOf } from './races.ts';

/** What places win: some win more, and some ask for a score. */
export interface Prize extends Tier {
  readonly more?: readonly IdCount[];
  readonly least?: number;
}
const TOP = 3;
const RATES = 141;
/** The rates are ten-thousandths, by board. */
const WHOLE = 10_000;
/** Which of the first three prizes a place earns: a score that is too low for it, that of a lower one. */
export function GetRwdRank(place: number, score: number, [first = 0, second = 0]: readonly number[]) {
  if (place < 1 || place > TOP) throw new Error(`no rank: ${place}`);
  const reached = score <= second ? 2 : score <= first ? 1 : 0;
  return Math.max(place - 1, reached);
}
export function prizesOf(race: TplActivityMain, lines: readonly TplActivitySub[]): readonly Prize[] {
  if (race.kuafuRankType) return tiersOf(rows(TplCrossActRwd, { type: boardOf(race) }));
  return lines.map((line) => ({
    first: line.param1,
    last: line.param2,
    rwds: line.rwd1,
    more: line.rwd0,
    ...(line.param1 <= TOP && { least: Number.parseInt(line.param4Desc, 10) || 0 }),
  }));
}
export function prizeAt(prizes: readonly Prize[], place: number, score: number): Prize | undefined {
  const least = prizes.flatMap((prize) => prize.least ?? []);
  const asks = place > 0 && place <= TOP && least.some(Boolean);
  return asks ? prizes[GetRwdRank(place, score, least)] : tierAt(prizes, place);
}
/** How much comes back of all that was spent, from 0 to 1. */
export function rateOf(board: number) {
  const rates = GlobalID.getStrVal(RATES).split('|');
  return Number(rates.find((pair) => pair.startsWith(`${board}-`))?.split('-')[1] ?? 0) / WHOLE;
}
export const rebateOf = (board: number, spent: number, line: TplActivitySub | undefined): IdCount => ({
  id: line?.param3 || Number.parseInt(line?.bgRes ?? '', 10) || 0,
  cnt: Math.floor(spent * rateOf(board)),
});
