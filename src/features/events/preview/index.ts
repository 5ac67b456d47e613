/*
 * Provides the preview window by name, through its getter.
 */
import { provide } from '#kit';
import { MgrACPreview } from './MgrACPreview.ts';

provide('MgrACPreview', MgrACPreview.getMe);
