// A hero whom the server lends: a row tells all that he has.
import type { CardLingShi, RuneInfo, TryUseCard } from '#gen/net';
import { TblRuneAttr, TblShiYong } from '#gen/tables';
import { Parse2Itm, parseAttrs, row } from '../../../tables/rows.ts';
import type { CardData } from '../EntityCard.ts';
import { attribute, madeRune } from './SkyBook.ts';

/** Where his fate stones lie, one after the other. */
const FATE_CELLS = [1, 3, 2, 0, 4, 5, 6];

/** His runes have the first of each that their kind can have. */
function runeOf(baseid: number, pos: number): RuneInfo {
  const { attr1 = '', attr2 = '', attr3 = '', skill1 = '', skill2 = '' } = row(TblRuneAttr, baseid) ?? {};
  // Cut per text and not after joining, so each text yields at most one entry; one that yields
  // none leaves no gap.
  const attrs = [attr1, attr2, attr3].flatMap((text) => parseAttrs(text).slice(0, 1));
  const skills = [skill1, skill2].flatMap((text) => Parse2Itm(text).slice(0, 1));
  // The flag must come after the spread, since madeRune sets it to false. With it, SkyBook takes
  // baseid itself as the item's id in place of looking up dwBaseId.
  return { ...madeRune(baseid, pos, attrs, skills), tryuse: true };
}
/** The first of the attributes is the ornament's own. */
function ornamentsOf({ lingshi, lingshiAttr }: TblShiYong): CardLingShi[] {
  // Without this text he gets no ornaments at all, even if lingshi lists some.
  if (!lingshiAttr) return [];
  const told = lingshiAttr.split('|');
  const mark = { order: 0, nor: 0, QHval: 0 };
  return lingshi.map(({ id: baseid, cnt: intenlv }, pos) => {
    // Part n of the text belongs to ornament n. Of three attributes the first becomes baseattr and
    // the other two exattrs; where none is parsed, baseattr is null.
    const [baseattr, ...exattrs] = parseAttrs(told[pos] ?? '', ':').map((attr) => ({ ...attribute(attr), ...mark }));
    return { baseid, intenlv, pos, onlyid: 0, attr: { baseattr: baseattr ?? null, exattrs }, unsavexl: null, unsavejd: null };
  });
}
export function lentHero({ tblindex, endtick, onlyid: cardonlyid }: TryUseCard): CardData | undefined {
  const tpl = row(TblShiYong, tblindex);
  if (!tpl) return undefined;
  // Only endtick and the hero's onlyid come from the message, the rest from the row. Fate stones
  // go through FATE_CELLS: the first lies in cell 1, the second in 3, the fourth in 0. Amulets get
  // their index in tianshu as pos, and each assist skill carries the onlyid of this hero.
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
    amulets: tpl.tianshu.map(runeOf),
    lsitms: ornamentsOf(tpl),
    assistfightinfo: {
      alternateodds: tpl.stageOdd,
      skills: Parse2Itm(tpl.zzskill).map(({ id: skillid, cnt: skilllev }) => ({ skillid, skilllev, cardonlyid })),
    },
    xindeinfos: tpl.xinde.map(({ id: skillid, cnt: level }, npos) => ({ skillid, level, npos })),
  };
}
