/*
 * Makes the page of best packs available as s_Salable.
 */
import { provide } from '#kit';
import { ManagerSalable } from './ManagerSalable.ts';

provide('s_Salable', ManagerSalable.getMe);
