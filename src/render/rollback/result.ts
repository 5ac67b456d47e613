// Shows the hero as he is after a rollback, and all that has come back.
import { TblItem } from '#gen/tables';
import { EntityItem, type Entry, FlowTextUtils, ItemEm, LayGotItm, row } from '#kit';

const HERO = ItemEm.ItemEm_Kapai;

FlowTextUtils.AddMsgExec('3.130', (_, code, result) => {
  if (code || !result) return;
  const { nParam1: cardID, nParam2: lev, operItems, errItems } = result,
    { baseInfo } = new EntityItem(row(TblItem, { type: HERO, cardID })?.id),
    returned = operItems.map(Number).flatMap((id, n): Entry[] => {
      const cnt = Number(errItems[n] ?? 0);
      return row(TblItem, id)?.type === HERO ? Array.from({ length: cnt }, () => ({ id, cnt: 1 })) : [{ id, cnt }];
    });
  LayGotItm.getMe().OpenLay([{ baseInfo, cardInfo: { lev } }, ...returned]);
});
