/*
 * Registers the costume lottery's getter under MgrFashionRecome, passing it on uncalled.
 */
import { provide } from '#kit';
import { MgrFashionRecome } from './MgrFashionRecome.ts';

provide('MgrFashionRecome', MgrFashionRecome.getMe);
