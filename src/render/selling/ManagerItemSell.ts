// Sales of equipment.
import type { Id } from '#gen/net';
import { type EntityItem, GlobalData, type IdCount, ItemEm, ItemTool, LT, Parse2Itm, ResTypeEm, send } from '#kit';
import { SellTip } from './SellTip.ts';

const PRECIOUS = 3,
  /** What is asked of the server, of several things that it does with lords' equipment. */
  SELL_ALL = 3;
const coins = (text: string, times = 1): IdCount[] =>
  Parse2Itm(text).map(({ id, cnt }) => ({ id: ResTypeEm.GetResItemID(id), cnt: cnt * times }));

/** The price, what its levels have cost, and the gem in it. */
const worth = ({ baseInfo, szTpl, gemTpl }: EntityItem): IdCount[] => [
  ...coins(baseInfo?.sellPrice ?? ''),
  ...Parse2Itm(szTpl?.backItem ?? ''),
  ...(gemTpl ? [{ id: gemTpl.id, cnt: 1 }] : []),
];

export const ManagerItemSell = {
  open4Sell(items: readonly EntityItem[]) {
    SellTip.getMe().open({
      desc: LT(100423) + items.length + LT(101105),
      gains: ItemTool.srv2Client(items.flatMap(worth), true),
      precious: items.some((i) => (i.baseInfo?.quality ?? 0) >= PRECIOUS),
      sell: () => ManagerItemSell.sellItems(items.map((i) => i.i64Id)),
    });
  },
  sellItems(itemOnlyIds: Id[], deletenum = itemOnlyIds.map(() => 1)) {
    send('3.105', { itemOnlyIds, deletenum });
  },
};

/** All of the lords' equipment goes at once. */
export const LordEquipSellTip = {
  open() {
    const items = GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter((i) => i.baseInfo?.subType === ItemEm.ItemEm_Sub_LordEquip);
    SellTip.getMe().open({
      desc: LT(102005),
      gains: ItemTool.srv2Client(
        items.flatMap((i) => coins(i.baseInfo?.meltMat ?? '', i.dwCount)),
        true,
      ),
      sell: () => send('3.179', { optype: SELL_ALL }),
    });
  },
};
