// What the tip of hero-return items offers.
import { provide } from '#kit';
import { HeroRetTips } from './HeroRetTips.ts';

provide('HeroRetTips', HeroRetTips.getMe);
