/*
 * Registers the card manager's getter under s_ChoseFanPai, passing it on uncalled.
 */
import { provide } from '#kit';
import { MgrFanPaiAct } from './MgrFanPaiAct.ts';

provide('s_ChoseFanPai', MgrFanPaiAct.getMe);
