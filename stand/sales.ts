// Packs that are sold for money: what is in them, and how many of each were bought.
import { TplReCharge, TplRmb } from '#gen/tables';
import { row } from '../src/tables/rows.ts';
import { type Me, stand } from './feature.ts';
import { type Sample, sample } from './pack.ts';
import { player } from './player.ts';

/** Puts packs up for sale: each is a row of its own, and goods of the same id. */
export function sellPacks(...packs: (Sample<TplRmb> & { id: number; money: number })[]) {
  sample(TplRmb, ...packs.map(({ money: _, ...pack }) => pack));
  sample(TplReCharge, ...packs.map(({ id, money }) => ({ id, name: `￥${money}`, needMoney: money })));
}

const told = (rechargeindex: number, boughttimes: number) => ({ rechargeindex, boughttimes });
const tellAll = (bought: Map<number, number>, { push }: Me) => push('28.14', { infos: [...bought].map((pack) => told(...pack)) });
/** By id. */
export const sales = stand<Map<number, number>>(() => ({
  state: new Map(),
  enter: tellAll,
  day(bought, me) {
    for (const id of bought.keys()) if (row(TplRmb, id)?.reset) bought.set(id, 0);
    tellAll(bought, me);
  },
  paid({ id }, _, bought, me) {
    const pack = row(TplRmb, id),
      times = 1 + (bought.get(id) ?? 0);
    if (!pack) return;
    bought.set(id, times);
    me.push('28.15', { packinfo: told(id, times) });
    me.of(player).win(...pack.rwd);
  },
}));
