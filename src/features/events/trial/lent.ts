// The heroes whom a stage of the trial lends to the player.
import type { TplCardPrac } from '#gen/tables';
import { EntityCard, EntityItem, set } from '#kit';

/** One has to stand at his place; the others are there to choose from, and one may assist. */
export interface Lent {
  fixed: EntityCard;
  pos: number;
  pool: readonly EntityCard[];
  assist: EntityCard | undefined;
}
/** Ids below 0: they are nobody's. */
function lend(cardonlyid: number, cardid = 0, grade = 0, lev = 1, treasure = 0, intensified = 0) {
  const hero = new EntityCard({ cardonlyid, cardid, insqua: grade, lev });
  const jewel = treasure ? set(new EntityItem(treasure), { param1: intensified }) : undefined;
  hero.disInfo = {
    cardid,
    cardonlyid,
    cardlev: hero.Lev,
    cardqualev: hero.GLev,
    startask: 0,
    fates: [],
    equips: jewel?.baseInfo ? [jewel] : [],
  };
  return hero;
}
export type Stage = Pick<TplCardPrac, 'index' | 'fightId' | 'txt' | 'rwd' | 'preCard' | 'pCard' | 'helpCard'>;
export function lentFor({ preCard, pCard, helpCard }: Stage): Lent {
  const [cardid = 0, grade, lev, pos = 0, treasure, intensified] = preCard[0] ?? [];
  const fixed = lend(-1, cardid, grade, lev, treasure, intensified);
  const pool = pCard.flatMap((one, n) => (one[0] === cardid ? [] : lend(-2 - n, ...one)));
  const help = helpCard[0] ?? 0;
  return { fixed, pos, pool, assist: help ? lend(-100, help) : undefined };
}
