/*
 * Compares the privileges a player owns with the one named in the event's line, and turns that
 * into one button. The button claims the bonus if the privilege is there, and otherwise sells the
 * privilege itself.
 */
import { TplChoiceness, TplReCharge } from '#gen/tables';
import { huodongzi5UI } from '#gen/ui';
import { claim, EconomySrv, LT, MgrActBase, once, PlatformInterface, row, set, take } from '#kit';

/** Whoever has a privilege of the daily selection gets something on top, once. */
export class MgrQFightAct extends MgrActBase<huodongzi5UI> {
  static getMe = once(() => new MgrQFightAct(huodongzi5UI));
  #owned: readonly number[] = [];
  override on = this.msgs({
    '13.35': ({ infos }) => {
      // The list is replaced as a whole, so a privilege absent from the message no longer counts.
      this.#owned = infos.map(({ itemid }) => itemid);
      this.Redraw();
      if (this.isOpen) this.RedDot();
    },
  });
  override goals() {
    // The base class's own verdict on can is overruled: owning the privilege in param1 decides,
    // unless the bonus was taken.
    return super.goals().map((goal) => ({ ...goal, can: !goal.got && this.#owned.includes(goal.tpl.param1) }));
  }
  override DrawUI() {
    const { ui } = this;
    const [bonus] = this.goals();
    const privilege = bonus && row(TplChoiceness, bonus.tpl.param1);
    const goods = privilege && row(TplReCharge, privilege.rechargeid);
    if (!bonus) return;
    ui.labDesc.html = privilege?.desc ?? '';
    ui.listItems.array = privilege?.rwd ?? [];
    ui.boxBouns.dataSource = bonus.tpl.rwd0[0];
    claim(ui.btnDone, bonus, () => take(bonus.tpl), ui.imgTip);
    // claim has set the button up already; what follows replaces that only while the privilege is
    // lacking and its goods are known.
    if (bonus.got || bonus.can || !goods) return;
    set(ui.btnDone, {
      label: PlatformInterface.getMe().RmbDesc(goods.needMoney) + LT('购买#100292'),
      disabled: false,
      tap: () => EconomySrv.gotoPrepay(goods),
    });
  }
}
