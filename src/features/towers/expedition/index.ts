import { ActionID, GameAction, provide } from '#kit';
import { AdventureShop } from './counters.ts';
import { LayYZChooseLv } from './LayYZChooseLv.ts';
import { FLayYZ } from './LayYZStage.ts';
import { MgrYZ } from './MgrYZ.ts';

provide('s_YuanZhengMgr', MgrYZ.getMe);
provide('s_YuanZhengFieldMgr', FLayYZ.getMe);
provide('AdventureShop', AdventureShop.getMe);
/** Who has not chosen how hard it is to be does so first. */
GameAction.add({ [ActionID.FID_YuanZheng]: () => (MgrYZ.getMe().info?.nModel ? MgrYZ : LayYZChooseLv).getMe().TurnOn() });
