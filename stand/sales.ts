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

/** The fixed part of a pack, and what was chosen from its pools: two digits for each, the first pool last. On the tab of an event, pools that
 *  a pack does not have take none. */
const contentsOf = ({ rwd, items1, items2, items3, mainIDs }: TplRmb, chosen: number) => [
  ...rwd,
  ...[items1, items2, items3]
    .filter((pool) => pool.length || !mainIDs.length)
    .flatMap((pool, n) => pool[(Math.floor(chosen / 100 ** n) % 100) - 1] ?? []),
];
const Refused = { unknown: 3, none: 4, noRoom: 7 };

const told = (rechargeindex: number, boughttimes: number) => ({ rechargeindex, boughttimes });
const tellAll = (bought: Map<number, number>, { push }: Me) => push('28.14', { infos: [...bought].map((pack) => told(...pack)) });
function count({ id }: TplRmb, bought: Map<number, number>, me: Me) {
  const times = 1 + (bought.get(id) ?? 0);
  bought.set(id, times);
  me.push('28.15', { packinfo: told(id, times) });
}
/** By id. */
export const sales = stand<Map<number, number>>(() => ({
  state: new Map(),
  enter: tellAll,
  day(bought, me) {
    for (const id of bought.keys()) if (row(TplRmb, id)?.reset) bought.set(id, 0);
    tellAll(bought, me);
  },
  paid({ id }, ext, bought, me) {
    const pack = row(TplRmb, { id });
    if (!pack) return;
    me.of(player).win(...contentsOf(pack, Number(ext)));
    count(pack, bought, me);
  },
  on: {
    '28.16': ({ recharindex, chooseval }, bought, _, me) => {
      const pack = row(TplRmb, recharindex);
      if (!pack) return Refused.unknown;
      if ((bought.get(pack.id) ?? 0) >= pack.limitCnt) return Refused.none;
      if (me.of(player).trade([], contentsOf(pack, chooseval))) return Refused.noRoom;
      count(pack, bought, me);
      return 0;
    },
  },
}));
