import { hdtixingUI } from '#gen/ui';
import { clock, GlobalRef, LT, MgrCmn, type Node, once, set } from '#kit';

/** A bubble under the book's icon; its tick stops the reminders until the next login. */
export class HdRemindTips extends MgrCmn<hdtixingUI> {
  static getMe = once(() => new HdRemindTips(hdtixingUI));
  open(due: boolean) {
    const home = GlobalRef.s_HDEntry?.view;
    if (!due || !home?.ui.btnChlgBook1.stage) return;
    this.cfg = { uiStage: home, fixUI: true };
    this.TurnOn();
  }
  override InitLay() {
    const { view, ui } = this;
    ui.TipsHtml.html = LT('过关斩将有新的关卡等你挑战！勾选后本次登录不再提醒');
    ui.TipsHtml.font = { ...ui.TipsHtml.font, align: 'left', lines: 3, leading: 4 };
    ui.checkEffect.on('change', () => this.#keepTick());
    if (view) view.tap = () => this.#leave();
  }
  override Opened() {
    const { view } = this;
    const icon = GlobalRef.s_HDEntry?.view?.ui.btnChlgBook1;
    if (!view?.parent || !icon) return;
    [view.x, view.y] = view.parent.fromStage(...icon.toStage(icon.width / 2, icon.height));
    set(view, { scaleX: 0.7, scaleY: 0.7, alpha: 0.5 });
    clock.tween<Node>(view, { scaleX: 1, scaleY: 1, alpha: 1 }, 300, 'backOut');
  }
  #keepTick() {
    GlobalRef.s_HDEntry?.checkFlag(!this.ui.checkEffect.selected);
  }
  #leave() {
    this.#keepTick();
    if (this.view)
      clock.tween<Node>(this.view, { scaleX: 0.7, scaleY: 0.7, alpha: 0 }, 200, { ease: 'backIn', done: () => this.TurnOff() });
  }
}
