// Heroes of others, who wear what is usual for their job and star.
import type { CardFateItem } from '#gen/net';
import { TblCard, TblJewel, TplHExpdTavern } from '#gen/tables';
import { set } from '../../../engine/set.ts';
import { row } from '../../../tables/rows.ts';
import { EntityItem } from '../EntityItem.ts';

export interface DisplayHero {
  cardid: number;
  cardlev: number;
  cardqualev: number;
  cardonlyid: number;
  startask: number;
  equips: EntityItem[];
  fates: CardFateItem[];
}
export function GetDisPlay(cardid: number, cardlev: number, star: number, job: number, cardonlyid: number, startask = 0): DisplayHero {
  const gear = row(TplHExpdTavern, { job, star });
  const sign = row(TblCard, cardid)?.sign;
  // Without a row for this job and star he wears nothing and has no fates, but is still returned.
  const { equipInfo = [], fateInfo = [], jewel = [], fairy = [] } = gear ?? {};
  const equips = FillEquip(equipInfo);
  // The first number only switches the treasure on; which one it is follows from the sign of the
  // card. A missing entry becomes NaN and counts as off.
  const treasure = Number(jewel[0]) && sign ? row(TblJewel, { card: sign }) : undefined;
  if (treasure) equips.push(atLevel(treasure.id, Number(jewel[1])));
  // Here the first number is itself the id of the item, unlike with the treasure.
  if (Number(fairy[0])) equips.push(atLevel(Number(fairy[0]), Number(fairy[1])));
  return { cardid, cardlev, cardqualev: star, cardonlyid, startask, equips, fates: FillLieMing(fateInfo) };
}
const FillEquip = (worn: readonly number[][]) => worn.map(([id]) => new EntityItem(id));
/**
 * The place in the list becomes the cell: [[7, 3], [8]] gives level 3 in cell 0 and level 1 in
 * cell 1.
 */
const FillLieMing = (stones: readonly number[][]) =>
  stones.map(([baseId = 0, level = 1], cellIndex) => ({ baseId, level, cellIndex, onlyId: 0, expVal: 0 }));
const atLevel = (id: number, param1: number) => set(new EntityItem(id), { param1 });
