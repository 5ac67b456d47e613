// The palace, where heroes are changed into others or given up. Its pages hang themselves in.
import { yingxiongshendianzhuUI } from '#gen/ui';
import { FunctionID, isUnlocked, once, TabFrame } from '#kit';

/** Tabs that are grey until their function opens. */
const LOCKED = { 2: FunctionID.FID_Shuijing, 3: FunctionID.FID_Huitui, 4: FunctionID.FID_Yingxiongzhihuan };

export class ManagerCardPalace extends TabFrame<yingxiongshendianzhuUI> {
  static getMe = once(() => new ManagerCardPalace(yingxiongshendianzhuUI, 'tabCardOper'));
  override fun = FunctionID.FID_RKGongdian;
  override onOpen = this.whileOpen({ UIE_MainPLev: () => this.Redraw() });
  override DrawUI() {
    for (const [tab, fun] of Object.entries(LOCKED)) {
      const item = this.ui.tabCardOper.items[Number(tab)];
      if (item) item.gray = !isUnlocked(fun);
    }
  }
}
