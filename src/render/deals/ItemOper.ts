import { Cmd } from '#gen/net';
import { GlobalRef } from '#refs';
import { raise } from '../../frame/hub.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { send } from '../../net/net.ts';
import { LT } from '../../utils/StrUtils.ts';
import { GameAction } from '../windows/entries.ts';
import { sendOnce } from './sendOnce.ts';

/** Asks the server to use an item of the bag; the answer comes as changes of items and wealth. */
function useUp({ i64Id: i64id }: EntityItem) {
  const item = GlobalData.GetBag.items.get(i64id);
  if (!item?.baseInfo) return;
  if (item.expired) {
    FlowTextUtils.messageLocal('该物品已过期，无法使用');
    raise('UIE_SYSMes', { szChatMsg: LT('该物品已过期，无法使用') });
  } else if (GlobalData.MyLev() < item.baseInfo.reqLev) FlowTextUtils.messageLocal('等级不足，无法使用');
  else sendOnce(Cmd.useItem, { i64id }, `item ${i64id}`);
}
export const ItemOper = {
  /** Goes where the item leads, or else asks the server to use it up. */
  useItem(item: EntityItem) {
    const action = item.baseInfo?.gameActionId ?? 0;
    // 1 says no more than that a screen belongs to it
    if (action > 1) GameAction.doAction(action, { item });
    else useUp(item);
  },
  /** Asks the server to take it off the hero who is shown. */
  takeOffItem({ i64Id: itemid }: EntityItem) {
    const cardonlyid = GlobalRef.MgrHeroLay?.currID;
    if (cardonlyid) send(Cmd.takeOffPiece, { itemid, cardonlyid });
  },
};
