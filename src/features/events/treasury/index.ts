/*
 * Registers the ladder of draws as the page for kind 80.
 */
import { RegAct } from '#kit';
import { MgrDuoDuo1 } from './MgrDuoDuo1.ts';

RegAct(80, MgrDuoDuo1.getMe);
