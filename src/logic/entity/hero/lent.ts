// A hero whom the server lends: a row tells all that he has.
import type { TryUseCard } from '#gen/net';
import { TblShiYong } from '#gen/tables';
import { row } from '../../../tables/rows.ts';
import type { CardData } from '../EntityCard.ts';

/** Where his fate stones lie, one after the other. */
const FATE_CELLS = [1, 3, 2, 0, 4, 5, 6];

export function lentHero({ tblindex, endtick, onlyid: cardonlyid }: TryUseCard): CardData | undefined {
  const tpl = row(TblShiYong, tblindex);
  if (!tpl) return undefined;
  return {
    tryUse: true,
    tryUseLB: tpl,
    endtick,
    cardonlyid,
    cardid: tpl.cardId,
    lev: tpl.sycLv,
    insqua: tpl.grade,
    immortskillid: tpl.flySkills?.id ?? 0,
    immortskilllev: tpl.flySkills?.cnt ?? 0,
    fates: tpl.mingge.map(({ id: baseId, cnt: level }, n) => ({
      baseId,
      level,
      expVal: 0,
      onlyId: 0,
      cellIndex: FATE_CELLS[n] ?? 0,
    })),
    juexue: tpl.jueji.map(({ id: skillid, cnt: lev }, pos) => ({ skillid, lev, pos })),
    xindeinfos: tpl.xinde.map(({ id: skillid, cnt: level }, npos) => ({ skillid, level, npos })),
  };
}
