// Rewards for those who come each day: seven that are free, and seven that are for sale.
import { hefuzi2UI } from '#gen/ui';
import { type Goal, GResPath, MgrActBase, once, type SignLine, signPage, signWaits, take } from '#kit';

/** Which event has a banner for each of its pages, and what is on them. */
const NEW_HEROES = 151;
const BANNERS = ['img_mrdl.jpg', 'img_xsth.jpg'] as const;
const lineOf = ({ tpl, got, can }: Goal): SignLine => ({
  place: tpl.subID,
  rwds: tpl.rwd0,
  goods: tpl.param2,
  got,
  can,
  take: () => take(tpl, 1),
});
export class ManagerHefuSignIn extends MgrActBase<hefuzi2UI> {
  static getMe = once(() => new ManagerHefuSignIn(hefuzi2UI));
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    super.Opened();
    this.ui.tabType.selectedIndex = 0;
  }
  override DrawUI() {
    const { tabType, listDays, imgTip0, imgTip1, imgAD } = this.ui;
    const paid = tabType.selectedIndex === 1;
    const lines = this.goals().map(lineOf);
    listDays.array = signPage(lines, paid);
    if (this.act.tpl.subType === NEW_HEROES) imgAD.skin = GResPath('uiAtlasClip', 'common', BANNERS[Number(paid)]);
    imgTip0.visible = signWaits(lines, false);
    imgTip1.visible = signWaits(lines, true);
  }
}
