/*
 * Offers the training panel as s_XKLM and for events of kind 138.
 */
import { provide, RegAct } from '#kit';
import { ManagerXKLM } from './ManagerXKLM.ts';

provide('s_XKLM', ManagerXKLM.getMe);
RegAct(138, ManagerXKLM.getMe);
