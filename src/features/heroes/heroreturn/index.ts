// What the tip of hero-return items offers.
import { type EntityCard, provide } from '#kit';
import { HeroRetTips } from './HeroRetTips.ts';

declare module '#refs' {
  interface HeroRetTips {
    /** What the picker reports when it closes: -1 and no hero without a choice. */
    ReDrawCard(card: number, hero?: EntityCard): void;
  }
}
provide('HeroRetTips', HeroRetTips.getMe);
