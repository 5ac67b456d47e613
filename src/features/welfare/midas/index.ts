/*
 * Provides the gold manager as `s_GoldMgr` through its getter, not an instance.
 */
import { provide } from '#kit';
import { MgrHDDianShiCJ } from './MgrHDDianShiCJ.ts';

provide('s_GoldMgr', MgrHDDianShiCJ.getMe);
