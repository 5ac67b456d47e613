// What a box lets the player choose from.
import { daojutips15UI } from '#gen/ui';
import { cell, EntityItem, FmtHtm, GetWithDots, GlobalRef, type IdCount, once, showIcon, TipsCmn } from '#kit';
import { giftName, giftsOf } from './gifts.ts';
import { TipChooseBox } from './TipChooseBox.ts';

declare module '#gen/ui' {
  interface CellRecords {
    SelectTipCell: IdCount;
  }
}
/** Shows the gifts of a choose box; from the bag, it opens it. */
export class SelectTips extends TipsCmn<daojutips15UI, EntityItem> {
  static getMe = once(() => new SelectTips(daojutips15UI));
  /** For a box that lies in another box. */
  static inner = once(() => new SelectTips(daojutips15UI));
  override single = false;
  /**
   * A box tapped while the first tip is open goes to the second instance, so the outer box stays
   * in view. With the first one closed, the first is used again.
   */
  static show = (box: EntityItem) => (SelectTips.getMe().isOpen ? SelectTips.inner() : SelectTips.getMe()).open(box);

  override tap = this.taps({
    btnGetWay: () => {
      this.TurnOff();
      GlobalRef.GetWayTip?.openID(this.m_Data?.dwBaseId ?? 0);
    },
    // Hands itself over as the opener, so that the chooser can close this tip once the choice is
    // confirmed.
    btnDone: () => this.m_Data && TipChooseBox.getMe().openFor(this, this.m_Data),
  });
  override Draw(box: EntityItem) {
    // The buttons need a box that may be operated on, has an id of its own and is seen with the
    // bag open. A getWay or useStr of '0', also the default without a table row, hides its button;
    // any other useStr is the button's label.
    const { ui } = this,
      { typeName = '', useFor = '', useStr = '0', getWay = '0' } = box.baseInfo ?? {},
      own = this.m_CanOp && Boolean(box.i64Id) && GlobalRef.s_Bag?.isOpen === true;
    ui.boxItem.dataSource = box;
    ui.labType.text = typeName;
    ui.htmlUse.html = FmtHtm(useFor);
    ui.listItems.array = giftsOf(box);
    ui.listItems.scrollBar.value = 0;
    ui.btnGetWay.visible = own && getWay !== '0';
    ui.btnDone.visible = own && useStr !== '0';
    ui.btnDone.label = useStr;
    ui.boxGetWay.visible = ui.btnGetWay.visible || ui.btnDone.visible;
  }
}

export const SelectTipCell = cell('SelectTipCell', (k, { id, cnt }, self) => {
  const gift = new EntityItem(id, cnt),
    icon = showIcon(k.ctn, gift);
  // The icon takes no clicks itself, which leaves the tap to the cell.
  if (icon) icon.clickEnable = false;
  k.name.text = GetWithDots(giftName(gift));
  self.tap = () => GlobalRef.SItemTips?.showTips(gift);
});
