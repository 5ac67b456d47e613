// The treasure pavilion: a hunt from floor to floor, and what belongs to it on further tabs.
import { CangBaoGeMainUI } from '#gen/ui';
import { ActivityDefine, ButtonIdDefine, ManagerActFrame, once } from '#kit';

/** The kind of the tab that sells what digging takes. */
const SHOP = 124;

export class ManagerCangBaoGeMain extends ManagerActFrame<CangBaoGeMainUI> {
  static getMe = once(
    () =>
      new ManagerCangBaoGeMain(CangBaoGeMainUI, {
        big: [ActivityDefine.AD_CANGBAOGE],
        dot: 'RedEm_CANGBAOGE_MAIN',
        icon: ButtonIdDefine.BID_CANGBAOGE,
      }),
  );
  /** What was won in the hunt may have reached goals on other tabs. */
  override onOpen = this.whileOpen({ hunted: () => this.ask() });
  /** Not every player is offered one. */
  openShop() {
    const shop = this.ui.listTab.array.find(({ tpl }) => 'subType' in tpl && tpl.subType === SHOP);
    if (shop) this.openTab((tab) => tab === shop.tpl);
  }
}
