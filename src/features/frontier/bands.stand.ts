// What the places of the battlefields' rankings win, on the stand-in server.
import { Tbl2CityRank } from '#gen/tables';
import { tierAt } from '#kit';
import type { Me } from '#stand/feature';
import { mails } from '#stand/mails';
import { sample } from '#stand/pack';
import { bandsOf, Ranked } from './bands.ts';

const BANDS: Readonly<Record<number, readonly number[]>> = {
  [Ranked.invasion]: [1, 2, 3, 5, 10, 20],
  [Ranked.townGuilds]: [1, 2, 3, 4],
  [Ranked.townPlayers]: [1, 2, 3, 10, 50],
  [Ranked.quiz]: [1, 2, 3, 10, 50, 100],
};
for (const [type, ranks] of Object.entries(BANDS))
  sample(
    Tbl2CityRank,
    ...ranks.map((rank, n) => ({
      index: 100 * Number(type) + n,
      type: Number(type),
      rank,
      rwd: `701002_${600 - 80 * n}|701001_${300_000 - 40_000 * n}|400101_${12 - 2 * n}`,
    })),
  );
/** What a place has won comes by mail; `who` took it: the player, or his guild. */
export const payBand = (me: Me, type: number, place: number, mode: string, who?: string) =>
  me.of(mails).prize(mode, place, tierAt(bandsOf(type), place)?.rwds, who);
