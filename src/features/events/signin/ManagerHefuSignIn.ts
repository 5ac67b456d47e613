// Rewards for those who come each day: seven that are free, and seven that are for sale.
import { TplReCharge } from '#gen/tables';
import { hefuzi2UI } from '#gen/ui';
import { claimedLast, EconomySrv, type Goal, GResPath, MgrActBase, once, PlatformInterface, RegAct, row, type SignDay, take } from '#kit';

const WEEK = 7;
/** Which event has a banner for each of its pages, and what is on them. */
const NEW_HEROES = 151;
const BANNERS = ['img_mrdl.jpg', 'img_xsth.jpg'] as const;
const isPaid = ({ tpl }: Goal) => tpl.subID > WEEK;
function dayOf({ tpl, got, can }: Goal): SignDay {
  const goods = tpl.param2 ? row(TplReCharge, tpl.param2) : undefined;
  const day = { day: ((tpl.subID - 1) % WEEK) + 1, rwds: tpl.rwd0, got, can };
  if (!goods) return { ...day, take: () => take(tpl, 1) };
  return { ...day, price: PlatformInterface.getMe().RmbDesc(goods.needMoney), take: () => EconomySrv.gotoPrepay(goods) };
}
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
    const goals = this.goals();
    const waits = (sold: boolean) => goals.some((goal) => goal.can && isPaid(goal) === sold);
    listDays.array = claimedLast(
      goals.filter((goal) => isPaid(goal) === paid),
      (goal) => goal,
    ).map(dayOf);
    if (this.act.tpl.subType === NEW_HEROES) imgAD.skin = GResPath('uiAtlasClip', 'common', BANNERS[Number(paid)]);
    imgTip0.visible = waits(false);
    imgTip1.visible = waits(true);
  }
}
for (const kind of [52, 151]) RegAct(kind, ManagerHefuSignIn.getMe);
