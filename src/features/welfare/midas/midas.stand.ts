// Gold for premium currency on the stand-in.
import { TblGold } from '#gen/tables';
import { row } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

const DONE = 1,
  NONE = 2;
sample(
  TblGold,
  { id: 1, type: 1, cost: '2_0|2_20|2_40', times: 7200, buy: 3, extraCount: 1 },
  { id: 2, type: 2, cost: '2_50', times: 28800, buy: 3, extraCount: 1 },
  { id: 3, type: 3, cost: '2_120', times: 86400, buy: 2, extraCount: 1 },
);
export const midas = stand(() => ({
  state: new Map<number, number>(),
  day: (spent) => spent.clear(),
  sync: { '28.42': (spent) => ({ data: [...spent].map(([type, times]) => ({ type, times })) }) },
  on: {
    '28.41': ({ index }, spent, _, me) => {
      const tpl = row(TblGold, { type: index }),
        times = spent.get(index) ?? 0;
      if (!tpl || times >= tpl.buy) return NONE;
      const lacking = me.of(player).spend({ res: 2, cnt: tpl.cost[Math.min(times, tpl.cost.length - 1)]?.value ?? 0 });
      if (lacking) return lacking;
      spent.set(index, times + 1);
      me.of(player).win({ res: 1, cnt: tpl.times });
      return DONE;
    },
  },
}));
