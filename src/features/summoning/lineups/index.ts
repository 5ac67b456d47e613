/*
 * Registers the window's getter, uncalled, under the name 'LayRecomHero'.
 */
import { provide } from '#kit';
import { LayRecomHero } from './LayRecomHero.ts';

provide('LayRecomHero', LayRecomHero.getMe);
