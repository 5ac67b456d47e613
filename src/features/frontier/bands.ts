// What the places of the battlefields' rankings win.
import { Tbl2CityRank } from '#gen/tables';
import { rows, type Tier, tiersOf } from '#kit';

/** Captured flags win what captured towns do. */
export const Ranked = { invasion: 1, townGuilds: 2, flags: 2, townPlayers: 3, quiz: 4 } as const;
export const bandsOf = (type: number): readonly Tier[] =>
  tiersOf(rows(Tbl2CityRank, { type }).map(({ rank, rwd: rwds }) => ({ rank, rwds })));
