// What a lord is by his rank, his level and his techs, and by what he wears: the player's own lords and those of others alike.
import type { stItem } from '#gen/net';
import { TblChar, TplRelicLev } from '#gen/tables';
import { AttrKind, type AttrPair, AttrUtils, type EntityItem, GlobalRef, ItemCopy, row } from '#kit';
import { lordOf } from '../lords.ts';
import { isLearnt, techsAt } from '../techs.ts';

declare module '#refs' {
  interface ShownLord {
    /** Techs that are active, by rank, a bit each. */
    subgradestatus?: readonly number[];
    equips?: readonly stItem[];
  }
}
/** Scales are written in parts of so many. */
const WHOLE = 100_000;
interface Grown {
  index: number;
  gradelev: number;
  lev: number;
  subgradestatus?: readonly number[];
}
/** What he gains by each level, raised by the level itself and by his techs: those of one rank add up, ranks multiply. */
export function lordAttrs({ index, gradelev, lev, subgradestatus = [] }: Grown): AttrPair[] {
  const { baseAttr = [], growAttr = [] } = row(TblChar, { relicID: index, grade: gradelev }) ?? {};
  const level = row(TplRelicLev, { id: lev });
  const growth = AttrKind.GetScaledAttrArray(growAttr, lev);
  const factors: AttrPair[] = [];
  const techs = subgradestatus.map((_, n) => techsAt(index, n + 1).filter((tech) => isLearnt({ subgradestatus }, tech)));
  if (level)
    AttrKind.MultiplyAttrArray(
      growth,
      [2, 3, 4, 1].map((type, n) => ({ type, value: [level.atk, level.def, level.spd, level.hp][n]! })),
    );
  for (const learnt of techs) {
    const scales = AttrKind.AddAttrsByArray(
      [],
      learnt.flatMap(({ actScale }) => actScale),
    );
    AttrKind.MultiplyAttrArray(
      factors,
      scales.map(({ type, value }) => ({ type, value: 1 + value / WHOLE })),
    );
  }
  AttrKind.MultiplyAttrArray(growth, factors);
  return AttrKind.AddAttrsByArray([], [...baseAttr, ...growth, ...techs.flat().flatMap(({ actAttr }) => actAttr)]);
}
export const wornAttrs = (worn: readonly EntityItem[]) =>
  worn.flatMap(({ equipInfo, szTpl }) => [...(equipInfo?.attrArr ?? []), ...(szTpl?.attr ?? [])]);

export function bindLords() {
  AttrUtils.bindFuncBase('lord', (id) => lordAttrs(lordOf(id)));
  AttrUtils.bindFuncExt('lord', (id) => wornAttrs(GlobalRef.s_CEquipMgr.GetHeroEquips(lordOf(id).onlyid) ?? []));
  AttrUtils.bindFuncBase('shownLord', lordAttrs);
  AttrUtils.bindFuncExt('shownLord', ({ equips = [] }) => wornAttrs(equips.map((piece) => ItemCopy.Copy(piece))));
}
