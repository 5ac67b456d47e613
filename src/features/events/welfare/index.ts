// The welfare window and its event tabs.
import { fuliUI } from '#gen/ui';
import { ActivityDefine, ButtonIdDefine, homeEntries, ManagerActFrame, once, provide, RegAct } from '#kit';
import { ManagerActivationCode } from './ManagerActivationCode.ts';
import { MgrHDLvUp } from './MgrHDLvUp.ts';

/** Behind all events. */
const LAST = 999;

/** The welfare window. */
export class MgrFuLi extends ManagerActFrame<fuliUI> {
  static getMe = once(() => new MgrFuLi(fuliUI, { big: [ActivityDefine.AD_FULI], dot: 'RedEm_FULI_MAIN', icon: ButtonIdDefine.BID_Fuli }));
  override MgrInit() {
    super.MgrInit();
    this.addPages({ name: '激活码', btnRes: '令牌.png', rankID: LAST, panel: ManagerActivationCode.getMe });
  }
}
homeEntries({ btnFuli: () => MgrFuLi.getMe().TurnOn() }); // its tabs want the icon, too
provide('s_FuLi_Sign', MgrFuLi.getMe);
provide('ManagerActivationCode', ManagerActivationCode.getMe);
RegAct(1, MgrHDLvUp.getMe, ActivityDefine.AD_FULI);
