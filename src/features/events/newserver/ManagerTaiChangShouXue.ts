import { TplActivityMain } from '#gen/tables';
import { taichangshouxueUI } from '#gen/ui';
import { ActEntry, GlobalID, GlobalRef, LT, leadTo, MgrActBase, once, PanelRMBGift, packsIn, row } from '#kit';

/** Leads to where the lord is trained; the event that hangs on it has packs for that. */
export class ManagerTaiChangShouXue extends MgrActBase<taichangshouxueUI> {
  static getMe = once(() => new ManagerTaiChangShouXue(taichangshouxueUI));
  override tap = this.taps({
    btnDone: () => leadTo(() => GlobalRef.m_LordLev.TurnOn()),
    btnGift: () => PanelRMBGift.getMe().open({ title: LT('修炼礼包'), packs: () => this.#packs }),
  });
  get #packs() {
    const hooked = row(TplActivityMain, { hook: this.act.tpl.mainID });
    return hooked ? packsIn(new ActEntry(hooked).lines[0]?.plain) : [];
  }
  override RedDot() {}
  override DrawUI() {
    this.ui.htmlDesc.html = this.act.tpl.desc;
    this.ui.labT.text = `${GlobalID.getVal(HOURS) / 3600}小时`;
  }
}
/** A global value, in seconds. */
const HOURS = 203;
