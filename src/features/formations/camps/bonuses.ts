// What the camps of a line-up bring: either something for one of each, or something for each camp that has many.
import { TblFmt } from '#gen/tables';
import { AttrKind, type AttrPair, CardCampType, campBonus, type OnCamp, rows, sorted } from '#kit';

/** The rows for one of each camp; those of the other two also hold for all camps like theirs. */
const SIX = -1;
const { CardCampType_WEI: FOUR, CardCampType_YIN: TWO, isNor } = CardCampType;
export const KINDS = [SIX, FOUR, TWO] as const;
const kindOf = (camp: number) => (isNor(camp) ? FOUR : TWO);

export interface Bonus {
  readonly tpl: TblFmt;
  /** How many camps have it; smaller ones of a camp that has a larger one do not count. */
  count: number;
}
/** All there are, by kind, the smallest first; and what they come to. */
export function bonusesOf(heroes: readonly OnCamp[]) {
  const sizes = new Map<number, number>();
  for (const { camp } of heroes) sizes.set(camp, (sizes.get(camp) ?? 0) + 1);
  const kinds = KINDS.map((camp): Bonus[] => sorted(rows(TblFmt, { camp }), (tpl) => tpl.reqNum).map((tpl) => ({ tpl, count: 0 })));
  const [six, ...others] = kinds;
  const ofEach = sizes.size === 6 ? six?.[0] : undefined;
  if (ofEach) ofEach.count = 1;
  else
    for (const [camp, size] of sizes) {
      const due = campBonus(kindOf(camp), size);
      const bonus = others.flat().find(({ tpl }) => tpl === due);
      if (bonus) bonus.count++;
    }
  const won = kinds.flat().flatMap(({ tpl, count }) => Array.from({ length: count }, () => tpl.attrs).flat());
  return { kinds, sum: AttrKind.AddAttrsByArray([] as AttrPair[], won) };
}
