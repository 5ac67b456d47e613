// The guide for players who want to become stronger.
import { bianqiangUI } from '#gen/ui';
import { once, TabFrame } from '#kit';

export class MgrHelper extends TabFrame<bianqiangUI> {
  static getMe = once(() => new MgrHelper(bianqiangUI, 'tabStrong'));
  override cfg = { free: true, hideSheildTip: true };
}
