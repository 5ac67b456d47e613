// Bonds: heroes at the first lord's side. Each makes all lords stronger, and all who fight under one.
import { TblCard, TblJiban, TblJibanZhu } from '#gen/tables';
import {
  AttrKind,
  type AttrPair,
  AttrUtils,
  CardUtils,
  type EntityCard,
  EntityCardMgr,
  GlobalID,
  GlobalRef,
  LT,
  MAIN,
  once,
  row,
  rows,
} from '#kit';
import { isActive, LORDS, lordOf } from '../lords.ts';

/** Global value: the least stars of heroes in bonds. */
const LEAST = 195;
/** Global value: the most. */
const MOST = 154;
/** The tie to the crystal, as `DisMiss` numbers it: it keeps nobody from a bond. */
export const CRYSTAL = 5;
export const FIRST = LORDS[0]!;
export const lord = () => lordOf(FIRST);
export const places = (type: number) => rows(TblJibanZhu, { type });

/** The places for which the player has had heroes of the stars that they ask for. */
export class Finished {
  static getMe = once(() => new Finished());
  readonly places = new Set<string>();
  has({ type, pos }: TblJibanZhu) {
    return this.places.has(`${type} ${pos}`);
  }
}
/** What keeps a place closed, if anything does. */
export function closedBy(place: TblJibanZhu) {
  const { needLevLeadrole: lev, needGradeLeadrole: grade, needGuanka: stage, needStarCnt: stars } = place;
  const he = lord();
  if (he.lev < lev || he.gradelev < grade) return LT('需要主公达到&0&阶&1&级', grade, lev);
  if (GlobalRef.Hunt.stage < stage) return LT('需要通关主线第&0&关', stage);
  return stars && !Finished.getMe().has(place) ? LT('需要拥有&0&名&1&星英雄', stars.cnt, stars.id) : undefined;
}
/** What a hero gives there, at his star. */
export const bondOf = ({ CardID: id }: EntityCard, type: number) => row(TblJiban, { id, type });
/** What he would give with the next star that makes a difference. */
export const betterBond = ({ Sign: sign, Star }: EntityCard, type: number) =>
  rows(TblJiban, { type })
    .map((bond) => ({ bond, card: row(TblCard, bond.id) }))
    .find(({ card }) => card?.sign === sign && card.star > Star);
/** Who may come to a place; whoever is needed elsewhere is told apart when he is chosen. */
export const suits =
  ({ type, cardsSign }: TblJibanZhu) =>
  (hero: EntityCard) =>
    hero.Star >= GlobalID.getVal(LEAST) &&
    hero.Star <= GlobalID.getVal(MOST) &&
    !lord().jiban.getTheHeroByOnlyid(hero.OnlyID) &&
    (cardsSign ? cardsSign.includes(hero.Sign) : bondOf(hero, type) !== undefined);
export const candidates = (place: TblJibanZhu) => EntityCardMgr.getMe().Cards.filter(suits(place));
export const canBind = () =>
  isActive(lord()) &&
  rows(TblJibanZhu).some(
    (place) => !lord().jiban.getTheHero(place) && !closedBy(place) && candidates(place).some((hero) => !hero.DisMiss(false, CRYSTAL)),
  );

export function bindBonds() {
  AttrUtils.bindFuncExt('lord', () => lord().jiban.getLeadroleAttrAdd(true));
  AttrUtils.bindFuncExt('hero', (hero, { fmt = MAIN, lordID = GlobalRef.s_FormationMgr.GetLord(fmt), pre = false } = {}) =>
    lordID > 0 && (pre || CardUtils.getMe().IsInFormation(hero, fmt)) ? lord().jiban.getLeadroleAttrAdd(false) : [],
  );
  AttrUtils.bindFuncExt('shownLord', ({ tieinfo }) => shown(tieinfo?.cellinfos, 'attrLeadrole'));
  AttrUtils.bindFuncExt('shownHero', (_, { displayInfo } = {}) => {
    const leading = displayInfo?.formationgws[0]?.godweaponindex;
    const { tieinfo } = displayInfo?.leadcardinfo?.godweapons.find(({ index }) => index === leading) ?? {};
    return shown(tieinfo?.cellinfos, 'attrCard');
  });
}
const shown = (cells: readonly { ntype: number; cardbaseid: number }[] = [], side: 'attrLeadrole' | 'attrCard'): AttrPair[] =>
  AttrKind.AddAttrsByArray(
    [],
    cells.flatMap(({ ntype: type, cardbaseid: id }) => row(TblJiban, { id, type })?.[side] ?? []),
  );
declare module '#refs' {
  interface ShownLord {
    tieinfo?: { cellinfos: { ntype: number; cardbaseid: number }[] } | null;
  }
}
