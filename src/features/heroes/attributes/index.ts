// Attributes of heroes, in windows that other features open, too.
import { provide } from '#kit';
import { LayDetails } from './LayDetails.ts';
import { LayHeroAbi } from './LayHeroAbi.ts';

provide('LayHeroAbi', LayHeroAbi.getMe);
provide('LayDetails', LayDetails.getMe);
