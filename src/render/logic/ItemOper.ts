// What the use of an item comes to.
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { UseItemOnlyID } from '../../logic/items.ts';
import { GameAction } from './entries.ts';

export const ItemOper = {
  /** Goes where the item leads, or else asks the server to use it up. */
  useItem(item: EntityItem) {
    const action = item.baseInfo?.gameActionId ?? 0;
    if (action > 1) GameAction.doAction(action, item);
    else UseItemOnlyID(item.i64Id);
  },
};
