/*
 * Registers the panel of the common event for kind 111.
 */
import { RegAct } from '#kit';
import { AllAct } from './AllAct.ts';

RegAct(111, AllAct.getMe);
