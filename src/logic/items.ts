// The player's items, as the server tells of them.

import type { CmdIn } from '#gen/net';
import { ItemPos } from '../define/ItemEm.ts';
import { set } from '../engine/set.ts';
import { type Msgs, raise } from '../frame/hub.ts';
import { ItemCopy } from '../utils/ItemUtils.ts';
import { GlobalData } from './GlobalData.ts';

const placeOf = (position: number) =>
  ({
    [ItemPos.Worn]: GlobalData.role.equipment,
    [ItemPos.Vault]: GlobalData.Vault,
    [ItemPos.Bag]: GlobalData.GetBag,
    [ItemPos.Treasure]: GlobalData.treasure,
  })[position];

export const itemMsgs: Msgs = { '2.6:3.105': OnSold, '3.1': OnItemDel, '3.2': ItemUpdate, '3.3': OnInitBag, '3.14': OnBagSlots };

function OnInitBag(b: CmdIn['3.3']) {
  if (b.btPosition !== ItemPos.Worn) placeOf(b.btPosition)?.fill(b.items.map(ItemCopy.Copy));
  raise('UIE_ItemsInit', b);
}
function ItemUpdate({ btPosition, item: told }: CmdIn['3.2']) {
  if (!told) return;
  const item = ItemCopy.Copy(told);
  const place = placeOf(btPosition);
  const before = place?.items.get(item.i64Id);
  const usedUp = item.dwCount <= 0 && (btPosition === ItemPos.Vault || (btPosition === ItemPos.Bag && before !== undefined));
  if (usedUp) place?.remove(item.i64Id);
  else place?.put(item);
  raise('UIE_ItemUpdate', { btPosition, item, oldItem: btPosition === ItemPos.Bag && !usedUp ? before : undefined });
}
/** Raises its event for an unknown item, too: who waits for the removal must not wait for ever. */
function OnItemDel({ btPosition: dwPos, i64Id, index }: CmdIn['3.1']) {
  const gone = placeOf(dwPos)?.remove(i64Id);
  const fromBag = dwPos === ItemPos.Bag ? gone : undefined;
  raise('UIE_DeleteItemFinal', { dwPos, index, i64Id, dwBaseId: fromBag?.dwBaseId ?? -1, item: dwPos === ItemPos.Worn ? gone : fromBag });
}
/** The answer to a sale names what has gone, and how much of each; no other message tells the bag. */
function OnSold({ dwRet, operItems, errItems }: CmdIn['2.6']) {
  if (dwRet) return;
  const { GetBag: bag } = GlobalData;
  for (const [i, id] of operItems.entries()) {
    const item = bag.items.get(id);
    const left = item ? item.dwCount - Number(errItems[i] ?? 0) : 0;
    if (left <= 0) bag.remove(id);
    else if (item) bag.put(set(item, { dwCount: left }));
  }
  raise('UIE_ItemsInit', { btPosition: ItemPos.Bag });
}
/** Bag and vault have other numbers here. */
function OnBagSlots({ btBagType, btBagCount, nYBSlots, nCanMaxSlots }: CmdIn['3.14']) {
  if (btBagType === 2) GlobalData.Vault.maxGrid = btBagCount;
  if (btBagType !== 1) return;
  set(GlobalData.GetBag, { maxGrid: btBagCount, ybGrid: nYBSlots, canMaxGrid: nCanMaxSlots });
  raise('UIE_BagGridsChange');
}
