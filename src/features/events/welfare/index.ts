// The welfare window and its event tabs.
import { fuliUI } from '#gen/ui';
import { ActivityDefine, ButtonIdDefine, homeEntries, ManagerActFrame, once, provide, RegAct } from '#kit';
import { MgrHDLvUp } from './MgrHDLvUp.ts';

/** The welfare window. */
export class MgrFuLi extends ManagerActFrame<fuliUI> {
  static getMe = once(() => new MgrFuLi(fuliUI, { big: [ActivityDefine.AD_FULI], dot: 'RedEm_FULI_MAIN', icon: ButtonIdDefine.BID_Fuli }));
}
homeEntries({ btnFuli: () => MgrFuLi.getMe().TurnOn() }); // its tabs want the icon, too
provide('s_FuLi_Sign', MgrFuLi.getMe);
RegAct(1, MgrHDLvUp.getMe, ActivityDefine.AD_FULI);
