// Events of a new hero on the stand-in server.

import { TplActivitySub, TplReCharge } from '#gen/tables';
import { rows } from '#kit';
import { eventDay, events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { pieceOf } from '#stand/rows/growth';
import { heroId } from '#stand/rows/heroes';
import { sellPacks } from '#stand/sales';
import { CHAPTERS, STAGES, trial } from '../trial/trial.stand.ts';

/**
 * Day n stands for goods 9400 + n throughout: day three is 9403 and costs 6 * 3 = 18. The bit set
 * on payment is counted from the same base, so the ids must stay consecutive.
 */
const WEEK = [1, 2, 3, 4, 5, 6, 7];
const GOODS = 9400;
const PACKS = 9420;
const BIG = 34;
const PRESALE = 3440;
const HERO = heroId(4002, 5);
sample(TplReCharge, ...WEEK.map((day) => ({ id: GOODS + day, name: `第${day}天预售`, needMoney: 6 * day })));
sellPacks(
  ...upTo(CHAPTERS.length).map((n) => ({ id: PACKS + n, money: 6 * n, limitCnt: n > 1 ? 1 : -1, rwd: `400101_${5 * n}|207012_${n}` })),
);

// The order of the lines matters: MgrPreSell shows the first seven as the preview and sells the
// ones behind them. Day seven previews 30 pieces of the hero, the earlier days 20 of 701002 for
// each day counted. With reached false, no line becomes due by itself.
hold(
  { mainID: PRESALE, type: BIG, subType: 70, name: '英雄预售', btnRes: 'fun_英雄.png', rankID: 2, desc: '登录越多，预售礼包开放越多。' },
  [
    ...WEEK.map((day) => ({ desc: day === WEEK.length ? `${pieceOf(HERO)}:30` : `701002:${20 * day}` })),
    ...WEEK.map((day) => ({ param2: GOODS + day, rwd0: `400101:${10 * day}` })),
  ],
  { reached: () => false },
);
// Chapter n is due once the cleared stages, divided by STAGES and rounded down, come to n; a
// chapter begun but not finished doesn't count.
hold(
  { mainID: 341, type: BIG, subType: 102, name: '试炼礼包', btnRes: '宝箱.png', rankID: 3 },
  upTo(CHAPTERS.length).map((n) => ({ param1: PACKS + n, param2: n, desc: `通过英雄试炼第${n}章`, rwd0: `701002:${50 * n}` })),
  { reached: ({ param2 }, me) => Math.floor(me.of(trial).cleared / STAGES) >= param2 },
);
// The limits in calls repeat those of the line, two exchanges at 10 of 400101 each, and have to
// change with it.
hold(
  { mainID: 343, type: BIG, subType: 150, name: '英雄升阶', btnRes: '手册.png', rankID: 5 },
  [{ desc: '52009', needItems: '400101:10', rwd0: '400107:200', limitCnt: 2 }],
  { counted: true, calls: (me, had) => had(1) < 2 && me.of(player).count(400_101) >= 10 },
);
hold(
  { mainID: 344, type: BIG, subType: 155, name: '七日登录', btnRes: 'fun_福利.png', rankID: 6 },
  WEEK.map((day) => ({ param1: day, rwd0: `701002:${30 * day}` })),
  { count: eventDay },
);
/** The days whose packs were bought, by their bits. */
export const newHeroes = stand<{ buylog: number; events: unknown }>((me) => ({
  state: { buylog: 0, events: me.of(events) },
  // Goods that belong to no line of the pre-sale are passed over. Otherwise the day's bit is set:
  // 9403 gives 1 << 3, which is 8. Bit 0 stays unused, as MgrPreSell reads day n from bit n too.
  paid({ id }, _, s) {
    const [line] = rows(TplActivitySub, { mainID: PRESALE, param2: id });
    if (!line) return;
    s.buylog |= 1 << (id - GOODS);
    me.of(player).win(...line.rwd0);
  },
  sync: {
    '28.94': ({ buylog }) => ({ logindays: eventDay(me), buylog }),
  },
}));
