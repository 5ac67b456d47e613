// What heroes leave behind when they are given up. Only a preview: the server decides.
import { TplCardBack, TplCardLev } from '#gen/tables';
import { type EntityCard, eaten, GlobalID, type IdCount, ResTypeEm, row, summed, tasksDone } from '#kit';

/** The global value up to which levels are not paid back. */
const LEVEL_LIMIT = 301;
const RESOURCES = 100;

function levels(lev: number): IdCount[] {
  const limit = GlobalID.getVal(LEVEL_LIMIT);
  const spent = (at: number) => (row(TplCardLev, at)?.totalCost ?? []).map(({ type, value }) => ({ id: type, cnt: value }));
  return lev > limit ? summed([...spent(lev), ...spent(limit).map(({ id, cnt }) => ({ id, cnt: -cnt }))]) : [];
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
