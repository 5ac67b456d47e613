import { ActionID, GameAction, homeEntries, provide } from '#kit';
import { MgrVideoHall, PanelMyCollect } from './MgrVideoHall.ts';

provide('s_Video', MgrVideoHall.getMe);
provide('PanelMyCollect', PanelMyCollect.getMe);
homeEntries({ btnVideo: () => MgrVideoHall.getMe().TurnOn() });
GameAction.add({ [ActionID.FID_Records]: () => MgrVideoHall.getMe().TurnOn() });
