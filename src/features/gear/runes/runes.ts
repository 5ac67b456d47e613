// What runes give to whoever wears them.
import type { CardJueXue } from '#gen/net';
import { TblRuneAttr, TblRuneInten, TblSkill } from '#gen/tables';
import { AttrKind, type AttrPair, type EntitySkill, madeRune, Parse2Itm, row, rows, type SkyBook } from '#kit';

/** The kind of attribute that is score alone. */
const POINTS = 999;
/** Whatever uses up a rune that was raised, but for feeding it to another. */
export const GROWTH_LOST = '培养不会返还，强化经验可先转给其他符文';

/** As high as so much experience brings a rune. */
export const levelAt = (exp: number) => rows(TblRuneInten).findLast(({ reqExp }) => reqExp <= exp)?.lev ?? 0;
/** What a level adds to the attributes that a rune has; to others it adds nothing. */
export function bonusOf({ attrs }: Pick<SkyBook, 'attrs'>, lev: number): AttrPair[] {
  const added = (lev && row(TblRuneInten, lev)?.attr) || [];
  return AttrKind.AddAttrsByArray([], added).filter(({ type }) => attrs.some((own) => own.type === type));
}
/** Of equal skills the best one counts, be it a rune's or one that the hero has learned. */
export function given(runes: readonly SkyBook[], talents: readonly CardJueXue[] = []): AttrPair[] {
  const best = new Map<number, number>();
  const learned = [
    ...runes.flatMap(({ skills }) => skills.map(({ dwBaseId, dwLevel }) => [dwBaseId, dwLevel] as const)),
    ...talents.map(({ skillid, lev }) => [skillid, lev] as const),
  ];
  for (const [id, level] of learned) best.set(id, Math.max(best.get(id) ?? 0, level));
  const points = [...best].reduce((sum, [id, level]) => sum + (row(TblSkill, id)?.[level]?.bonusCP ?? 0), 0);
  const attrs = runes.flatMap((rune) => [...rune.attrs, ...rune.refine, ...bonusOf(rune, rune.lev)]);
  return AttrKind.AddAttrsByArray([], points ? [...attrs, { type: POINTS, value: points }] : attrs);
}
/** Of the item that a recast takes, while the runes' own event is on. */
const REBATE = 0.9;
export const recastCost = (cnt: number, event: boolean) => Math.floor(cnt * (event ? REBATE : 1));
/** Its name, with the level that it was fed to. */
export const nameOf = ({ tpl, baseInfo, lev }: SkyBook) => (tpl?.name ?? baseInfo?.name ?? '') + (lev ? `+${lev}` : '');
/** Skills as lists show them; what no table knows is left out. */
export const shownSkills = (skills: readonly EntitySkill[]) => skills.flatMap(({ baseInfo }) => (baseInfo ? { baseInfo, act: true } : []));

/** One of the options of each place; "0" is a place without any. */
export const drawn = <T>(places: readonly string[], read: (options: string) => readonly T[]) =>
  places.flatMap((options) => {
    const all = options === '0' ? [] : read(options);
    return all[Math.floor(Math.random() * all.length)] ?? [];
  });
/** What a rune might be like that nobody has yet. */
export function likelyRune(baseid: number, pos = 0) {
  const { attrs = [], skills = [] } = row(TblRuneAttr, baseid) ?? {};
  return madeRune(baseid, pos, drawn(attrs, AttrKind.GetStrToPair), drawn(skills, Parse2Itm));
}
