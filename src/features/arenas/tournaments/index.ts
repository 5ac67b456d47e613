import { ActionID, GameAction, provide } from '#kit';
import { LayGuanJunRec } from './LayGuanJunRec.ts';
import { ManagerBarrageChild, MgrBarrage } from './MgrBarrage.ts';
import { MgrGuanJun } from './MgrGuanJun.ts';

provide('MgrBarrage', MgrBarrage.getMe);
provide('ManagerBarrageChild', ManagerBarrageChild.getMe);
provide('s_GJS_RaceLay', LayGuanJunRec.getMe);
provide('s_GJSMgr', MgrGuanJun.getMe);
GameAction.add({ [ActionID.FID_Guanjunsai]: () => MgrGuanJun.getMe().TurnOn() });
