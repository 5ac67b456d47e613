import { diaoxianUI } from '#gen/ui';
import { LT, layers, MgrCmn, once, PlatformInterface } from '#kit';

/** The box when the servers refuse the player's role: the game has to begin anew. */
export class PanelDCTip extends MgrCmn<diaoxianUI> {
  static getMe = once(() => new PanelDCTip(diaoxianUI));
  override cfg = { uiStage: layers.alert };
  override tap = this.taps({ sureBtn: () => PlatformInterface.getMe().ReloadGame() });
  override Opened() {
    this.ui.labDCDesc.text = LT(101818);
    this.ui.labDCTime.text = '';
    this.ui.sureBtn.label = LT(100287);
  }
}
