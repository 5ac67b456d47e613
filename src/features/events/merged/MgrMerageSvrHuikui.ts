import { hefuzi5UI } from '#gen/ui';
import { claim, GlobalRef, LT, leadTo, MgrActBase, once, set, take } from '#kit';
import { waits } from './MgrHFTarAC.ts';

/** A reward for each day on which the player tops up. */
export class MgrMerageSvrHuikui extends MgrActBase<hefuzi5UI> {
  static getMe = once(() => new MgrMerageSvrHuikui(hefuzi5UI));
  #day = 0;
  #paid = 0;
  override on = this.msgs({
    '28.104': ({ day, rmbnum }) => {
      [this.#day, this.#paid] = [day, rmbnum];
      if (this.isOpen) this.act.ask();
    },
  });
  /** Only that of today counts. */
  override goals() {
    return super.goals().filter(({ tpl }) => tpl.subID === this.#day);
  }
  override DrawUI() {
    const { ui } = this;
    const [today] = this.goals();
    ui.Listitem.array = today?.tpl.rwd0 ?? [];
    ui.labRmb.text = `${LT('已累计充值')}：${Math.min(DUE, this.#paid)}/${DUE}${LT('元')}`;
    ui.btnGet.visible = today !== undefined;
    ui.imgTip.visible = today !== undefined && waits(today);
    if (!today) return;
    claim(ui.btnGet, today, () => take(today.tpl));
    if (today.got || today.can) return;
    set(ui.btnGet, { label: LT('前往充值'), disabled: false, tap: () => leadTo(() => GlobalRef.s_DayJingXuan.TurnOn()) });
  }
}
/** What a day's top-up has to come to. */
const DUE = 10;
