/*
 * Hands `provide` the getter itself, without calling it here.
 */
import { provide } from '#kit';
import { MgrFuLuXianDai } from './MgrFuLuXianDai.ts';

provide('MgrFuLuXianDai', MgrFuLuXianDai.getMe);
