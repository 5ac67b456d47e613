// Whom a price in heroes asks for, and how many of them the player has chosen.
import { TblCard } from '#gen/tables';
import { CommonColor, cell, EntityCard, EntityItem, type Need, type Payer, row, showIcon } from '#kit';

interface Slot {
  need: Need;
  chosen: readonly Payer[];
  choose(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    CardStarBox: Slot;
  }
}
export const CardStarBox = cell('CardStarBox', (k, { need, chosen, choose }, self) => {
  const payers = chosen.map(({ of }) => of);
  const hero = payers.find((of) => of instanceof EntityCard);
  const soul = hero ? undefined : payers.find((of) => of instanceof EntityItem);
  const lacking = chosen.length < need.count;
  k.head.dataSource = row(TblCard, { id: need.card ?? hero?.CardID ?? 0 }) ?? { ...need, quality: 0, icon: '' };
  k.head.visible = !soul;
  k.soul.visible = soul !== undefined;
  showIcon(k.soul, soul);
  k.head.gray = k.add.visible = lacking;
  k.labCnt.text = `${chosen.length}/${need.count}`;
  k.labCnt.color = lacking ? CommonColor.CC_CNum2_NOK : CommonColor.CC_CNum2_OK;
  self.tap = choose;
});
