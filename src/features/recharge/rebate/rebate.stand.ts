// The channel's rebate on the stand-in server.
import { TblRebate } from '#gen/tables';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

/**
 * In units of money: the first list is for the day (type 1), the second for all time (type 2).
 */
const STEPS = [
  [6, 30, 98, 198, 328, 648],
  [100, 500, 1000, 3000, 10_000],
];
sample(
  TblRebate,
  ...STEPS.flatMap((steps, n) =>
    steps.map((reqMoney, i) => ({
      id: 10 * n + i + 1,
      type: n + 1,
      order: i + 1,
      reqMoney,
      rwd: `701002_${5 * reqMoney}|400101_${i + 1}`,
      desc: `${n ? '生涯' : '今日'}累计充值${reqMoney}元`,
    })),
  ),
);
const EVER = 2;
const Refused = { lacking: 2, got: 3, unknown: 4 };
const RATE = 10;
export const rebate = stand(() => ({
  state: { log: 0 },
  sync: {
    '28.133': ({ log }, me) => {
      // The player's totals are in premium currency while the steps are in money, hence the
      // division: 60 is told as 6.
      const { paid, paidToday } = me.of(player);
      return { rmbday: paidToday / RATE, rmball: paid / RATE, prizelog: log };
    },
  },
  on: {
    '28.132': ({ type, order }, s, _, me) => {
      // An `order` outside the lifetime list finds no step and is refused as unknown, just like a
      // claim for a daily step.
      const step = STEPS[1]?.[order - 1];
      if (type !== EVER || !step) return Refused.unknown;
      if (s.log & (1 << (order - 1))) return Refused.got;
      if (me.of(player).money < step) return Refused.lacking;
      s.log |= 1 << (order - 1);
      // Worked out anew and not read from the table, so it must match `rwd` above: step 2 gives
      // 2500 of 701002 and 2 of 400101.
      me.of(player).win({ id: 701002, cnt: 5 * step }, { id: 400101, cnt: order });
      return 0;
    },
  },
}));
