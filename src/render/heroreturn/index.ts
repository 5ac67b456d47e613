// What the tip of hero-return items offers and needs.
import { type EntityCard, type EntityItem, provide } from '#kit';
import { HeroRetTips } from './HeroRetTips.ts';

declare module '#refs' {
  interface Slots {
    HeroRetTips: HeroRetTips;
    MgrCardHuiTuiChoose: MgrCardHuiTuiChoose;
  }
  interface HeroRetTips {
    open(item: EntityItem): void;
    /** What the picker reports when it closes: -1 and no hero without a choice. */
    ReDrawCard(card: number, hero?: EntityCard): void;
  }
  // needed of others
  interface MgrCardHuiTuiChoose {
    /** The kind of hero that it lists for a hero-return item. */
    ZhuanShuSign: number;
    open(mode?: number): void;
  }
}
provide('HeroRetTips', HeroRetTips.getMe);
