import { Cmd } from '#gen/net';
import { GlobalRef } from '#refs';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { UseItemOnlyID } from '../../logic/items.ts';
import { send } from '../../net/net.ts';
import { GameAction } from '../windows/entries.ts';

export const ItemOper = {
  /** Goes where the item leads, or else asks the server to use it up. */
  useItem(item: EntityItem) {
    const action = item.baseInfo?.gameActionId ?? 0;
    // 1 says no more than that a screen belongs to it
    if (action > 1) GameAction.doAction(action, { item });
    else UseItemOnlyID(item.i64Id);
  },
  /** Asks the server to take it off the hero who is shown. */
  takeOffItem({ i64Id: itemid }: EntityItem) {
    const cardonlyid = GlobalRef.MgrHeroLay?.currID;
    if (cardonlyid) send(Cmd.takeOffPiece, { itemid, cardonlyid });
  },
};
