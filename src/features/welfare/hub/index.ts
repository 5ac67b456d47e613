/*
 * Registers the welfare managers with the kit on import: a home button, three named entries and
 * one activity. Apart from the button, each hands over its getMe function.
 */
import { ActivityDefine, homeEntries, provide, RegAct } from '#kit';
import { ManagerActivationCode } from './ManagerActivationCode.ts';
import { MgrBaozi } from './MgrBaozi.ts';
import { MgrFuLi } from './MgrFuLi.ts';
import { MgrHDLvUp } from './MgrHDLvUp.ts';

homeEntries({ btnFuli: () => MgrFuLi.getMe().TurnOn() }); // its tabs want the icon, too
provide('s_FuLi_Sign', MgrFuLi.getMe);
provide('ManagerActivationCode', ManagerActivationCode.getMe);
RegAct(1, MgrHDLvUp.getMe, ActivityDefine.AD_FULI);
provide('p_Baozi', MgrBaozi.getMe);
