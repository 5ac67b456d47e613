// Instances for everything that is climbed or crossed, guarded by the soldiers and bosses of the campaign.
import { TblIns, TblInsMon } from '#gen/tables';
import { sample } from './pack.ts';
import { monsterId, powerOf } from './rows/world.ts';

const JOBS = [0, 1, 1, 2, 2, 3];
const PLACES = [0, 3, 4, 7, 8, 9];
const CHAPTERS = 12;
interface Guarded {
  id: number;
  name: string;
  /** Which chapter's soldiers these are, from 0. */
  chapter: number;
  /** 3 to 6. */
  count: number;
  boss?: boolean;
}
/** Returns what power each takes. */
export function guard(type: number, all: readonly Guarded[]): number[] {
  const troops = all.map(({ chapter, count, boss }) =>
    JOBS.slice(0, count).map((job, n) => monsterId(Math.min(CHAPTERS - 1, Math.floor(chapter)), boss && !n ? 9 : job)),
  );
  sample(
    TblIns,
    ...all.map(({ id, name, chapter }) => ({
      id,
      name,
      mapActType: type,
      combatType: type,
      maxRound: 20,
      bgm: 'zhandou',
      mapID: 1 + (Math.floor(chapter) % CHAPTERS),
      mapRes: 1 + (Math.floor(chapter) % CHAPTERS),
    })),
  );
  sample(
    TblInsMon,
    ...all.map(({ id }, n) => ({
      id,
      monInfo: troops[n]!.map((monster, place) => `${monster}_${PLACES[place]}`).join('|'),
      zhenfatype: 1,
    })),
  );
  return all.map(({ id }) => powerOf(id));
}
