// Events of a new server: packs, a bonus for who has a privilege, and a push for the lord's training.
import { TplActivityMain, TplChoiceness, TplReCharge } from '#gen/tables';
import { HolidayGiftUI, huodongzi5UI, taichangshouxueUI } from '#gen/ui';
import {
  ActEntry,
  claim,
  EconomySrv,
  GlobalID,
  GlobalRef,
  LT,
  MgrActBase,
  moneyPacks,
  once,
  PanelRMBGift,
  PlatformInterface,
  RegAct,
  row,
  set,
  soldLast,
  take,
} from '#kit';

const idsOf = (text = '') => text.split('|').map(Number);

export class MgrHolidayGift extends MgrActBase<HolidayGiftUI> {
  static getMe = once(() => new MgrHolidayGift(HolidayGiftUI));
  override single = false;
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    this.ui.listRwds.array = soldLast(moneyPacks(idsOf(this.act.lines[0]?.plain)));
  }
}
/** Whoever has a privilege of the daily selection gets something on top, once. */
export class MgrQFightAct extends MgrActBase<huodongzi5UI> {
  static getMe = once(() => new MgrQFightAct(huodongzi5UI));
  #owned: readonly number[] = [];
  override on = this.msgs({
    '13.35': ({ infos }) => {
      this.#owned = infos.map(({ itemid }) => itemid);
      this.Redraw();
      if (this.isOpen) this.RedDot();
    },
  });
  override goals() {
    return super.goals().map((goal) => ({ ...goal, can: !goal.got && this.#owned.includes(goal.tpl.param1) }));
  }
  override DrawUI() {
    const { ui } = this;
    const [bonus] = this.goals();
    const privilege = bonus && row(TplChoiceness, bonus.tpl.param1);
    const goods = privilege && row(TplReCharge, privilege.rechargeid);
    if (!bonus) return;
    ui.listItems.array = privilege?.rwd ?? [];
    ui.boxBouns.dataSource = bonus.tpl.rwd0[0];
    claim(ui.btnDone, bonus, () => take(bonus.tpl), ui.imgTip);
    if (bonus.got || bonus.can || !goods) return;
    set(ui.btnDone, {
      label: PlatformInterface.getMe().RmbDesc(goods.needMoney) + LT('购买#100292'),
      disabled: false,
      tap: () => EconomySrv.gotoPrepay(goods),
    });
  }
}
/** Leads to where the lord is trained; the event that hangs on it has packs for that. */
export class ManagerTaiChangShouXue extends MgrActBase<taichangshouxueUI> {
  static getMe = once(() => new ManagerTaiChangShouXue(taichangshouxueUI));
  override tap = this.taps({
    btnDone: () => GlobalRef.m_LordLev?.TurnOn(),
    btnGift: () => PanelRMBGift.getMe().open({ title: LT('修炼礼包'), packs: () => moneyPacks(this.#packs) }),
  });
  get #packs() {
    const hooked = row(TplActivityMain, { hook: this.act.tpl.mainID });
    return hooked ? idsOf(new ActEntry(hooked).lines[0]?.plain) : [];
  }
  override RedDot() {}
  override DrawUI() {
    this.ui.htmlDesc.html = this.act.tpl.desc;
    this.ui.labT.text = `${GlobalID.getVal(HOURS) / 3600}小时`;
  }
}
/** A global value, in seconds. */
const HOURS = 203;

RegAct(5, MgrHolidayGift.getMe);
RegAct(32, MgrQFightAct.getMe);
RegAct(118, ManagerTaiChangShouXue.getMe);
