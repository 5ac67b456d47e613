/*
 * Offers the take-back panel by name and for kind 29.
 */
import { provide, RegAct } from '#kit';
import { MgrCardHuiTui } from './MgrCardHuiTui.ts';

provide('s_NewSvrCardRecovery', MgrCardHuiTui.getMe);
RegAct(29, MgrCardHuiTui.getMe);
