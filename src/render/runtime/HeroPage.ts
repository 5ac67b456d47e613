// The pages of the hero window. Each growth of a hero is a feature of its own, which hangs its page in there.
import { GlobalRef } from '#refs';
import type { Scene } from '../../engine/scene.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { TabPage } from '../logic/TabFrame.ts';

declare module '#refs' {
  interface UiEvents {
    /** The hero window shows another hero, or its hero has changed. */
    HeroShown: EntityCard;
  }
}
/** The tabs of the window, in their order. */
export const HeroTab = { Base: 0, Star: 1, Fate: 2, Skill: 3, Gem: 4, Deputy: 5, Beast: 6 } as const;

/** Shows one side of the hero in the window, and follows him. */
export abstract class HeroPage<U extends object> extends TabPage<U> {
  constructor(scene: Scene<U>, index: (typeof HeroTab)[keyof typeof HeroTab]) {
    super(scene, { father: 'MgrHeroLay', box: 'boxContent', index });
  }
  override onOpen = this.whileOpen({ HeroShown: () => this.Redraw() });
  get hero() {
    return GlobalRef.MgrHeroLay?.card;
  }
  /** Whether this hero has such a side; without one its tab is not there. */
  suits(_hero: EntityCard) {
    return true;
  }
  override get offered() {
    return this.hero !== undefined && this.suits(this.hero);
  }
  abstract Draw(hero: EntityCard): void;
  override DrawUI() {
    if (this.hero) this.Draw(this.hero);
  }
}
