// Instances for everything that is climbed or crossed, guarded by the soldiers and bosses of the campaign.
import { TblIns, TblInsMon, TblMonster, TblShop } from '#gen/tables';
import { row } from '#kit';
import { sample } from '#stand/pack';
import { monsterId } from '#stand/rows/world';

const JOBS = [0, 1, 1, 2, 2, 3],
  PLACES = [0, 3, 4, 7, 8, 9],
  CHAPTERS = 12;
export interface Guarded {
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
      ...{ id, name, mapActType: type, combatType: type, maxRound: 20, bgm: 'zhandou' },
      ...{ mapID: 1 + (Math.floor(chapter) % CHAPTERS), mapRes: 1 + (Math.floor(chapter) % CHAPTERS) },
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
  return troops.map((troop) => troop.reduce((sum, id) => sum + (row(TblMonster, id)?.cp ?? 0), 0));
}
/** What the shop of a tower sells to those who have come so high. */
export const sells = (type: number, shopName: string, floors: readonly number[]) =>
  sample(
    TblShop,
    ...floors.map((unlockNum, n) => ({
      ...{
        id: 1000 * type + n,
        type,
        shopName,
        moneyType: 2,
        dwBaseId: [207015, 400101, 207012, 400108][n % 4]!,
        dwCount: 1 + (n % 4 === 1 ? 40 : n),
      },
      ...{ price: 60 * (n + 1), limit: 1, unlockNum, unlockType: 1 },
    })),
  );
