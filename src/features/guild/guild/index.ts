/*
 * Registers the getter of ClanDataMgr under its own name.
 */
import { provide } from '#kit';
import { ClanDataMgr } from './ClanDataMgr.ts';

provide('ClanDataMgr', ClanDataMgr.getMe);
