// Spirit treasures, of which a hero wears one.
import { ActionID, ActivityDefine, GameAction, provide, RegAct } from '#kit';
import { MgrLBZhiHuan, MgrLingBaoZhiHuanAC } from './exchange.ts';
import { ManagerJewel } from './ManagerJewel.ts';
import { MgrLingBaoInten } from './MgrLingBaoInten.ts';
import { MgrLingBaoMerage } from './MgrLingBaoMerage.ts';
import { LayLingBaoList, TipLingBao } from './TipLingBao.ts';

provide('s_LingBaoMgr', ManagerJewel.getMe);
provide('s_LingBaoInten', MgrLingBaoInten.getMe);
provide('s_LingBaoMerage', MgrLingBaoMerage.getMe);
provide('TipLingBao', TipLingBao.getMe);
provide('LayLingBaoList', LayLingBaoList.getMe);
// Wrapped in a function, so getMe runs when the action is called and not while the module loads.
GameAction.add({ [ActionID.FID_Lingbao]: () => MgrLingBaoMerage.getMe().TurnOn() });
provide('s_HD_LingBaoZhiHuan', MgrLBZhiHuan.getMe);
// The same getMe as in the line above: once yields one instance, so the name and the activity
// share one screen and one choice of treasures.
RegAct(46, MgrLBZhiHuan.getMe);
RegAct(1, MgrLingBaoZhiHuanAC.getMe, ActivityDefine.AD_SOMENEWCARD);
