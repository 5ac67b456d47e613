/*
 * Registers the getter by name; the window is not built here.
 */
import { provide } from '#kit';
import { MgrLieMingUp } from './MgrLieMingUp.ts';

provide('MgrLieMingUp', MgrLieMingUp.getMe);
