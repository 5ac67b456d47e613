/*
 * Registers the getter of MgrClanSkill, uncalled, under the name 's_ClanSkill'.
 */
import { provide } from '#kit';
import { MgrClanSkill } from './MgrClanSkill.ts';

provide('s_ClanSkill', MgrClanSkill.getMe);
