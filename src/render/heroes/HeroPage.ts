// The pages of the hero window. Each growth of a hero is a feature of its own, which hangs its page in there.
import { GlobalRef } from '#refs';
import type { Scene } from '../../engine/scene.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { levelCap } from '../../logic/entity/hero/growth.ts';
import type { RedType } from '../../logic/RedDot.ts';
import { ToLev } from '../../utils/StrUtils.ts';
import { TabPage } from '../windows/TabFrame.ts';
import { CardUtils } from './CardUtils.ts';

declare module '#refs' {
  interface UiEvents {
    /** The hero window shows another hero, or its hero has changed. */
    HeroShown: EntityCard;
  }
}
/** The tabs of the window, in their order. */
export const HeroTab = { Base: 0, Star: 1, Fate: 2, Skill: 3, Gem: 4, Deputy: 5, Beast: 6 } as const;
const DOTS: readonly RedType[] = [
  'NONE',
  'RedEm_Xingxing',
  'RedEm_Yunshi12',
  'RedEm_Jineng2',
  'RedEm_Baoshi10',
  'RedEm_Fujiang1',
  'RedEm_Beast',
];

/** Shows one side of the hero in the window, and follows him. */
export abstract class HeroPage<U extends object> extends TabPage<U> {
  constructor(scene: Scene<U>, index: (typeof HeroTab)[keyof typeof HeroTab]) {
    super(scene, { father: 'MgrHeroLay', box: 'boxContent', index });
    this.on = this.msgs({ HeroShown: (hero) => this.dot(this.#tip(hero), DOTS[index] ?? 'NONE') });
  }
  override onOpen = this.whileOpen({ HeroShown: () => this.Redraw() });
  override boot() {
    super.boot();
    CardUtils.getMe().bindTip((hero) => this.#tip(hero));
  }
  #tip = (hero: EntityCard) => !hero.isTryUse && this.suits(hero) && this.canDo(hero);
  get hero() {
    return GlobalRef.MgrHeroLay?.card;
  }
  /** Whether this hero has such a side; without one its tab is not there. */
  suits(_hero: EntityCard) {
    return true;
  }
  /** Whether the player can do something for him here: it lights the tab, and him in every list. */
  canDo(_hero: EntityCard) {
    return false;
  }
  override get offered() {
    return this.hero !== undefined && this.suits(this.hero);
  }
  /** How far he can rise, beside his level. Who is lent or stands in the crystal may be beyond that. */
  protected capText(hero: EntityCard) {
    if (hero.isTryUse) return '';
    return GlobalRef.s_Crystal?.isAdded(hero.OnlyID) ? '共鸣中' : `/${ToLev(levelCap(hero))}`;
  }
  abstract Draw(hero: EntityCard): void;
  override DrawUI() {
    if (this.hero) this.Draw(this.hero);
  }
}
