import { hdtixingUI } from '#gen/ui';
import { clock, GlobalRef, MgrCmn, type Node, once, richText, set } from '#kit';

const GAP = 4;

/** A bubble at the icon of the stage that is due, and a way there; its tick stops the reminders until the next login. */
export class HdRemindTips extends MgrCmn<hdtixingUI> {
  static getMe = once(() => new HdRemindTips(hdtixingUI));
  open(due: boolean) {
    const icon = GlobalRef.s_HDEntry.view?.ui.imgAdChlgbook;
    if (!due || !icon?.visible) return;
    this.cfg = { uiStage: icon, fixUI: true }; // it goes and hides with it
    this.TurnOn();
  }
  override InitLay() {
    const { boxTips, TipsHtml, checkEffect } = this.ui;
    TipsHtml.html = richText('过关斩将有新的关卡等你挑战！勾选后本次登录不再提醒');
    TipsHtml.font = { ...TipsHtml.font, align: 'left', lines: 3, leading: 4 };
    checkEffect.on('change', () => this.#keepTick());
    boxTips.tap = () => this.#leave();
  }
  override Opened() {
    const { view } = this;
    if (!view?.parent) return;
    this.standAt(-view.width - GAP, (view.parent.height - view.height) / 2);
    set(view, { scaleX: 0.7, scaleY: 0.7, alpha: 0.5 });
    clock.tween<Node>(view, { scaleX: 1, scaleY: 1, alpha: 1 }, 300, 'backOut');
  }
  #keepTick() {
    GlobalRef.s_HDEntry.checkFlag(!this.ui.checkEffect.selected);
  }
  #leave() {
    const { view, ui } = this;
    this.#keepTick();
    if (view) clock.tween<Node>(view, { scaleX: 0.7, scaleY: 0.7, alpha: 0 }, 200, { ease: 'backIn', done: () => this.TurnOff() });
    if (!ui.checkEffect.selected) GlobalRef.s_FightBook.TurnOn();
  }
}
