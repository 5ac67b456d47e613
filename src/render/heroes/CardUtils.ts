// What can be done for a hero: cells show it as a red dot, and so do the tabs of his window.
import type { Id } from '#gen/net';
import { GlobalRef, provide } from '#refs';
import { once } from '../../frame/once.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { FULL, MAIN } from '../lineups/LineUps.ts';

type HeroTest = (hero: EntityCard) => boolean;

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
  /** Asks whether anything can be done for him: only who fights for the player is worth a dot. */
  ChkRD(hero: EntityCard): boolean {
    const on =
      !hero.isTryUse &&
      GlobalRef.s_FormationMgr?.IsInFormationType(hero.OnlyID, MAIN) === true &&
      [...this.#tests].some((test) => test(hero));
    if (on) this.#lit.add(hero.OnlyID);
    else this.#lit.delete(hero.OnlyID);
    return on;
  }
  /** Whether he may stand in a line-up; with `tip` the player is told why not. */
  checkCanFmt({ OnlyID, playerOnlyID }: EntityCard, tip = true) {
    return Boolean(playerOnlyID) || !GlobalRef.s_FJGrid?.isSISCard(OnlyID, tip);
  }
  /** Whether he stands in any line-up, or in one of a type. */
  IsInFormation(hero: Id, type = -1) {
    const { s_FormationMgr, s_SetFormationMgr } = GlobalRef;
    if (type < 0) return s_FormationMgr?.IsInFormation(hero) ?? false;
    return (type < FULL ? s_FormationMgr : s_SetFormationMgr)?.IsInFormationType(hero, type) ?? false;
  }
  /** The line-up in which he stands, -1 for none. */
  inTeamNum(hero: Id) {
    return GlobalRef.s_FormationMgr?.GetHeroInFmt(hero)[0] ?? -1;
  }
}
provide('CardUtils', CardUtils.getMe);
