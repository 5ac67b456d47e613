/*
 * Registers the getter of the treasure bowl window as MgrJuBaoPen.
 */
import { provide } from '#kit';
import { MgrJuBaoPen } from './MgrJuBaoPen.ts';

provide('MgrJuBaoPen', MgrJuBaoPen.getMe);
