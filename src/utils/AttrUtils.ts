// The attributes of a hero or a lord, gathered from all features that give him some.
import type { Id, stDisplayInfo } from '#gen/net';
import { type AttrContext, GlobalRef, type ShownHero, type ShownLord } from '#refs';
import { once } from '../frame/once.ts';
import { heroAttrs } from '../logic/entity/hero/growth.ts';
import type { AttrPair } from '../tables/rows.ts';
import { AttrKind, SHARE } from './AttrKind.ts';

declare module '#refs' {
  /** A hero who is not the player's; sources declare here what else they look at. */
  interface ShownHero {
    cardid: number;
    cardlev: number;
    insqua?: number;
    cardqualev?: number;
    startask?: number;
  }
  /** A lord who is not the player's. */
  interface ShownLord {
    index: number;
    gradelev: number;
    lev: number;
  }
  /** Where he stands, or whose he is. */
  interface AttrContext {
    /** Type of the line-up. */
    fmt?: number;
    lordID?: number;
    /** He counts as placed. */
    pre?: boolean;
    /** The player whose hero or lord he is, if that is another one. */
    displayInfo?: stDisplayInfo;
    /** The row that the hero has for now: to see what he would be. */
    cardid?: number;
  }
}
/** Whose attributes are asked for: the player's own heroes and lords go by their ids, those of others by what is shown of them. */
interface AttrSystems {
  hero: Id;
  lord: number;
  shownHero: ShownHero;
  shownLord: ShownLord;
}
type System = keyof AttrSystems;
type Source<S extends System> = (whose: AttrSystems[S], context?: AttrContext) => readonly AttrPair[];
type Sources = { readonly [S in System]: Source<S>[] };

const own = (id: Id) => GlobalRef.EntityCardMgr?.getCard(id);
/** Heroes are something by themselves; whoever knows lords adds what they are. */
const born = (): Sources => ({
  hero: [(id, { cardid } = {}) => [own(id)].flatMap((hero) => (hero ? heroAttrs(cardid ?? hero.CardID, hero) : []))],
  lord: [],
  shownHero: [(h) => heroAttrs(h.cardid, { Lev: h.cardlev, GLev: h.insqua || h.cardqualev || 0, Task: h.startask ?? 0 })],
  shownLord: [],
});
const known = once(() => ({ base: born(), ext: { hero: [], lord: [], shownHero: [], shownLord: [] } as Sources }));

const gather = <S extends System>(sources: Sources, system: S, whose: AttrSystems[S], context?: AttrContext) =>
  AttrKind.AddAttrsByArray(
    [],
    sources[system].flatMap((source) => source(whose, context)),
  );
/** Percentages of the base values alone. */
const isBaseP = (kind: number) => [5, 6, 7, 8, 62, 63].includes(kind);
/** Percentages of all. */
const isExtP = (kind: number) => [9, 10, 11, 12, 60, 61, SHARE].includes(kind);
/** Takes the percentages of the base out of a list, or the extra ones, and returns them: the last one first. */
function filterBaseAttrP(list: AttrPair[], base = true) {
  const taken: AttrPair[] = [];
  for (let at = list.length - 1; at >= 0; at--) if ((base ? isBaseP : isExtP)(list[at]!.type)) taken.push(...list.splice(at, 1));
  return taken;
}

const LEVEL: { readonly [S in System]: (whose: AttrSystems[S]) => number | undefined } = {
  hero: (id) => own(id)?.Lev,
  lord: (id) => GlobalRef.EntityLeadroleMgr?.findEntity(id)?.lev,
  shownHero: (hero) => hero.cardlev,
  shownLord: () => 0,
};

export const AttrUtils = {
  /** Adds a source of what he is, or of what he has besides. */
  bindFuncBase: <S extends System>(system: S, source: Source<S>) => void known().base[system].push(source),
  bindFuncExt: <S extends System>(system: S, source: Source<S>) => void known().ext[system].push(source),

  getBaseAttr: <S extends System>(system: S, whose: AttrSystems[S], context?: AttrContext) => gather(known().base, system, whose, context),
  getExtAttr: <S extends System>(system: S, whose: AttrSystems[S], context?: AttrContext) => gather(known().ext, system, whose, context),
  /**
   * Everything together. Percentages of the base raise what he is, all others what he then has in all;
   * they stay in the list for those who show it, the former only with `showPercent`.
   */
  getFinalAttr<S extends System>(system: S, whose: AttrSystems[S], showPercent = true, context?: AttrContext): AttrPair[] {
    const base = AttrUtils.getBaseAttr(system, whose, context);
    return AttrUtils.together(base, AttrUtils.getExtAttr(system, whose, context), LEVEL[system](whose), showPercent);
  },
  together(is: readonly AttrPair[], has: readonly AttrPair[], level = 0, showPercent = true): AttrPair[] {
    const { AddAttrsByArray: add, GetPercentAbiIntoFinal: fold } = AttrKind;
    const [base, ext] = [[...is], [...has]];
    const ofBase = [...filterBaseAttrP(base), ...filterBaseAttrP(ext)];
    const ofAll = filterBaseAttrP(base, false);
    const raised = fold([...base, ...ofBase]);
    const all = fold([...raised, ...ext, ...ofAll], { remove: false, final: true, level });
    return showPercent ? add(all, ofBase) : all;
  },
  /** What he is by himself, with kinds 56 and 57 counted as far as all that he has allows. */
  getSPBaseAttr<S extends System>(system: S, whose: AttrSystems[S], context?: AttrContext): AttrPair[] {
    const base = AttrUtils.getBaseAttr(system, whose, context).filter((a) => a.type !== SHARE);
    const share = AttrUtils.getFinalAttr(system, whose).filter((a) => a.type === SHARE);
    return AttrKind.GetPercentAbiIntoFinal([...base, ...share], { remove: false, final: true });
  },
};
