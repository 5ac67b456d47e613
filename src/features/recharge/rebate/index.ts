/*
 * Hands `provide` the getter itself, without calling it here.
 */
import { provide } from '#kit';
import { ManagerRebate } from './ManagerRebate.ts';

provide('ManagerRebate', ManagerRebate.getMe);
