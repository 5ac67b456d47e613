/*
 * Registers the hero recruiting panel by its getter, for kind 14.
 */
import { RegAct } from '#kit';
import { MgrDianJiang } from './MgrDianJiang.ts';

const KIND = 14;
RegAct(KIND, MgrDianJiang.getMe);
