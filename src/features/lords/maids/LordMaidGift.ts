// Gifts for a maid: one of the two that she likes, and how many of it.
import { TblItem } from '#gen/tables';
import { xiulian2UI } from '#gen/ui';
import {
  Cmd,
  type Counting,
  CountTip,
  cell,
  type EntityLeadrole,
  FlowTextUtils,
  GlobalData,
  once,
  row,
  sendOnce,
  showIcon,
  TipsCmn,
} from '#kit';
import { isLoved, maidOf } from './favour.ts';

interface Gift {
  id: number;
  have: number;
  chosen: boolean;
  choose(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    MaidGiftCell: Gift;
  }
}
const MOST = 999;
const owned = (id: number) => GlobalData.GetBag.GetItemCnt(id);

export class LordMaidGift extends TipsCmn<xiulian2UI, EntityLeadrole> {
  static getMe = once(() => new LordMaidGift(xiulian2UI));
  /**
   * The item chosen, or 0 for none; the button stays gray at 0.
   */
  #chosen = 0;
  /**
   * The counts are read from the bag at each drawing, so a change there needs a new one.
   */
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({
    BtnSure: () => {
      if (!this.#chosen || !this.m_Data) FlowTextUtils.messageLocal('请先选择礼物');
      else ChooseGiftNum.getMe().open({ lordid: this.m_Data.index, itemid: this.#chosen });
    },
  });
  get #gifts() {
    // Two at most, as the window offers no more; none for a lord without a maid's row.
    return this.m_Data ? (maidOf(this.m_Data.index)?.favor ?? []).slice(0, 2) : [];
  }
  override BeforeTurnOn() {
    this.#chosen = 0;
  }
  /** They have arrived: she is asked again as long as there are more, and they bring something. */
  given(lord: number) {
    // The reply may concern a lord other than the one this window was opened for.
    if (lord !== this.m_Data?.index) return;
    // At full favour the count window has to go too, for no further gift is wanted. The window
    // itself also closes when neither gift is left in the bag.
    if (isLoved(this.m_Data)) ChooseGiftNum.getMe().TurnOff();
    if (isLoved(this.m_Data) || !this.#gifts.some(({ id }) => owned(id))) this.TurnOff();
    this.#chosen = 0;
    this.Redraw();
  }
  #choose(id: number) {
    if (!owned(id)) return FlowTextUtils.messageLocal('&0&不足#100154', row(TblItem, id)?.name ?? '');
    // A second tap on the same gift takes the choice back.
    this.#chosen = this.#chosen === id ? 0 : id;
    this.Redraw();
  }
  override Draw() {
    this.ui.listGift.array = this.#gifts.map(({ id }) => ({
      id,
      have: owned(id),
      chosen: id === this.#chosen,
      choose: () => this.#choose(id),
    }));
    this.ui.BtnSure.gray = !this.#chosen;
  }
}
export class ChooseGiftNum extends CountTip<{ lordid: number; itemid: number }> {
  static getMe = once(() => new ChooseGiftNum());
  protected override now(gift: { lordid: number; itemid: number }) {
    // With none left in the bag there is nothing to count, hence undefined.
    return owned(gift.itemid) ? gift : undefined;
  }
  /**
   * The bag sets the limit up to 999: 40 owned allow 40, and 1,200 allow 999.
   */
  protected override counting({ lordid, itemid }: { lordid: number; itemid: number }): Counting {
    return {
      title: '赠送礼物',
      item: { id: itemid, cnt: 1 },
      caption: '赠送数量：',
      max: Math.min(MOST, owned(itemid)),
      ok: '赠送',
      // The key names the lord, which tells gifts for one maid from those for another.
      done: (itemcount) => sendOnce(Cmd.giveToMaid, { lordid, gifts: [{ itemid, itemcount }] }, `maid ${lordid}`),
    };
  }
}
cell('MaidGiftCell', (k, { id, have, chosen, choose }, self) => {
  showIcon(k.ctn, { id, cnt: have });
  k.name.text = row(TblItem, id)?.name ?? '';
  k.selected.visible = chosen;
  // Gray but still open to taps: choosing it then says that the item is lacking.
  self.gray = !have;
  self.tap = choose;
});
