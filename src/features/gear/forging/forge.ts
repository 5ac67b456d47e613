// What a piece of equipment can become by strengthening, and what that takes.

import type { Id } from '#gen/net';
import { TblEquipQiangHua } from '#gen/tables';
import {
  AttrKind,
  affords,
  Cmd,
  type Cost,
  costOf,
  type EntityItem,
  GlobalData,
  GlobalRef,
  ItemEm,
  isDivine,
  LT,
  row,
  type sendNext,
  sendOnce,
  sorted,
} from '#kit';

/** Its level and the next one; nothing for what cannot be strengthened. */
export function stepOf(item: EntityItem) {
  const levels = item.szTpl && row(TblEquipQiangHua, item.dwBaseId);
  const now = levels?.[item.swlev];
  return now && { now, next: levels[item.swlev + 1] };
}
/** The price of the next level stands in the row of the highest level reached, also after a reset. */
export function priceOf(item: EntityItem): readonly Cost[] {
  const { consumeProp, consumeRes } = item.szTpl ?? {};
  return stepOf(item)?.next ? [consumeProp, consumeRes].flatMap((part) => (part ? costOf(part) : [])) : [];
}
/** What takes no material is done without being called for. */
export const canInten = (item: EntityItem) => priceOf(item).length > 1 && affords(...priceOf(item));
/** Of several pieces the one to strengthen next: one that the player can pay for, and of these the lowest. */
export const weakest = (items: readonly EntityItem[]) =>
  sorted(
    items.filter((item) => stepOf(item)?.next),
    (item) => Number(!canInten(item)),
    (item) => item.swlev,
  )[0];
/** How strong it is, and has been: up to there, it gains nothing by the next level. */
export const levelWords = ({ swlev, swhislev }: EntityItem) =>
  swlev ? `+${swlev}${swhislev > swlev ? `${LT('（历史最高+')}${swhislev}）` : ''}` : '';
/** What its level gives, and the next one, unless the piece has been there before. */
export function levelRows(item: EntityItem) {
  const { next } = stepOf(item) ?? {};
  const now = AttrKind.AttrArrayToDic(item.szTpl?.attr ?? []);
  const rising = next && next.lev > item.swhislev ? next.attr : undefined;
  return (rising ?? Object.values(now)).map(({ type, value }) => ({
    type: `${AttrKind.GetAttrName(type)}：`,
    value: AttrKind.GetAttrShowStr(type, now[type]?.value ?? 0),
    to: { visible: rising !== undefined },
    nextValue: rising ? AttrKind.GetAttrShowStr(type, value) : '',
  }));
}
/** As the kind of a request. */
export const Strengthen = 0;
export const Reset = 2;
/** What repeats itself brings `sendNext`. */
export function operate({ i64Id: itemonlyid }: EntityItem, optype: number, ask: typeof sendOnce | typeof sendNext = sendOnce) {
  const cardonlyid = GlobalRef.s_CEquipMgr.GetOidByEquip(itemonlyid);
  ask(Cmd.forge, { optype, itemonlyid, ...(cardonlyid !== -1 && { cardonlyid }) }, `piece ${itemonlyid}`);
}
/** What a hero wears in his four ordinary places. */
export const ordinary = (hero: Id) => (GlobalRef.s_CEquipMgr.GetHeroEquips(hero) ?? []).filter((item) => (item.equipInfo?.index ?? 9) < 4);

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
  const [price] = item.equipInfo?.tupoConsumeProp ?? [];
  const others = ofPlace(item).filter((other) => isDivine(other) && other.equipInfo?.star === 1);
  return isDivine(item) && isFull(item) && !isFinal(item) && price !== undefined && others.length >= price.cnt;
}
