// Pools of heroes and prizes that players draw from.
import type { CmdIn, CmdOut } from '#gen/net';
import { TblCard, TblItem, TblOperTip, TblSummon, TplCardBack, TplSummonPro } from '#gen/tables';
import { LotteryType } from '../src/define/ActivityDefine.ts';
import { ResTypeEm } from '../src/define/ResTypeEm.ts';
import { set } from '../src/engine/set.ts';
import type { Draft } from '../src/net/net.ts';
import { drawBonus, drawCost, mostDraws, TEN } from '../src/render/draws/prices.ts';
import { type IdCount, row, rows } from '../src/tables/rows.ts';
import { DAY } from '../src/utils/calendar.ts';
import { Refusal } from './Bag.ts';
import { Deed, deeds } from './deeds.ts';
import { type Me, type Result, stand } from './feature.ts';
import { goodsOf } from './goods.ts';
import { Luck } from './luck.ts';
import { sample } from './pack.ts';
import { player } from './player.ts';

type Ask = CmdOut['3.62'];
/** `weight` tells how likely it is, beside the others in its pool. */
type Lot = IdCount & { readonly weight: number };
/** What is in a pool, by its type, where the table of odds does not tell it. */
export const lots = new Map<number, (ask: Ask) => readonly Lot[]>();
/** The prize that a player draws towards: `after` so many draws without it the next one is sure to bring it. */
export const wanted = new Map<number, (ask: Ask) => { id: number; after: number } | undefined>();
/** The type under which the draws from a pool are counted, free ones too, where that is another one. */
export const countedAs = new Map<number, number>();
const published = ({ choukatype: type }: Ask): readonly Lot[] =>
  rows(TplSummonPro, { type }).map(({ id, count, oppo }) => ({ id, cnt: count || 1, weight: oppo }));

/** A mass draw takes as many as there are means and places for. */
const MASS = 2;
const FREE_AGAIN = DAY;
/** Points that come with each draw of the best pool; its hundredth draw is sure to bring one of the best. */
const POINTS = 10;
const GUARANTEED = 100;
const NO_PLACE = 4;
/** From this star on nobody is given up unasked. */
const KEPT = 4;
const RESOURCES = 100;
sample(TblOperTip, { id: `3.63.${NO_PLACE}`, desc: '英雄背包已满，请先整理英雄' });

/** What a weak hero leaves who is given up at once. */
function sacrificed(won: IdCount): IdCount[] {
  const { star = 0 } = row(TblCard, row(TblItem, won.id)?.cardID ?? 0) ?? {};
  const { cost1, cost2 } = (star && star < KEPT && row(TplCardBack, { star })) || { cost1: [won], cost2: [] };
  return [...cost1, ...cost2].map(({ id, cnt }) => ({ id: id < RESOURCES ? ResTypeEm.GetResItemID(id) : id, cnt }));
}

class ServerPools {
  /** What the counters tell besides: some events have their own. */
  readonly told: Draft<CmdIn['3.64']> = {};
  readonly #counts = new Map<number, { used: number; renewed: number; total: number; without: number; premium: number }>();
  readonly #luck = new Luck();
  constructor(readonly me: Me) {}

