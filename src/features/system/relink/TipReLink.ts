import { diaoxianUI } from '#gen/ui';
import { CommonColor, clock, device, GlobalData, LoginDefine, net, notify, once, set } from '#kit';
import { LinkBox } from './LinkBox.ts';

/** A link may break while the game is away; that is mended without a question this long after it came back. */
const JUST_BACK = 5000;

/** The login is under way. */
const isComing = () => ['choosing', 'naming', 'creating', 'entering'].includes(LoginDefine.road);

/** The box of a lost link, with the way back into the game. */
export class TipReLink extends LinkBox {
  static getMe = once(() => new TipReLink(diaoxianUI));
  /** When the game last came back. */
  #focused = Number.NEGATIVE_INFINITY;
  override on = this.msgs({ '2.47': () => this.TurnOff(), SpeSOffLine: () => this.Redraw() });
  override tap = this.taps({
    sureBtn: () => this.#reconnect(),
  });

  /** Who is still at the login screen has lost nothing, and who was sent away comes back by no link. */
  override CanOpen() {
    return LoginDefine.road !== 'outside' && LoginDefine.road !== 'dismissed';
  }
  /** Something was to be sent, but the game does not hear it. */
  DoReLink() {
    if (net.isUp()) return;
    if (isComing()) return void (GlobalData.role.feature && this.TurnOn()); // at the first login nobody has lost anything
    if (clock.now - this.#focused > JUST_BACK) return void this.TurnOn();
    this.#focused = Number.NEGATIVE_INFINITY; // once: a link that breaks again is no accident
    this.#reconnect();
  }
  /** The player is back in the game. What becomes of its link in the next moments is mended without a word. */
  chkRelink() {
    this.#focused = clock.now;
    if (!net.isUp()) return this.#reconnect();
    net.check();
  }
  override Opened() {
    const local = new Date(device.now()).toTimeString().slice(0, 8);
    set(this.ui.labDCTime, { text: `断开时间 ${local}`, color: CommonColor.CC_Hong });
  }
  override DrawUI() {
    this.#show(isComing());
  }
  #reconnect() {
    notify('Spe_ReConn');
    if (this.isOpen) this.#show(true);
  }
  #show(works: boolean) {
    set(this.ui.sureBtn, { disabled: works, label: works ? '正在连接…' : '重新连接' });
  }
}
