// Where to get more of something.
import { daojutips12UI } from '#gen/ui';
import { EntityItem, FlowTextUtils, ItemTool, once, TipsCmn } from '#kit';

/** Tells what a thing is, and leads to whatever yields more of it. */
export class GetWayTip extends TipsCmn<daojutips12UI, EntityItem> {
  static getMe = once(() => new GetWayTip(daojutips12UI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });

  /** With a message, a thing that nothing yields shows that alone. */
  openID(id: number, message?: string) {
    const item = new EntityItem(id);
    if (message && !ItemTool.getAccessList(item).length) FlowTextUtils.message(message);
    else this.open(item);
  }
  override Draw(item: EntityItem) {
    const { boxItem, htmlDesc, listGetWay, boxGetWay } = this.ui;
    const ways = ItemTool.getAccessList(item);
    boxItem.dataSource = item;
    htmlDesc.html = item.baseInfo?.useFor || item.baseInfo?.desc || '';
    listGetWay.array = ways;
    boxGetWay.visible = ways.length > 0;
  }
}
