// Goods in groups on the stand-in server: each group is sold once, whatever the player takes of it.
import { TblManjian, TblOperTip, TplActivitySub } from '#gen/tables';
import { rows } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { reduction } from './reduction.ts';

const YB = 2;
const EVENT = 244;
/**
 * Needed total and rebate for group 1. The tables below multiply both by the group number, so
 * group 2 has 600/60, 1600/240 and 3000/600.
 */
const STAGES = [
  [300, 30],
  [800, 120],
  [1500, 300],
] as const;
/**
 * Some things come twice, so a line is told apart by its subID and not by its item.
 */
const THINGS = [400101, 207012, 400107, 701001, 206058, 400101, 207012];
const GROUPS = [1, 2, 3];
const Refused = { bought: 2, other: 4 };
sample(
  TblManjian,
  ...GROUPS.flatMap((type) =>
    STAGES.map(([needcnt, rebate], n) => ({ index: 10 * type + n, type, stage: n + 1, needcnt: type * needcnt, rebate: type * rebate })),
  ),
);
// The last part of each id is the code that the handler returns: Refused.bought is the second
// text, Refused.other the fourth.
for (const [n, desc] of ['活动未开启', '本组已购买', '背包空间不足', '购买失败'].entries())
  sample(TblOperTip, { id: `28.154.${n + 1}`, desc });
/**
 * Prices rise by 60 times the group number: group 1 asks 60 to 420, which is 1680 together.
 */
const GOODS = GROUPS.flatMap((type) =>
  THINGS.map((id, n) => ({
    param1: type,
    param2: 60 * type * (n + 1),
    rwd0: `${id}:${id === 701001 ? 100_000 * type : 5 * type * (n + 1)}`,
  })),
);
hold({ mainID: EVENT, type: 2, subType: 136, name: '满减回馈', btnRes: 'fun_特惠.png', rankID: 8 }, GOODS, { reached: () => false });

export const discounts = stand<Set<number>>((me) => {
  me.of(events);
  return {
    state: new Set(),
    sync: { '28.155': (bought) => ({ boughtinfos: [...bought].map((ntype) => ({ ntype })) }) },
    on: {
      '28.154': ({ ntype, buysubids }, bought) => {
        // Lines are looked up within the named group, so subIDs of another group are dropped and
        // add nothing to the total.
        const lines = rows(TplActivitySub, { mainID: EVENT, param1: ntype }).filter(({ subID }) => buysubids.includes(subID));
        const total = lines.reduce((sum, { param2 }) => sum + param2, 0);
        // The same function as in the panel, so the price that is shown and the one that is
        // charged agree.
        const { off } = reduction(total, rows(TblManjian, { type: ntype }));
        if (bought.has(ntype)) return Refused.bought;
        if (
          !lines.length ||
          me.of(player).trade(
            [{ res: YB, cnt: total - off }],
            lines.flatMap(({ rwd0 }) => rwd0),
          )
        )
          return Refused.other;
        // Marked after the trade went through, and for the whole group even if one line was taken.
        bought.add(ntype);
        return 0;
      },
    },
  };
});
