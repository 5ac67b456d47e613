// Prices in heroes: whom they ask for, and whom the player has chosen.
import { TblCard } from '#gen/tables';
import { CommonColor, cell, EntityCard, EntityItem, growthOf, HeroPrice, type Need, type Payer, row, showIcon } from '#kit';

interface Slot {
  need: Need;
  chosen: readonly Payer[];
  /** The player has who is missing. */
  waits?: boolean;
  choose(): void;
}
/** A slot for each part of a price, where the player says who is given; any hero of a camp is called for only where it leads on. */
export const slotsOf = (price: HeroPrice, changed: () => void, leadsOn = true): Slot[] =>
  price.needs.map((need, slot) => ({
    need,
    chosen: price.chosen(slot),
    waits: (leadsOn || need.card !== undefined) && price.waits(slot),
    choose: () => price.ask(slot, changed),
  }));

/** What is chosen to pay for one deed; another deed, or the next visit, begins anew. */
export class Payment {
  price = new HeroPrice([]);
  #deed = '';
  begin(deed: string, price: () => HeroPrice) {
    if (deed === this.#deed) return;
    this.#deed = deed;
    this.price = price();
    this.price.fill();
  }
  forget() {
    this.#deed = '';
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    CardStarBox: Slot;
  }
}
cell('CardStarBox', (k, { need, chosen, waits = false, choose }, self) => {
  const payers = chosen.map(({ of }) => of);
  const hero = payers.find((of) => of instanceof EntityCard);
  const soul = hero ? undefined : payers.find((of) => of instanceof EntityItem);
  const lacking = chosen.length < need.count;
  k.head.dataSource = row(TblCard, { id: need.card ?? hero?.CardID ?? 0 }) ?? { ...need, quality: 0, icon: '' };
  k.head.visible = !soul;
  k.soul.visible = soul !== undefined;
  showIcon(k.soul, soul);
  k.labLev.text = hero && growthOf(hero) ? String(hero.Lev) : ''; // he is not to be mistaken for a plain copy
  k.head.gray = k.add.visible = lacking;
  k.imgTip.visible = waits;
  k.labCnt.text = `${chosen.length}/${need.count}`;
  k.labCnt.color = lacking ? CommonColor.CC_CNum2_NOK : CommonColor.CC_CNum2_OK;
  self.tap = choose;
});
