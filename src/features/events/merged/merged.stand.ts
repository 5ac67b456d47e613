// Events of merged servers on the stand-in server.
import { ActionID } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { eventDay, events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';

/**
 * The type these events share; the test opens them by it together with their subType.
 */
const BIG = 3;
const PACKS = 9880;
const TASKS = [
  [Deed.Quick, 3, ActionID.Campaign, '快速战斗3次'],
  [Deed.Recruit, 10, ActionID.FID_Chouka, '招募10次英雄'],
  [Deed.Arena, 5, ActionID.FID_JingjiChang, '竞技场挑战5次'],
] as const;
/** Points come with all that he does there. */
const pointsOf = (me: Me) => TASKS.reduce((sum, [kind]) => sum + 10 * me.of(deeds).ever(kind), 0) + me.of(player).paid / 10;
/**
 * The day of the event, which stays at 7 from the seventh day on.
 */
const today = (me: Me) => Math.min(7, eventDay(me));
// Packs 9881 to 9883; the second costs 60, can be bought twice and gives 640 and 12 of its items.
sellPacks(...[1, 2, 3].map((n) => ({ id: PACKS + n, money: 30 * n, limitCnt: n, rwd: `701002_${320 * n}|400101_${6 * n}` })));
// Goals over one growing sum: both count and all are the points, so claiming a goal uses none of
// them up.
hold(
  { mainID: 310, type: BIG, subType: 50, name: '合服目标', btnRes: '旗帜.png', rankID: 2, desc: '完成合服活动，累积积分领取目标奖励。' },
  [30, 100, 300, 600].map((param1, n) => ({
    param1,
    desc: `701002:${200 * (n + 1)}|207012:${5 * (n + 1)}`,
    bgRes: `累积${param1}积分`,
    rwd0: `701002:${200 * (n + 1)}|207012:${5 * (n + 1)}`,
  })),
  { count: pointsOf, all: pointsOf },
);
hold(
  { mainID: 311, type: BIG, subType: 53, name: '合服商店', btnRes: 'fun_商店.png', rankID: 5 },
  [{ bgRes: [1, 2, 3].map((n) => PACKS + n).join('|') }],
  {
    // Packs are bought, not claimed, so the line of the shop is never reached.
    reached: () => false,
  },
);
// Here param1 is the kind of deed and param2 how many it takes. The manager finds its count by the
// same param1 in 28.105.
hold(
  { mainID: 312, type: BIG, subType: 54, name: '合服任务', btnRes: 'fun_任务.png', rankID: 3 },
  TASKS.map(([param1, param2, param3, desc], n) => ({
    param1,
    param2,
    param3,
    desc,
    rwd0: `701002:${50 * (n + 1)}|400101:${2 * (n + 1)}`,
  })),
  { reached: ({ param1, param2 }, me) => me.of(deeds).ever(param1) >= param2 },
);
// The present is reached from the start.
hold(
  {
    mainID: 313,
    type: BIG,
    subType: 55,
    name: '合服好礼',
    btnRes: 'fun_好礼.png',
    rankID: 0,
    desc: '感谢各位主公一路相伴，合服之际送上薄礼一份。',
  },
  [{ rwd0: '701002:1000|207012:10|400101:20|701001:500000' }],
  { reached: () => true },
);
// A line is reached only on its own day, and with at least 100 paid that day. As rmbnum is a tenth
// of that, this is the 10 the window asks for.
hold(
  { mainID: 314, type: BIG, subType: 56, name: '充值返礼', btnRes: '元宝.png', rankID: 4 },
  [1, 2, 3, 4, 5, 6, 7].map((day) => ({ param1: day, rwd0: `701002:${100 * day}|400101:${2 * day}` })),
  { reached: ({ subID }, me) => subID === today(me) && me.of(player).paidToday >= 100 },
);
/**
 * Works on the state of the events themselves and adds the two messages that tell the day's top-up
 * and the count for each kind of task.
 */
export const merged = stand((me) => ({
  state: me.of(events),
  sync: {
    '28.104': () => ({ day: today(me), rmbnum: me.of(player).paidToday / 10 }),
    '28.105': () => ({ infos: TASKS.map(([type]) => ({ type, value: me.of(deeds).ever(type) })) }),
  },
}));
