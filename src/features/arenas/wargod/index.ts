/*
 * Hands out three getters by name, uncalled so that importing builds no panel, and one action that
 * opens the city.
 */
import { ActionID, GameAction, provide } from '#kit';
import { LayCYTop } from './LayCYTop.ts';
import { MgrKFEntry } from './MgrKFEntry.ts';
import { TipsWuShenFmt } from './TipsWuShenFmt.ts';

provide('s_KF_City', MgrKFEntry.getMe);
provide('LayCYTop', LayCYTop.getMe);
provide('TipsWuShenFmt', TipsWuShenFmt.getMe);
GameAction.add({ [ActionID.FID_WGOD]: () => MgrKFEntry.getMe().TurnOn() });
