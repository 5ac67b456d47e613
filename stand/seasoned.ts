// A player who has played for a while, so that every screen has something to show.
import { TblCard, TblItem, TplCoin } from '#gen/tables';
import { ItemEm } from '../src/define/ItemEm.ts';
import { WealthDefine as W } from '../src/define/WealthDefine.ts';
import { rows } from '../src/tables/rows.ts';
import type { Player } from './player.ts';

const GOLD = 1,
  YB = 2,
  EXP = 3;
/** These do not lie in the bag. */
const ELSEWHERE: readonly number[] = [ItemEm.ItemEm_Kapai, ItemEm.ItemEm_Rec, ItemEm.ItemEm_KapaiSuipian];

/** Some of everything that the tables know, and a hero of each name, at all stages. */
export function season(player: Player) {
  player.vip = 8;
  player.set(W.WT_DENGJI, 60);
  const coins = rows(TplCoin).filter((c) => c.id !== EXP);
  player.give(...coins.map(({ id: res }) => ({ res, cnt: 500 })), { res: GOLD, cnt: 8_000_000 }, { res: YB, cnt: 30_000 });
  const things = rows(TblItem).filter((t) => !ELSEWHERE.includes(t.type));
  player.give(...things.map(({ id, overlapCount }, i) => ({ id, cnt: overlapCount === 1 ? 1 : 1 + ((i * 37) % 300) })));
  const heroes = rows(TblCard).filter((c, i, all) => c.sign !== all[i - 1]?.sign); // each at the star with which he is found
  for (const [i, { id }] of heroes.entries()) player.recruit(id, { lev: 10 + 3 * i, insqua: i % 6 });
}
