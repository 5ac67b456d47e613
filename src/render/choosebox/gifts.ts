// The gifts of a choose box, and how they are called.
import { TplSelectBox } from '#gen/tables';
import { type EntityItem, LT, Parse2Itm, row } from '#kit';

export const giftsOf = (box: EntityItem) => Parse2Itm(row(TplSelectBox, box.dwBaseId)?.items ?? '');

/** Exclusive things are told apart by what stands in the middle of their description. */
export function giftName({ baseInfo }: EntityItem) {
  const { typeName, desc = '', name = '' } = baseInfo ?? {};
  return typeName === LT(100417) ? (desc.slice(14).split(LT(101665)[0] ?? '')[0] ?? '') : name;
}
