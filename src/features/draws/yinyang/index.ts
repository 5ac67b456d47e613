/*
 * Registers the yin and yang recruiting window as s_YYChoseHD, handing over its getter uncalled.
 */
import { provide } from '#kit';
import { MgrYYChoseAc } from './MgrYYChoseAc.ts';

provide('s_YYChoseHD', MgrYYChoseAc.getMe);
