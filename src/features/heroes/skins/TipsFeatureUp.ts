// What the next level of a skin costs and brings.
import { TplCardFeature } from '#gen/tables';
import { fashionUI } from '#gen/ui';
import { type AttrRow, affords, Cmd, EntityItem, GlobalRef, lacks, once, row, sendOnce, TipsCmn, ToLev } from '#kit';
import { step, Wardrobe } from './Wardrobe.ts';

/**
 * The window's data is the id of the skin; level and price are read from Wardrobe at each drawing,
 * so a Redraw is enough after a rise.
 */
export class TipsFeatureUp extends TipsCmn<fashionUI, number> {
  static getMe = once(() => new TipsFeatureUp(fashionUI));
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({
    btnIntens: () => !lacks(...this.#price) && sendOnce(Cmd.raiseSkin, { fashionid: this.m_Data ?? 0 }),
    btnCollect: () => GlobalRef.s_CardDisTip.OpenStore(),
  });
  /**
   * Empty when there is no next level, and then nothing in it can be lacking.
   */
  get #price() {
    const id = this.m_Data ?? 0;
    const next = step(id, (Wardrobe.getMe().levels.get(id) ?? 0) + 1);
    return (next?.cost ?? []).map(({ id: itemID, cnt: cost }) => ({ itemID, cost }));
  }
  override Draw(id: number) {
    const { ui } = this;
    const lev = Wardrobe.getMe().levels.get(id) ?? 0;
    // Level 0 has no row of its own, so the present values count as 0.
    const now = (lev && step(id, lev)?.attr) || [];
    const next = step(id, lev + 1);
    const price = this.#price;
    ui.boxItem.dataSource = new EntityItem(row(TplCardFeature, { id })?.itemID);
    ui.labLev.text = next ? `${ToLev(lev)} → ${ToLev(lev + 1)}` : ToLev(lev);
    // The next level's list leads, so an attribute that it adds starts from 0. At the highest
    // level the present values stand without a nextValue.
    ui.listAttrs.array = (next?.attr ?? now).map(({ type, value }): AttrRow => {
      const before = now.find((attr) => attr.type === type)?.value ?? 0;
      return { type, value: before, ...(next && { nextValue: value }) };
    });
    ui.boxCost.dataSource = price;
    ui.boxCost.visible = next !== undefined;
    ui.labFull.visible = !next;
    // An empty price would not hold a request back, so the button itself is shut at the highest
    // level.
    ui.btnIntens.disabled = !next;
    ui.imgTip.visible = next !== undefined && affords(...price);
  }
}
