/*
 * Registers the chosen summoning's getter under s_ChooseSummon, passing it on uncalled.
 */
import { provide } from '#kit';
import { MgrChooseSummon } from './MgrChooseSummon.ts';

provide('s_ChooseSummon', MgrChooseSummon.getMe);
