// Seals: six are worn. Each strengthens the lords, and the hero who is under command at its place.
import type { Id, SignetInfo } from '#gen/net';
import { TplYinZhangBase, TplYinZhangQiangHua } from '#gen/tables';
import { AttrKind, type AttrPair, AttrUtils, by, EntityItem, GlobalRef, once, row, rows, set } from '#kit';

declare module '#refs' {
  interface ShownHero {
    cardonlyid?: Id;
  }
}
export type Seal = SignetInfo;
/** What is asked of a seal. */
export const Ask = {
  Wear: 0,
  TakeOff: 1,
  Raise: 2, // ~ `optype` of "3.191" that raises a seal by a level
  GradeUp: 3,
  Reset: 4,
} as const;
/** Of each seal one thing is asked at a time. */
export const about = ({ oid }: Seal) => `seal ${oid}`;
/** The best of their kind, as the codex shows them. */
export const BEST = { star: 20, level: 50 };
/** Percent for a seal of each quality, from purple on, by the way of carving. */
// ~ odds of carving a seal: 100 | 70, 20, 10 | 40, 40, 20
const ODDS = [
  [100, 0, 0],
  [70, 20, 10],
  [40, 40, 20],
];
export const oddsOf = (way: number) => ODDS[way] ?? [];
const PLACES = [0, 1, 2, 3, 4, 5];
const OF_A_TYPE = 2;

export const baseOf = (id: number) => row(TplYinZhangBase, { id });
export const levelOf = (id: number, qhlev: number) => row(TplYinZhangQiangHua, { id, qhlev });
export const isTop = ({ baseid, intenlev }: Seal) => rows(TplYinZhangQiangHua, { id: baseid }).at(-1)?.qhlev === intenlev;
export const asItem = ({ baseid, intenlev, oid }: Seal) => set(new EntityItem(baseid, 1, oid), { param1: intenlev });

/** What each attribute has grown by, in whichever order both levels list them. */
export const gains = (from: readonly AttrPair[], to: readonly AttrPair[]) =>
  from.map(({ type, value }) => ({ type, value: (to.find((one) => one.type === type)?.value ?? value) - value }));
/** What a seal scores at a level, given what it does at the first one. */
export function scoreAt(first: TplYinZhangQiangHua | undefined, now: TplYinZhangQiangHua | undefined, score: number) {
  if (!first || !now) return score;
  const grown = [...gains(first.zgdec, now.zgdec), ...gains(first.wjdec, now.wjdec)];
  return Math.floor(grown.reduce((sum, { type, value }) => sum + AttrKind.GetFightScoreByType(type, value), score));
}
export const scoreOf = ({ baseid: id, intenlev }: Pick<Seal, 'baseid' | 'intenlev'>) =>
  scoreAt(levelOf(id, 0), levelOf(id, intenlev), baseOf(id)?.pinfen ?? 0);
export const bestFirst = by<Seal>(
  ({ baseid }) => -(baseOf(baseid)?.pinzhi ?? 0),
  ({ baseid }) => -(baseOf(baseid)?.starlev ?? 0),
  (seal) => -scoreOf(seal),
);

const levels = (worn: readonly Seal[]) => worn.flatMap(({ baseid, intenlev }) => levelOf(baseid, intenlev) ?? []);
export const lordBonus = (worn: readonly Seal[]) =>
  levels(worn)
    .reduce<AttrPair[]>((sum, { zgdec }) => AttrKind.AddAttrsByArray(sum, zgdec), [])
    .sort(by(({ type }) => type));
/** How much more of his heroes' strength a lord takes over, in parts of ten thousand. */
export const inherited = (worn: readonly Seal[]) => levels(worn).reduce((sum, { bilijia }) => sum + bilijia, 0);
export function heroBonus(worn: readonly Seal[], commanded: readonly (Id | undefined)[], hero: Id) {
  const { baseid = 0, intenlev = 0 } = worn[commanded.indexOf(hero)] ?? {};
  return levelOf(baseid, intenlev)?.wjdec ?? [];
}

/** Those of the player, as the server tells them. */
export class Seals {
  static getMe = once(() => new Seals());
  bag: Seal[] = [];
  places: Seal[] = [];

  at(place: number) {
    const seal = this.places[place];
    return seal?.baseid ? seal : undefined;
  }
  get worn() {
    return PLACES.flatMap((place) => this.at(place) ?? []);
  }
  find(oid: Id) {
    return [...this.worn, ...this.bag].find((seal) => seal.oid === oid);
  }
  /** Whether a place is free for one of the bag: no more than two of a type are worn. */
  get fits() {
    const typeOf = ({ baseid }: Seal) => baseOf(baseid)?.type;
    const worn = this.worn.map(typeOf);
    return worn.length < PLACES.length && this.bag.some((seal) => worn.filter((type) => type === typeOf(seal)).length < OF_A_TYPE);
  }
}
export function bindSeals() {
  const own = Seals.getMe();
  AttrUtils.bindFuncExt('hero', (hero) =>
    heroBonus(own.places, GlobalRef.l_tongyu1.getTYHeroInfo()?.map((one) => one?.OnlyID) ?? [], hero),
  );
  AttrUtils.bindFuncExt('lord', () => lordBonus(own.worn));
  AttrUtils.bindFuncExt('shownHero', ({ cardonlyid }, { displayInfo } = {}) => {
    const { signet, tongyu } = displayInfo?.leadcardinfo ?? {};
    return cardonlyid ? heroBonus(signet?.items ?? [], tongyu?.syscons.map(({ cardoid }) => cardoid) ?? [], cardonlyid) : [];
  });
  AttrUtils.bindFuncExt('shownLord', (_, { displayInfo } = {}) => lordBonus(displayInfo?.leadcardinfo?.signet?.items ?? []));
}
