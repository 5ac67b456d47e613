// Shows the hero as he is after a rollback, and all that has come back.
import type { stNoticeCode } from '#gen/net';
import { TblItem } from '#gen/tables';
import { type Entry, heroIcon, ItemEm, LayGotItm, row } from '#kit';

const HERO = ItemEm.ItemEm_Kapai;

export function showReturned({ dwRet, nParam1: cardID, nParam2: lev, operItems, errItems }: stNoticeCode) {
  if (dwRet) return;
  const returned = operItems.map(Number).flatMap((id, n): Entry[] => {
    const cnt = Number(errItems[n] ?? 0);
    return row(TblItem, id)?.type === HERO ? Array.from({ length: cnt }, () => ({ id, cnt: 1 })) : [{ id, cnt }];
  });
  LayGotItm.getMe().OpenLay([heroIcon(cardID, lev), ...returned]);
}
