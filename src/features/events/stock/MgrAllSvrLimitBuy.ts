/*
 * The window for events of type 7; index.ts registers the stock page under the same number.
 */
import { quanfuxiangouUI } from '#gen/ui';
import { ButtonIdDefine, ManagerActFrame, once } from '#kit';

export const BIG = 7;
export class MgrAllSvrLimitBuy extends ManagerActFrame<quanfuxiangouUI> {
  static getMe = once(
    () => new MgrAllSvrLimitBuy(quanfuxiangouUI, { big: [BIG], dot: 'RedEm_AGifts', icon: ButtonIdDefine.BID_QuanMingGift }),
  );
}
