// Spirit treasures, of which a hero wears one.
import { ActionID, GameAction, provide } from '#kit';
import { ManagerJewel } from './ManagerJewel.ts';
import { MgrLingBaoInten } from './MgrLingBaoInten.ts';
import { MgrLingBaoMerage } from './MgrLingBaoMerage.ts';
import { LayLingBaoList, TipLingBao } from './TipLingBao.ts';

provide('s_LingBaoMgr', ManagerJewel.getMe);
provide('s_LingBaoInten', MgrLingBaoInten.getMe);
provide('TipLingBao', TipLingBao.getMe);
provide('LayLingBaoList', LayLingBaoList.getMe);
GameAction.add({ [ActionID.FID_Lingbao]: () => MgrLingBaoMerage.getMe().TurnOn() });
