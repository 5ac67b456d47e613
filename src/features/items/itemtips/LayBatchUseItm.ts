/*
 * Asks how many pieces of a stack to use and sends one request for them, with the limits and texts
 * taken from the item's own row.
 */
import { Cmd, type Counting, CountTip, type EntityItem, FlowTextUtils, GlobalData, GlobalRef, ItemEm, once, sendOnce } from '#kit';

/** Random chests that can be opened at once. */
const MOST_CHESTS = 999;

/** Uses many pieces at once. */
export class LayBatchUseItm extends CountTip<EntityItem> {
  static getMe = once(() => new LayBatchUseItm());

  BatchUse(item: EntityItem) {
    this.open(item);
  }
  protected override counting(item: EntityItem): Counting {
    const { type, maxCnt4Batch = 0, useStr = '', reqLev = 0 } = item.baseInfo ?? {};
    // With maxCnt4Batch 8, a stack of 12 gives 8. A row without that field gives 0, which max
    // below lifts to 1.
    const most = type === ItemEm.ItemEm_Baoshi ? item.dwCount : Math.min(maxCnt4Batch, item.dwCount); // gems go all at once
    return {
      title: '批量使用',
      item,
      itemTap: () => type !== ItemEm.ItemEm_Sub_Lingshi && GlobalRef.TipItm.open(item),
      caption: '使用数量：',
      max: Math.max(1, type === ItemEm.ItemEm_SuiJiBaoXiang ? Math.min(most, MOST_CHESTS) : most),
      fixed: !useStr || !item.i64Id,
      ok: useStr || '使用',
      // The level is checked only here, so a player below it can still open the dialog and choose.
      done(nItemNum) {
        if (GlobalData.MyLev() < reqLev) FlowTextUtils.messageLocal('等级达到&0&级才可使用', reqLev);
        else sendOnce(Cmd.useItems, { nItemID: item.i64Id, nItemNum }, `item ${item.i64Id}`);
      },
    };
  }
}
