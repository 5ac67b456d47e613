/*
 * Registers the climbing plan's window as s_FlyMgr, handing over its getter uncalled.
 */
import { provide } from '#kit';
import { MgrPanSheng } from './MgrPanSheng.ts';

provide('s_FlyMgr', MgrPanSheng.getMe);
