/*
 * Registers the discount panel by name and for event kind 136.
 */
import { provide, RegAct } from '#kit';
import { MgrManJianHuiKui } from './MgrManJianHuiKui.ts';

provide('s_ManJIan', MgrManJianHuiKui.getMe);
RegAct(136, MgrManJianHuiKui.getMe);
