// What a piece of equipment can become by strengthening, and what that takes.

import type { Id } from '#gen/net';
import { TblEquipQiangHua } from '#gen/tables';
import { affords, type Cost, type EntityItem, GlobalData, GlobalRef, ItemEm, isDivine, row, sorted } from '#kit';

/** Its level and the next one; nothing for what cannot be strengthened. */
export function stepOf(item: EntityItem) {
  const levels = item.szTpl && row(TblEquipQiangHua, item.dwBaseId),
    now = levels?.[item.swlev];
  return now && { now, next: levels[item.swlev + 1] };
}
/** The price of the next level stands in the row of the present one. */
export function priceOf(item: EntityItem): readonly [Cost, Cost] | undefined {
  const { now, next } = stepOf(item) ?? {};
  if (!next || !now?.consumeProp || !now.consumeRes) return undefined;
  return [
    { itemID: now.consumeProp.id, cost: now.consumeProp.cnt },
    { coinType: now.consumeRes.type, cost: now.consumeRes.value },
  ];
}
export const canInten = (item: EntityItem) => affords(...(priceOf(item) ?? [{ cost: Number.POSITIVE_INFINITY }]));
/** Of several pieces the one to strengthen next: one that the player can pay for, and of these the lowest. */
export const weakest = (items: readonly EntityItem[]) =>
  sorted(
    items.filter((item) => stepOf(item)?.next),
    (item) => Number(!canInten(item)),
    (item) => item.swlev,
  )[0];
/** What a hero wears in his four ordinary places. */
export const ordinary = (hero: Id) => (GlobalRef.s_CEquipMgr?.GetHeroEquips(hero) ?? []).filter((item) => (item.equipInfo?.index ?? 9) < 4);

/** Divine weapons devour others of their place until they are full of soul, and then may become something higher. */
export const isFull = (item: EntityItem) => item.nparm >= (item.equipInfo?.topLimit ?? 0);
export const isFinal = (item: EntityItem) => !item.equipInfo?.tupoDstEquipId && isFull(item);
const ofPlace = ({ i64Id, equipInfo }: EntityItem) =>
  GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(
    (other) => other.equipInfo?.index === equipInfo?.index && other.i64Id !== i64Id,
  );
export const fodderOf = (item: EntityItem) =>
  sorted(
    ofPlace(item).filter((other) => other.equipInfo?.addprogress),
    (other) => -(other.equipInfo?.star ?? 0),
  );
export const feedable = (item: EntityItem) => isDivine(item) && !isFull(item) && fodderOf(item).length > 0;
/** It takes so many divine weapons of its place with a single star. */
export function breakable(item: EntityItem) {
  const [price] = item.equipInfo?.tupoConsumeProp ?? [],
    others = ofPlace(item).filter((other) => isDivine(other) && other.equipInfo?.star === 1);
  return isDivine(item) && isFull(item) && !isFinal(item) && price !== undefined && others.length >= price.cnt;
}
