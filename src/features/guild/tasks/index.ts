/*
 * Registers the accessors of both guild activity singletons under their public names.
 */
import { provide } from '#kit';
import { LayClanHuoYue, MgrClanRenwu } from './MgrClanRenwu.ts';

provide('s_ClanTask', MgrClanRenwu.getMe);
provide('LayClanHuoYue', LayClanHuoYue.getMe);
