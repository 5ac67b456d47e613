// The gifts of a choose box: how they are called, and what a tap on one shows.
import { TplSelectBox } from '#gen/tables';
import { EntityItem, GlobalRef, ItemEm, LT, row } from '#kit';

/** Where the name begins in the description of an exclusive thing, marks counted. */
const NAME_AT = 14;

export const giftsOf = (box: EntityItem) => (row(TplSelectBox, box.dwBaseId)?.items ?? []).map(({ id, cnt }) => new EntityItem(id, cnt));

/** Exclusive things are told apart by what stands in the middle of their description. */
export function giftName({ baseInfo }: EntityItem, plain = (name: string) => name) {
  const { typeName, descSource = '', name = '' } = baseInfo ?? {};
  return typeName === LT('专属道具') ? (descSource.slice(NAME_AT).split('可')[0] ?? '') : plain(name);
}

export function showGift(gift: EntityItem) {
  const { baseInfo } = gift;
  if (ItemEm.ItemIsZiXuanBox(gift)) GlobalRef.SelectTips1.open(gift);
  else if (baseInfo?.type === ItemEm.ItemEm_Yinzhang) GlobalRef.TipsWrapper.OpenYZTip({ yzwupinInfo: baseInfo, yzinfo: { intenlev: 0 } });
  else GlobalRef.TipsWrapper.OpenTip(gift);
}
