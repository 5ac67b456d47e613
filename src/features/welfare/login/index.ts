/*
 * Makes the login window's manager available through the kit by name.
 */
import { provide } from '#kit';
import { MgrTotLogonPrize } from './MgrTotLogonPrize.ts';

provide('MgrTotLogonPrize', MgrTotLogonPrize.getMe);
