// What can be done for a hero: cells show it as a red dot, and so do the tabs of his window.
import type { Id } from '#gen/net';
import { GlobalRef, provide } from '#refs';
import { once } from '../../frame/once.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';

export type HeroTest = (hero: EntityCard) => boolean;
/** The line-up that fights for the player: only who stands there is worth a dot. */
const MAIN = 0;

/** Features add their tests; whoever changes heroes has them asked anew. */
export class CardUtils {
  static getMe = once(() => new CardUtils());
  readonly #tests = new Set<HeroTest>();
  readonly #lit = new Set<Id>();

  /** `CardUtils.getMe().bindTip((hero) => betterGear(hero))`, when the feature's manager begins. */
  bindTip(test: HeroTest) {
    this.#tests.add(test);
  }
  /** As he was when he was last asked about. */
  getTip(hero: Id) {
    return this.#lit.has(hero);
  }
  /** Asks whether anything can be done for him. */
  ChkRD(hero: EntityCard): boolean {
    const on =
      !hero.isTryUse &&
      GlobalRef.s_FormationMgr?.IsInFormationType(hero.OnlyID, MAIN) === true &&
      [...this.#tests].some((test) => test(hero));
    if (on) this.#lit.add(hero.OnlyID);
    else this.#lit.delete(hero.OnlyID);
    return on;
  }
  /** The line-up in which he stands, -1 for none. */
  inTeamNum(hero: Id) {
    return GlobalRef.s_FormationMgr?.GetHeroInFmt(hero)[0] ?? -1;
  }
}
provide('CardUtils', CardUtils.getMe);
