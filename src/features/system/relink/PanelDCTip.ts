import { diaoxianUI } from '#gen/ui';
import { LT, once, PlatformInterface, set } from '#kit';
import { LinkBox } from './LinkBox.ts';

/** The box when the servers refuse the player's role: the game has to begin anew. */
export class PanelDCTip extends LinkBox {
  static getMe = once(() => new PanelDCTip(diaoxianUI));
  override tap = this.taps({ sureBtn: () => PlatformInterface.getMe().ReloadGame() });
  /** The login was refused; else the link has failed. */
  isloginerr = false;

  ChangeIsLoginErr(is: boolean) {
    this.isloginerr = is;
  }
  override Opened() {
    const { labDCDesc, labDCTime, sureBtn } = this.ui;
    labDCDesc.text = '';
    set(labDCTime, {
      text: LT(this.isloginerr ? '登录异常，请重新进入游戏' : '网络连接已断开'),
      font: labDCDesc.font,
      color: labDCDesc.color,
    });
    if (this.isloginerr) sureBtn.label = LT('确定#100287');
  }
}
