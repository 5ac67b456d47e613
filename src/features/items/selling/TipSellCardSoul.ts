// Sales of a part of a stack.
import { TblItem } from '#gen/tables';
import { fenjietipsUI } from '#gen/ui';
import { ActionTip, cell, EntityItem, once, ResTypeEm, row, ShowCoinStr, Stepper, TipBox } from '#kit';
import { ManagerItemSell, PRECIOUS } from './ManagerItemSell.ts';

/** So much of a resource, or of an item. */
interface Gain {
  /**
   * A gain sets either `coin` or `item`; the cell reads the missing one as 0 and goes by `coin`
   * first.
   */
  coin?: number;
  item?: number;
  num: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    ResNumIcon: Gain;
  }
}

/** What has a price brings money alone. */
function gainsOf({ baseInfo }: EntityItem, count: number): Gain[] {
  const { sellPrice, meltMat = [], meltItem = [] } = baseInfo ?? {};
  return [
    ...meltMat.map(({ type, value }) => ({ coin: type, num: value * count })),
    ...(sellPrice ? [] : meltItem).map(({ id, cnt }) => ({ item: id, num: cnt * count })),
  ];
}

/** Asks how many of a stack are sold, and shows what they bring. */
export class TipSellCardSoul extends ActionTip<fenjietipsUI, EntityItem> {
  static getMe = once(() => new TipSellCardSoul(fenjietipsUI));
  #count: Stepper | undefined;

  override tap = this.taps({
    btnResolve: this.lastAction((item) => {
      // Read before the question is put, so that the number asked about is also the number sent.
      const count = this.#count?.value ?? 0;
      const { quality = 0, name = '' } = item.baseInfo ?? {};
      const sell = () => ManagerItemSell.getMe().sellItems([item.i64Id], [count]);
      if (quality < PRECIOUS) sell();
      else TipBox.STip(`是否出售${name}*${count}？`, sell);
    }),
  });
  override InitLay() {
    const { sliderNum: slider, btnReduce: less, btnAdd: more, inputCnt: input, listRes } = this.ui;
    this.#count = new Stepper({ slider, less, more, input }, (count) => {
      if (this.m_Data) listRes.array = gainsOf(this.m_Data, count);
    });
  }
  override Draw(item: EntityItem) {
    const { boxItem, labMax, boxRes, listRes } = this.ui;
    // The picture is made from the base id alone, not from the stack.
    boxItem.dataSource = new EntityItem(item.dwBaseId);
    labMax.text = `/${item.dwCount}`;
    // The stepper's callback fills `listRes`, so this has to come before the next line looks
    // whether there is anything to show.
    this.#count?.reset({ max: item.dwCount });
    boxRes.visible = listRes.array.length > 0;
  }
}

cell('ResNumIcon', (k, { coin = 0, item = 0, num }) => {
  k.icon.coinType = coin;
  k.icon.itemID = item;
  // An item without a row in the table shows its number with no name.
  k.num.text = (coin ? ResTypeEm.GetResItemName(coin) : (row(TblItem, item)?.name ?? '')) + ShowCoinStr(num);
});
