// Group buying on the stand-in server: whatever the player buys, many others buy as well, and the price falls.
import { TblOperTip, TblQuanju, Tbltuangoushop } from '#gen/tables';
import { DAY, rows } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

const YB = 2;
const DAYS = 7;
/** Others who buy the same goods on the way to the next purchase. */
const OTHERS = 45;
/**
 * Purchases needed for each discount in OFF, matched by position; a step without one would cost
 * the full price. They have to rise from 0, as priceOf takes the last step that is reached.
 */
const STEPS = [0, 50, 150, 400];
const OFF = [9, 8, 7, 6];
/**
 * The numbers are the keys of the messages below, so both have to change together.
 */
const Refused = { limit: 1, vip: 2, closed: 3 };
const THINGS = [
  [400_101, 207_012, 206_058],
  [207_012, 400_107],
  [400_101, 400_107, 207_012],
];
/** What each buyer gets when all have bought so often. */
const RETURNS = [
  [500, 20],
  [1000, 50],
  [2000, 80],
  [4000, 120],
  [8000, 200],
  [16000, 300],
] as const;
sample(TblQuanju, { id: 843, value: 0, strValue: RETURNS.map((step) => step.join('_')).join('|') });
for (const [code, desc] of Object.entries({ 0: '购买成功', 1: '购买次数已用完', 2: 'VIP等级不足', 3: '活动未开启' }))
  sample(TblOperTip, { id: `28.177.${code}`, desc });
sample(
  Tbltuangoushop,
  ...THINGS.flatMap((things, type) =>
    things.map((id, n) => {
      // The second goods of the second type cost 100 * 2 * 2 = 400, so their shoujia begins with
      // 360_0|320_50.
      const yuanjia = 100 * (type + 1) * (n + 1);
      return {
        index: 10 * (type + 1) + n,
        xuhao: n + 1,
        type: type + 1,
        shopinfo: `${id}_${5 * (n + 1)}`,
        yuanjia,
        zhekou: OFF.join('|'),
        shoujia: STEPS.map((count, step) => `${(yuanjia * (OFF[step] ?? 10)) / 10}_${count}`).join('|'),
        xiangou: 3,
        vip: n === 2 ? 3 : 0,
      };
    }),
  ),
);
interface Purchases {
  ends: number;
  /** By the index of the goods: how often the player has them, and what he paid. */
  mine: Map<number, { times: number; paid: number }>;
  /**
   * By the index as well, but with the purchases of the others counted in.
   */
  all: Map<number, number>;
  /**
   * Price differences only; what RETURNS pays is not in it.
   */
  returned: number;
  log: { logtime: number; costYB: number; itemid: number; itemnum: number }[];
}
const totalOf = (all: Purchases['all']) => [...all.values()].reduce((sum, times) => sum + times, 0);
/**
 * With 92 purchases the step at 50 is reached and the one at 150 is not, so goods of 100 cost 80.
 */
const priceOf = ({ shoujia }: Tbltuangoushop, all: number) => shoujia.findLast(([, count = 0]) => all >= count)?.[0] ?? 0;

export const groupBuy = stand<Purchases>((me) => ({
  state: { ends: me.now + DAYS * DAY, mine: new Map(), all: new Map(), returned: 0, log: [] },
  sync: {
    '28.175': ({ ends, mine, all, returned }) => ({
      state: Number(me.now < ends),
      endtime: ends,
      retPrize: returned,
      totalbuytimes: totalOf(all),
      shoptimesinfo: rows(Tbltuangoushop).flatMap(({ index, type, xuhao: no }) => {
        const own = mine.get(index);
        return own ? [{ type, no, buytimes: own.times, totalcostYB: own.paid }] : [];
      }),
      iteminfo: rows(Tbltuangoushop).flatMap((tpl) => {
        const buytimes = all.get(tpl.index);
        return buytimes ? [{ type: tpl.type, no: tpl.xuhao, buytimes, prize: priceOf(tpl, buytimes) }] : [];
      }),
    }),
  },
  on: {
    '28.176': ({ code, type, no }, s, push) => {
      // Adds up the prices as charged, before anything came back, so it can exceed what `mine`
      // holds as paid.
      if (code === 2) return push('28.178', { totalcostYB: s.log.reduce((sum, { costYB }) => sum + costYB, 0), mylogs: s.log });
      if (code !== 1) return undefined;
      const tpl = rows(Tbltuangoushop, { type, xuhao: no })[0];
      const goods = tpl?.shopinfo;
      if (!goods || me.now >= s.ends) return Refused.closed;
      const own = s.mine.get(tpl.index) ?? { times: 0, paid: 0 };
      const all = s.all.get(tpl.index) ?? 0;
      const costYB = priceOf(tpl, all);
      if (own.times >= tpl.xiangou) return Refused.limit;
      if (me.of(player).vip < tpl.vip) return Refused.vip;
      // No state has changed up to here, so a failed trade can simply return its code.
      const lacking = me.of(player).trade([{ res: YB, cnt: costYB }], [goods]);
      if (lacking) return lacking;
      const cheaper = priceOf(tpl, all + 1 + OTHERS);
      // Brings all his earlier purchases down to the new price. For goods of 100 the second
      // purchase raises the count from 46 to 92: 90 + 90 - 2 * 80 = 20 comes back.
      const back = own.paid + costYB - (own.times + 1) * cheaper;
      // Has to be read before the count is raised, or no step of RETURNS would ever look newly
      // crossed.
      const before = totalOf(s.all);
      s.all.set(tpl.index, all + 1 + OTHERS);
      // A step pays once, in the purchase that crosses it: each adds 46, so the eleventh lifts the
      // total from 460 to 506 and 500 pays 20.
      const earned = RETURNS.reduce((sum, [count, yb]) => sum + (count > before && count <= totalOf(s.all) ? yb : 0), 0);
      // Keeps `paid` equal to the times bought at the current price, which the next refund builds
      // on.
      s.mine.set(tpl.index, { times: own.times + 1, paid: own.paid + costYB - back });
      s.log.unshift({ logtime: me.now, costYB, itemid: goods.id, itemnum: goods.cnt });
      s.returned += back;
      if (back + earned) me.of(player).win({ res: YB, cnt: back + earned });
      return 0;
    },
  },
}));
