/*
 * Registers both screens of shared bosses under their global names.
 */
import { provide } from '#kit';
import { MgrBossDuoRen } from './MgrBossDuoRen.ts';
import { MgrBossWorld } from './MgrBossWorld.ts';

provide('s_WBoss', MgrBossWorld.getMe);
provide('s_MBoss', MgrBossDuoRen.getMe);
