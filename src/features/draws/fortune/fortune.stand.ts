// The god of fortune on the stand-in server: rewards for what was spent, and resets for what was bought since the event began.
import { TblOperTip, TblQuanju, TplLuckGod } from '#gen/tables';
import { row, rows, set } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

const EVENT = 1901;
const PRICE = 1000;
const MOST = 5;
const RESET = 1;
const Code = { reset: 1, short: 3, unpaid: 4, got: 5, left: 9 };
sample(TblQuanju, { id: 463, value: MOST });
// Row ids run from 1 and are what prizeindex names; a cost of 100 gives 20, 5 and 1, one of 6000
// gives 1200, 25 and 5.
sample(
  TplLuckGod,
  ...[100, 500, 1000, 3000, 6000].map((cost, n) => ({
    id: n + 1,
    mainid: EVENT,
    cost,
    rwd: `701002_${cost / 5}|400101_${5 * (n + 1)}|207012_${n + 1}`,
  })),
);
// The ids join the command with the Code values, so the two lists must change together.
sample(
  TblOperTip,
  ...Object.entries({ 1: '重置成功', 3: '消费元宝不足', 4: '充值不足，无法重置', 5: '奖励已领取', 9: '请先领取本轮全部奖励' }).map(
    ([code, desc]) => ({
      id: `28.65.${code}`,
      desc,
    }),
  ),
);
hold({ mainID: EVENT, type: 19, subType: 1, name: '消费福利', desc: '活动期间消费元宝即可领取奖励，全部领取后可重置。' }, [], { days: 5 });

export const fortune = stand((me) => {
  const p = me.of(player);
  // Marks taken at the start: what was spent or bought before does not count.
  const s = { from: p.spentYB, resets: 0, got: [] as number[], paid: p.paid };
  me.of(events);
  const count = () => p.spentYB - s.from;
  return {
    state: s,
    sync: {
      '28.64': () => ({ version: EVENT, rechargeyb: p.paid - s.paid, costyb: count(), resettimes: s.resets, gotprizes: [...s.got] }),
    },
    on: {
      '28.65': ({ opttype, prizeindex }) => {
        if (opttype === RESET) {
          // All rewards must be taken before purchases are looked at, since a reset empties got
          // and would lose the rest.
          if (s.got.length < rows(TplLuckGod).length) return Code.left;
          if (Math.min(MOST, Math.floor((p.paid - s.paid) / PRICE)) <= s.resets) return Code.unpaid;
          // from moves up so that the spending begins at 0 again; paid stays, so purchases add up
          // and are weighed against the resets used: 2500 allows 2 in all.
          set(s, { resets: s.resets + 1, got: [], from: p.spentYB });
          return Code.reset;
        }
        const step = row(TplLuckGod, prizeindex);
        // An unknown index is answered like too little spent.
        if (!step || count() < step.cost) return Code.short;
        if (s.got.includes(prizeindex)) return Code.got;
        s.got.push(prizeindex);
        p.win(...step.rwd);
        return 0;
      },
    },
  };
});
