// What roles begin with: a few companions, or so much that every screen has something to show.
import { TblCard, TblItem, TplCardLev, TplCoin } from '#gen/tables';
import { ItemEm } from '../src/define/ItemEm.ts';
import { WealthDefine as W } from '../src/define/WealthDefine.ts';
import { GetEquipScore } from '../src/render/heroes/gear.ts';
import { row, rows } from '../src/tables/rows.ts';
import { sorted } from '../src/utils/by.ts';
import type { Hero } from './feature.ts';
import { lineUps } from './lineups.ts';
import type { Player } from './player.ts';
import { heroId } from './rows/heroes.ts';
import { pieceOf } from './Worn.ts';

const GOLD = 1;
const YB = 2;
const EXP = 3;
const HERO_EXP = 8;
const INSIGHT = 63;
/** These do not lie in the bag. */
const ELSEWHERE: readonly number[] = [ItemEm.ItemEm_Kapai, ItemEm.ItemEm_Rec];

/** A shield, an archer and a healer: enough for the first stages. */
const COMPANIONS = [heroId(2009, 3), heroId(2006, 4), heroId(2007, 4)];
export function outfit(player: Player) {
  for (const id of COMPANIONS) player.recruit(id, { lev: 10 });
  player.me.of(lineUps).arrange();
}

/** A hero at a level, with the stars and the grade that it needs; none when he never gets so far. */
export function heroAt(sign: number, lev: number) {
  const { insqua = 0, star = 0 } = row(TplCardLev, lev) ?? {};
  const form = rows(TblCard, { sign }).find((c) => c.star >= star);
  return form && { cardid: form.id, lev, insqua };
}

/** What features add to it. */
export const seasonings: ((player: Player) => void)[] = [];

/** What only lords wear. */
const OF_LORDS = 5;
const PLACES = [0, 1, 2, 3, 4, 5];
/** In each place the best that he has. */
function dress({ bag, me }: Player, { cardonlyid }: Hero) {
  const pieces = [...bag.items().values()].filter(({ dwBaseID }) => row(TblItem, dwBaseID)?.subType !== OF_LORDS).map(pieceOf);
  for (const place of PLACES) {
    const fitting = pieces.filter(({ equipInfo }) => equipInfo?.index === place);
    const [best] = sorted(fitting, (piece) => -GetEquipScore(piece));
    if (best) me.ask('3.6', { cardonlyid, i64WearId: best.i64Id });
  }
}
/** What the first two of his line-up have, the first one at 0: features add to it. */
export const finery: ((player: Player, hero: Hero, n: number) => void)[] = [dress];

/** Some of everything that the tables know, and a hero of each name, at all stages. */
export function supply(player: Player) {
  player.welcome(8);
  player.set(W.WT_DENGJI, 60);
  const coins = rows(TplCoin).filter((c) => c.id !== EXP);
  player.give(...coins.map(({ id: res }) => ({ res, cnt: 500 })), { res: GOLD, cnt: 8_000_000 }, { res: YB, cnt: 30_000 });
  player.give({ res: HERO_EXP, cnt: 5_000_000 }, { res: INSIGHT, cnt: 100_000 });
  const things = rows(TblItem).filter((t) => !ELSEWHERE.includes(t.type));
  player.give(...things.map(({ id, overlapCount }, i) => ({ id, cnt: overlapCount === 1 ? 1 : 1 + ((i * 37) % 300) })));
  for (const [i, sign] of [...new Set(rows(TblCard).map((c) => c.sign))].entries()) {
    const hero = heroAt(sign, 10 + 3 * i);
    if (hero) player.recruit(hero.cardid, hero);
  }
  player.me.of(lineUps).arrange();
  for (const add of seasonings) add(player);
}
/** The same, and some of it in use. */
export function season(player: Player) {
  supply(player);
  for (const [n, { hero }] of player.me.of(lineUps).fighting().slice(0, 2).entries()) for (const add of finery) add(player, hero, n);
}
