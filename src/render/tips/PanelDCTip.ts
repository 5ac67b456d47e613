import { diaoxianUI } from '#gen/ui';
import { LT, layers, MgrCmn, once, PlatformInterface } from '#kit';

/** The box when the servers refuse the player's role: the game has to begin anew. */
export class PanelDCTip extends MgrCmn<diaoxianUI> {
  static getMe = once(() => new PanelDCTip(diaoxianUI));
  override cfg = { uiStage: layers.alert };
  override tap = this.taps({ sureBtn: () => PlatformInterface.getMe().ReloadGame() });
  /** The login was refused; else the link has failed. */
  isloginerr = false;

  ChangeIsLoginErr(is: boolean) {
    this.isloginerr = is;
  }
  override Opened() {
    const { labDCDesc, labDCTime, sureBtn } = this.ui;
    labDCDesc.text = '';
    labDCTime.text = LT(this.isloginerr ? 101818 : 100755);
    if (this.isloginerr) sureBtn.label = LT(100287);
  }
}
