// The window of both towers.
import { TowerTabNavUI } from '#gen/ui';
import { FunctionID, isUnlocked, once, TabFrame } from '#kit';

export class MgrTowerTabNav extends TabFrame<TowerTabNavUI> {
  static getMe = once(() => new MgrTowerTabNav(TowerTabNavUI, 'tabNav'));
  override onOpen = this.whileOpen({ UIE_MainPLev: () => this.Redraw() });
  override DrawUI() {
    this.ui.btnLianYu.gray = !isUnlocked(FunctionID.FID_LianYu);
  }
}
