/*
 * Registers the getter of the blind box window as s_MangHe.
 */
import { provide } from '#kit';
import { BeautyCheatAct } from './BeautyCheatAct.ts';

provide('s_MangHe', BeautyCheatAct.getMe);
