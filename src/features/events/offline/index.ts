/*
 * Provides the window by name, through its getter.
 */
import { provide } from '#kit';
import { OffLineHDTips } from './OffLineHDTips.ts';

provide('OffLineHDTips', OffLineHDTips.getMe);
