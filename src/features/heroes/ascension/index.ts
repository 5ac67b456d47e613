// Ascension: how heroes go beyond their eleventh star.
import { provide } from '#kit';
import { MgrHeroFly } from './MgrHeroFly.ts';

provide('s_CardFlyInfo', MgrHeroFly.getMe);
