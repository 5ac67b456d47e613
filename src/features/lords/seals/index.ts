// Seals that strengthen the lords and the heroes whom they command.
import { ActionID, GameAction, provide } from '#kit';
import { MgrYZDiaoKe } from './MgrYZDiaoKe.ts';
import { MgrYZScene } from './MgrYZScene.ts';
import { YinZhangBag } from './YinZhangBag.ts';
import { YinZhangRunTips } from './YinZhangRunTips.ts';

provide('l_yinzhang', MgrYZScene.getMe);
provide('s_YinZhangTips', YinZhangRunTips.getMe);
provide('YinZhangBag', YinZhangBag.getMe);
GameAction.add({ [ActionID.FID_YZ]: () => MgrYZDiaoKe.getMe().TurnOn() });
