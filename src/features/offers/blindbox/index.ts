/*
 * Registers the blind box getter by name, without calling it here.
 */
import { provide } from '#kit';
import { MgrMacBox } from './MgrMacBox.ts';

provide('MgrMacBox', MgrMacBox.getMe);
