/*
 * Shows the first goal of the event as a present. The button is told that it can be taken, so only
 * got changes it, while the dot goes by the goal's own state.
 */
import { hefuzi4UI } from '#gen/ui';
import { claim, MgrActBase, once, take } from '#kit';
import { waits } from './MgrHFTarAC.ts';

/** A present for everybody. */
export class ManagerHefuReward extends MgrActBase<hefuzi4UI> {
  static getMe = once(() => new ManagerHefuReward(hefuzi4UI));
  override DrawUI() {
    const { ui } = this;
    const [present] = this.goals();
    ui.htmlLab.html = this.act.tpl.desc;
    if (!present) return;
    ui.Listitem.array = present.tpl.rwd0;
    claim(ui.btnGet, { got: present.got, can: true }, () => take(present.tpl));
    ui.imgTip.visible = waits(present);
  }
}
