import { eventDay, hold } from '#stand/events';
import { moment, upTo } from '#stand/pack';
import { sellPacks } from '#stand/sales';

const PACKS = 9560;
/** One more than are seen at once, and the last for all of them. */
const DAYS = 8;
// Three single packs, then the bundle. Its limit of 2 leaves it on sale after one purchase.
sellPacks(
  ...[1, 2, 3].map((n) => ({
    id: PACKS + n,
    money: 30 * n,
    limitCnt: 1,
    desc: `<span color='#b93434'>${3 * n}倍</span>元宝`,
    rwd: `701002_${400 * n}|400101_${5 * n}`,
  })),
  {
    id: PACKS + 4,
    money: 128,
    limitCnt: 2,
    rwd: '701002_2400|400101_30',
  },
);
// Each type is a window of its own; the main ids follow from it, 1110, 1112 and 1114 for type 11.
for (const type of [11, 45]) {
  const event = { type, startT: moment(0), stayTime: DAYS };
  hold(
    { ...event, mainID: 100 * type + 10, subType: 143, name: '节日签到', btnRes: 'fun_签到.png', rankID: 1 },
    upTo(DAYS).map((day) => ({ param1: day, limitCnt: 1, rwd0: `701002:${day === DAYS ? 1000 : 30 * day}|400101:${day}` })),
    { count: eventDay, days: DAYS },
  );
  hold({ ...event, mainID: 100 * type + 12, subType: 142, name: '节日战令', btnRes: '旗帜.png', rankID: 2 });
  // The ids are joined with the bundle last, which is where the panel looks for it.
  hold(
    { ...event, mainID: 100 * type + 14, subType: 140, name: '节日特惠', btnRes: 'fun_特惠.png', rankID: 3 },
    [{ desc: [1, 2, 3, 4].map((n) => PACKS + n).join('|') }],
    { reached: () => false },
  );
}
