// The palace, where heroes are changed into others or given up. Its pages hang themselves in.
import { yingxiongshendianzhuUI } from '#gen/ui';
import { FunctionID, once, TabFrame } from '#kit';

export class ManagerCardPalace extends TabFrame<yingxiongshendianzhuUI> {
  static getMe = once(() => new ManagerCardPalace(yingxiongshendianzhuUI, 'tabCardOper'));
  override fun = FunctionID.FID_RKGongdian;
}