  of(pool: number) {
    const type = countedAs.get(pool) ?? pool;
    const counts = this.#counts.get(type) ?? { used: 0, renewed: 0, total: 0, without: 0, premium: 0 };
    this.#counts.set(type, counts);
    if (counts.renewed && counts.renewed <= this.me.now) set(counts, { used: 0, renewed: 0 });
    return counts;
  }
  /** Draws from these pools, or from all. */
  drawn(types?: readonly number[]) {
    return this.infos.reduce((sum, { choukatype, totalins }) => sum + (types?.includes(choukatype) === false ? 0 : totalins), 0);
  }
  get infos() {
    return rows(TblSummon, { boxID: 0 }).flatMap(({ type, reCount }) => {
      if (countedAs.has(type)) return [];
      const { used, renewed, total, without } = this.of(type);
      if (!used && !total) return [];
      const oainstime = wanted.has(type) ? without : reCount && total % reCount;
      return { choukatype: type, freetimesused: used, nextresettime: renewed, totalins: total, oainstime };
    });
  }
  #pick(all: readonly Lot[]): IdCount {
    const { id, cnt } = this.#luck.pick(all);
    return { id, cnt };
  }
  draw(ask: Ask, pool: TblSummon): Result | number {
    const { type, freeCnt, card, reCount } = pool;
    const p = this.me.of(player);
    const counts = this.of(type);
    const all = lots.get(type)?.(ask) ?? published(ask);
    const heroes = [{ id: card }, ...all].some(({ id }) => row(TblItem, { id })?.cardID);
    const room = heroes ? p.heroPlaces - p.heroes.length : Number.POSITIVE_INFINITY;
    const mass = ask.counttype === MASS;
    const most = mass ? mostDraws(pool, room, (cost) => p.owned(goodsOf(cost))) : undefined;
    const times = mass ? (most?.times ?? 1) : ask.counttype ? TEN : 1;
    const free = !mass && times === 1 && counts.used < freeCnt;
    if (!all.length) return Refusal.impossible;
    if (room < Math.max(1, times)) return NO_PLACE;
    const price = free ? undefined : (most?.cost ?? drawCost(pool, times, (cost) => !p.lacks(goodsOf(cost))));
    const lacking = price ? p.spend(goodsOf(price)) : 0;
    if (lacking) return lacking;
    if (price?.coinType === ResTypeEm.RTE_YB) counts.premium += times;
    if (free) set(counts, { used: counts.used + 1, renewed: this.me.now + FREE_AGAIN });
    const advanced = type === LotteryType.SP_ADV;
    const quality = ({ id }: Lot) => row(TblItem, id)?.quality ?? 0;
    const best = all.filter((lot) => quality(lot) === Math.max(...all.map(quality)));
    const aim = wanted.get(type)?.(ask);
    const one = (nth: number) => {
      const sure = aim ? counts.without >= aim.after && aim.id : reCount > 0 && nth % reCount === 0 && card;
      const found = sure ? { id: sure, cnt: 1 } : this.#pick(advanced && ++counts.total === GUARANTEED ? best : all);
      counts.without = found.id === aim?.id ? 0 : counts.without + 1;
      return found;
    };
    const from = counts.total + 1;
    const won = Array.from({ length: times }, (_, n) => one(from + n));
    const bonus = price?.coinType === ResTypeEm.RTE_YB ? [drawBonus(times)] : [];
    if (advanced) {
      p.recruits += times;
      p.give({ res: ResTypeEm.RTE_ZHAOMU, cnt: POINTS * times });
    } else counts.total += times;
    if (heroes) this.me.of(deeds).did(Deed.Recruit, times);
    const hero = ask.xyspecardid;
    if (hero) this.told.xyspecardid = hero;
    const told = [...(ask.autosacrifice ? won.flatMap(sacrificed) : won), ...bonus];
    p.give(...told);
    return { parm1: type, parm2: times, parm3: hero || 1, erritems: told.map(({ id }) => id), deleteitems: told.map(({ cnt }) => cnt) };
  }
}
/** Chests are drawn from, too: they are among the items. */
export const pools = stand<ServerPools>((me) => ({
  state: new ServerPools(me),
  sync: {
    '3.64': ({ infos, told }) => ({ infos, choukajifen: me.of(player).coins.get(ResTypeEm.RTE_ZHAOMU) ?? 0, ...told }),
  },
  on: {
    '3.62': (ask, s) => {
      const pool = row(TblSummon, { type: ask.choukatype });
      return pool?.boxID ? undefined : pool ? s.draw(ask, pool) : Refusal.impossible;
    },
  },
}));
