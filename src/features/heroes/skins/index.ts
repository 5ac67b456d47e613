// Skins for heroes.
import { provide } from '#kit';
import { TipHeroFashion } from './TipHeroFashion.ts';

provide('s_CardDisTip', TipHeroFashion.getMe);
