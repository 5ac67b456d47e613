/*
 * Registers the choice of treasures under 78 when it is imported.
 */
import { RegAct } from '#kit';
import { MgrCangBaoGe } from './MgrCangBaoGe.ts';

RegAct(78, MgrCangBaoGe.getMe);
