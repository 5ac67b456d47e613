// The treasure pavilion: a hunt from floor to floor, and what belongs to it on further tabs.
import { CangBaoGeMainUI } from '#gen/ui';
import { ActivityDefine, ButtonIdDefine, ManagerActFrame, once, provide, RegAct } from '#kit';
import { CBGSumAct } from './CBGSumAct.ts';
import { CBGGoalAct, CBGSaleAct, CBGShopAct, CBGTaskAct } from './tabs.ts';

export class ManagerCangBaoGeMain extends ManagerActFrame<CangBaoGeMainUI> {
  static getMe = once(
    () =>
      new ManagerCangBaoGeMain(CangBaoGeMainUI, {
        big: [ActivityDefine.AD_CANGBAOGE],
        dot: 'RedEm_CANGBAOGE_MAIN',
        icon: ButtonIdDefine.BID_CANGBAOGE,
      }),
  );
}
provide('s_CangBaoge', ManagerCangBaoGeMain.getMe);
RegAct(121, CBGSumAct.getMe);
RegAct(122, CBGGoalAct.getMe);
RegAct(123, CBGSaleAct.getMe);
RegAct(124, CBGShopAct.getMe);
RegAct(125, CBGTaskAct.getMe);
