// Gold for premium currency on the stand-in: as much as the player's heroes bring in on the road.
import { TblGold, TplSPMall } from '#gen/tables';
import { DAY, GlobalID, row, rows, set } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { adventure } from '../../battles/idle/idle.stand.ts';
import { centre } from '../../recharge/centre/centre.stand.ts';
import { nextRefill } from './refills.ts';

const DONE = 1;
const NONE = 2;
const PRIVILEGE = 5;
/** The global value that says how many films a day bring gold. */
const FILMS = 478;
sample(
  TblGold,
  { id: 1, type: 1, cost: '2_0|2_20|2_40', times: 7200, buy: 3, extraCount: 1 },
  { id: 2, type: 2, cost: '2_50', times: 28800, buy: 3, extraCount: 1 },
  { id: 3, type: 3, cost: '2_120', times: DAY, buy: 2, extraCount: 1 },
);
/** What a privilege adds, by the place of the offer. */
function more(n: number, me: Me) {
  const held = me.of(centre).privileges.get(PRIVILEGE);
  return held && (!held.end || held.end > me.now) ? (Object.values(row(TplSPMall, PRIVILEGE)?.privs ?? {})[n] ?? 0) : 0;
}
interface State {
  spent: Map<number, number>;
  /** When the uses come back. */
  until: number;
  /** Films that he has seen today. */
  seen: number;
}
function current(s: State, me: Me) {
  if (me.now >= s.until) set(s, { spent: new Map(), until: nextRefill(me.now) });
  return s.spent;
}
export const midas = stand<State>(() => ({
  state: { spent: new Map(), until: 0, seen: 0 },
  sync: {
    '28.42': (s, me) => ({ data: [...current(s, me)].map(([type, times]) => ({ type, times })) }),
    '28.113': ({ seen }) => ({ nVal: seen }),
  },
  day: (s) => void (s.seen = 0),
  on: {
    '28.41': ({ index }, s, _, me) => {
      const n = rows(TblGold).findIndex(({ type }) => type === index);
      const tpl = rows(TblGold)[n];
      const spent = current(s, me);
      const times = spent.get(index) ?? 0;
      const most = (tpl?.buy ?? 0) + more(n, me);
      const steps = tpl?.cost ?? [];
      if (!tpl || times >= most) return NONE;
      const price = steps[Math.min(steps.length - 1, Math.max(0, steps.length - (most - times)))]?.value ?? 0;
      const lacking = me.of(player).spend({ res: 2, cnt: price });
      if (lacking) return lacking;
      spent.set(index, times + 1);
      me.of(deeds).did(Deed.Midas);
      me.of(player).win({ res: 1, cnt: me.of(adventure).goldOf(tpl.times) });
      return DONE;
    },
    '28.112'(_, s, __, me) {
      if (s.seen >= GlobalID.getVal(FILMS)) return NONE;
      s.seen++;
      me.of(player).win({ res: 1, cnt: me.of(adventure).goldOf(rows(TblGold)[0]?.times ?? 0) });
      return undefined;
    },
  },
}));
