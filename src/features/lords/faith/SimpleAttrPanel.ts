// A list of attributes, over any window.
import { shuxing4UI } from '#gen/ui';
import { type AttrPair, once, TipsCmn } from '#kit';

export class SimpleAttrPanel extends TipsCmn<shuxing4UI, readonly AttrPair[]> {
  static getMe = once(() => new SimpleAttrPanel(shuxing4UI));
  override Draw(attrs: readonly AttrPair[]) {
    this.ui.listAttr.array = attrs;
    // The title stands in for the list when a faith has no attributes to show.
    this.ui.title.visible = !attrs.length;
  }
}
