// What heroes leave behind when they are given up. Only a preview: the server decides.
import { TblCard, TplCardBack, TplCardLev, TplCardRecovery } from '#gen/tables';
import {
  CardCampType,
  cardItem,
  type EntityCard,
  eaten,
  GlobalID,
  type IdCount,
  ResTypeEm,
  row,
  rows,
  soulsFor,
  summed,
  tasksDone,
} from '#kit';

/** The global value up to which levels are not paid back. */
const LEVEL_LIMIT = 301;
const RESOURCES = 100;

function levels(lev: number): IdCount[] {
  const limit = GlobalID.getVal(LEVEL_LIMIT);
  const spent = (at: number) => (row(TplCardLev, at)?.totalCost ?? []).map(({ type, value }) => ({ id: type, cnt: value }));
  return lev > limit ? summed([...spent(lev), ...spent(limit).map(({ id, cnt }) => ({ id, cnt: -cnt }))]) : [];
}
/** The rule of his star at the palace. Camps beside the four kingdoms may have one of their own. */
export function ruleOf({ Star: star, Camp }: EntityCard) {
  const special = CardCampType.isNor(Camp) ? undefined : rows(TplCardRecovery, { star, specialCamp: 1 })[0];
  return special ?? row(TplCardRecovery, { star });
}
/** What it gives back for his stars; nothing where it does not say. */
export function givenForStars(hero: EntityCard): IdCount[] | undefined {
  const { oneSelfCard = [], zoneCard = [], commonCard = [], recoveryItem = [], backItem = [], backItem2 = [] } = ruleOf(hero) ?? {};
  const { CardCampType_YINYANGARRAY: IMMORTAL, CardCampType_ALL: ANY } = CardCampType;
  // ~ heroes are told by their star and count
  const copies = oneSelfCard.map(([star = 0, cnt = 0]) => ({ id: cardItem(row(TblCard, { sign: hero.Sign, star })?.id ?? 0), cnt }));
  const souls = [...zoneCard.map((group) => [hero.Camp, ...group]), ...commonCard.map((group) => [ANY, ...group])];
  const all = [...copies, ...soulsFor(souls), ...recoveryItem, ...(IMMORTAL.includes(hero.Camp) ? backItem2 : backItem)];
  return all.length ? all : undefined;
}
export function returnsOf(heroes: readonly EntityCard[]): IdCount[] {
  const all = heroes.flatMap((hero) => {
    const { CardID, Star, Lev, Task } = hero;
    const { cost1 = [], cost2 = [] } = row(TplCardBack, { star: Star }) ?? {};
    const tasks = tasksDone({ id: CardID }, Task).flatMap(({ rwd1, rwd2 }) => [...rwd1, ...rwd2]);
    return [...cost1, ...cost2, ...eaten(hero), ...tasks, ...levels(Lev)];
  });
  return summed(all.map(({ id, cnt }) => ({ id: id < RESOURCES ? ResTypeEm.GetResItemID(id) : id, cnt }))).filter(({ cnt }) => cnt > 0);
}
