/*
 * Makes the three windows of the altar known under the names other features use, and lets an
 * action open the altar.
 */
import { ActionID, GameAction, provide } from '#kit';
import { MgrLongShenPointWish } from './MgrLongShenPointWish.ts';
import { MgrLSMain } from './MgrLSMain.ts';
import { MgrXuYuanMain } from './MgrXuYuanMain.ts';

provide('s_XuYuan', MgrLSMain.getMe);
provide('s_XuYuanSummon', MgrXuYuanMain.getMe);
provide('s_LongShenSummon', MgrLongShenPointWish.getMe);
GameAction.add({ [ActionID.FID_Xuyuan]: () => MgrLSMain.getMe().TurnOn() });
