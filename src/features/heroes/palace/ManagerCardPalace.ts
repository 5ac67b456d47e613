// The palace, where heroes are changed into others or given up. Its pages hang themselves in.
import { yingxiongshendianzhuUI } from '#gen/ui';
import { FunctionID, GlobalRef, once, TabFrame } from '#kit';

/** Tabs that are grey until their function opens. */
const LOCKED = { 2: FunctionID.FID_Shuijing, 3: FunctionID.FID_Huitui, 4: FunctionID.FID_Yingxiongzhihuan };

export class ManagerCardPalace extends TabFrame<yingxiongshendianzhuUI> {
  static getMe = once(() => new ManagerCardPalace(yingxiongshendianzhuUI, 'tabCardOper'));
  override onOpen = this.whileOpen({ UIE_MainPLev: () => this.Redraw() });
  override CanOpen() {
    return GlobalRef.s_FOpen?.LayCanOpen(FunctionID.FID_RKGongdian) ?? true;
  }
  override DrawUI() {
    for (const [tab, fun] of Object.entries(LOCKED)) {
      const item = this.ui.tabCardOper.items[Number(tab)];
      if (item) item.gray = GlobalRef.s_FOpen?.FunOK(fun) === false;
    }
  }
}
