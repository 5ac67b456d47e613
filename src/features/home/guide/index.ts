/*
 * Imported for its effect: it gives the kit two accessors by name.
 */
import { provide } from '#kit';
import { LayJuQingSpeak } from './LayJuQingSpeak.ts';
import { MgrGuide } from './MgrGuide.ts';

provide('s_YinDao', MgrGuide.getMe);
provide('LayJuQingSpeak', LayJuQingSpeak.getMe);
