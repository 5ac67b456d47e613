// The altar, where the player wishes for heroes and has them changed into others.
import { longshenjitanUI } from '#gen/ui';
import { FunctionID, GlobalData, isUnlocked, LHelp, once, TabFrame } from '#kit';
import { MgrLongShenPointWish } from './MgrLongShenPointWish.ts';

export class MgrLSMain extends TabFrame<longshenjitanUI> {
  static getMe = once(() => new MgrLSMain(longshenjitanUI, 'tabDragon'));
  override fun = FunctionID.FID_Xuyuan;
  override on = this.msgs({
    '2.47': () => this.ChkRD(),
    UIE_MainPLev: () => this.ChkRD(),
    itemCmdUpdateBagItem: () => this.ChkRD(),
  });
  override InitLay() {
    this.ChkRD();
    MgrLongShenPointWish.getMe().ChkRD();
  }
  /** A token calls the player until he has been here. */
  override ChkRD() {
    const open = isUnlocked(FunctionID.FID_Xuyuan);
    this.dot(open && !this.view && GlobalData.GetBag.GetItemCnt(LHelp.s_XYCost1) > 0, 'RedEm_XY1');
  }
}
