/*
 * Registers the lucky cat's getter under FatCat, passing it on uncalled.
 */
import { provide } from '#kit';
import { FatCat } from './FatCat.ts';

provide('FatCat', FatCat.getMe);
