// How a player opens boxes whose gifts he may choose.
import { zixuanboxUI } from '#gen/ui';
import { cell, EntityItem, FlowTextUtils, GlobalRef, type IdCount, LT, once, send, TipsCmn } from '#kit';
import { giftName, giftsOf } from './gifts.ts';

/** A gift, by its place in the box. */
interface Choice {
  gift: IdCount;
  index: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    SelectNumGrid2: Choice;
  }
}
/** Of most boxes, no more kinds than this can be chosen at once. */
const KINDS = 10,
  ANY_NUMBER = 1;

/** Spreads as many picks over the gifts as there are boxes. Only the confirmed choice leaves the dialog. */
export class TipChooseBox extends TipsCmn<zixuanboxUI, EntityItem> {
  static getMe = once(() => new TipChooseBox(zixuanboxUI));
  #picks = new Map<number, number>();
  /** The tip of the box: it goes when the box is opened. */
  #opener: { TurnOff(): void } | undefined;

  openFor(opener: { TurnOff(): void }, box: EntityItem) {
    this.#opener = opener;
    this.open(box);
  }

  override tap = this.taps({ btnConfim: () => this.#confirm() });
  override Opened() {
    this.#picks.clear();
    this.ui.listItem.scrollBar.value = 0;
  }
  override Draw(box: EntityItem) {
    this.ui.listItem.array = giftsOf(box).map((gift, index) => ({ gift, index }));
    this.#tell();
  }
  get left() {
    return (this.m_Data?.dwCount ?? 0) - [...this.#picks.values()].reduce((sum, n) => sum + n, 0);
  }
  picked(index: number) {
    return this.#picks.get(index) ?? 0;
  }
  /** As many of a gift as are wanted, and as there are picks for. */
  pick(index: number, wanted: number) {
    const before = this.picked(index),
      count = Math.max(0, Math.min(wanted, before + this.left));
    if (!before && count && this.#picks.size >= KINDS && this.m_Data?.baseInfo?.subType !== ANY_NUMBER)
      FlowTextUtils.message(LT(101688) + KINDS + LT(100879));
    else if (count) this.#picks.set(index, count);
    else this.#picks.delete(index);
    this.ui.listItem.refresh();
    this.#tell();
  }
  #tell() {
    const all = this.m_Data?.dwCount ?? 0;
    this.ui.labHasChoose.text = `${LT(101150)}:  ${all - this.left}/${all}`;
  }
  #confirm() {
    const items = [...this.#picks].sort(([a], [b]) => a - b).map(([itemid, itemcount]) => ({ itemid, itemcount }));
    if (!items.length) return FlowTextUtils.messageLocal(100189);
    if (!this.isOpen) return;
    send('3.39', { dwBaseID: this.m_Data?.dwBaseId ?? 0, items });
    this.TurnOff();
    this.#opener?.TurnOff();
  }
}

export const SelectNumGrid2 = cell('SelectNumGrid2', (k, { gift, index }) => {
  const mgr = TipChooseBox.getMe(),
    item = new EntityItem(gift.id, gift.cnt),
    count = mgr.picked(index),
    pick = (wanted: number) => wanted !== mgr.picked(index) && mgr.pick(index, wanted);
  k.item.dataSource = Object.assign(item, { clan: true });
  k.item.ui.name.text = giftName(item);
  k.item.tap = () => GlobalRef.SItemTips?.showTips(item);
  k.num.text = String(count);
  k.sliPully.changeHandler = undefined;
  Object.assign(k.sliPully, { min: 0, max: mgr.m_Data?.dwCount ?? 0, value: count });
  k.sliPully.changeHandler = pick;
  k.btnAdd.disabled = !mgr.left;
  k.btnDecrease.disabled = !count;
  k.btnAdd.tap = () => pick(count + 1);
  k.btnDecrease.tap = () => pick(count - 1);
});
