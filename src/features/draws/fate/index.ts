/*
 * Hands over the window's getter as 'a_fateTrea' without calling it here.
 */
import { provide } from '#kit';
import { FateTreaAct } from './FateTreaAct.ts';

provide('a_fateTrea', FateTreaAct.getMe);
