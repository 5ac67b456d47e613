// What a box lets the player choose from.
import { daojutips15UI } from '#gen/ui';
import { ActionTip, cell, type EntityItem, GetWithDots, GlobalRef, once, openWays, showIcon } from '#kit';
import { giftName, giftsOf, showGift } from './gifts.ts';
import { TipChooseBox } from './TipChooseBox.ts';
import { TipZiXuanBox } from './TipZiXuanBox.ts';

declare module '#gen/ui' {
  interface CellRecords {
    SelectTipCell: EntityItem;
  }
}
/** The sub-type of boxes whose gifts are chosen from a list. */
const LISTED = 1;

/** Shows the gifts of a choose box; while the bag is open, it opens it. */
export class SelectTips extends ActionTip<daojutips15UI, EntityItem> {
  static getMe = once(() => new SelectTips(daojutips15UI));

  override tap = this.taps({
    btnGetWay: this.action((box) => openWays(this, box)),
    btnDone: this.action((box) => (box.baseInfo?.subType === LISTED ? TipZiXuanBox : TipChooseBox).getMe().open(box)),
  });
  override Opened() {
    super.Opened();
    this.ui.listItems.scrollBar.value = 0; // one box may lead to the next
  }
  override Draw(box: EntityItem) {
    const { ui } = this;
    const { typeName = '', useFor = '', useStr = '', getWay = [] } = box.baseInfo ?? {};
    const operable = this.m_CanOp && box.i64Id !== 0 && GlobalRef.s_Bag.isOpen;
    ui.boxItem.dataSource = box;
    ui.labType.text = typeName;
    ui.htmlUse.html = useFor;
    ui.listItems.array = giftsOf(box);
    ui.btnGetWay.visible = operable && getWay.length > 0;
    ui.btnDone.visible = operable && useStr !== '';
    ui.btnDone.label = useStr;
  }
}
/** Over it, for a box that lies in another box. */
export class SelectTips1 extends SelectTips {
  static override getMe = once(() => new SelectTips1(daojutips15UI));
}

cell('SelectTipCell', (k, gift, self) => {
  showIcon(k.ctn, gift);
  k.name.text = giftName(gift, GetWithDots);
  self.tap = () => showGift(gift);
});
