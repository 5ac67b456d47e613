// Login rewards on the stand-in server: for heroes who are new, and for merged servers.

import { TplReCharge } from '#gen/tables';
import { eventDay, hold } from '#stand/events';
import { sample } from '#stand/pack';

const WEEK = [1, 2, 3, 4, 5, 6, 7];
/** The first of the days that are for sale, of each event. */
const GOODS = 9300;
for (const [mainID, type, subType, name] of [
  [342, 34, 151, '每日登录'],
  [303, 3, 52, '合服签到'],
] as const) {
  const first = GOODS + mainID;
  sample(TplReCharge, ...WEEK.map((day) => ({ id: first + day, name: `第${day}天特惠`, needMoney: 6 * day })));
  hold(
    { mainID, type, subType, name, btnRes: 'fun_签到.png', rankID: 1 },
    [
      ...WEEK.map((day) => ({ param1: day, rwd0: `701002:${20 * day}|400101:${day}` })),
      ...WEEK.map((day) => ({ param1: day, param2: first + day, rwd0: `701002:${60 * day}|207012:${day}` })),
    ],
    { count: eventDay, goods: ({ param2 }) => param2 },
  );
}
