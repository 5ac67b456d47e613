// An event for everybody on the stand-in server: all players together are on their way to the third chest.
import { hold } from '#stand/events';
import type { Me } from '#stand/feature';
import { player } from '#stand/player';

const ALL = 300_000;
const CHESTS = [50_000, 100_000, 500_000, 1_000_000, 2_000_000];
const paid = (me: Me) => me.of(player).paid;
hold(
  { mainID: 240, type: 2, subType: 111, name: '全民狂欢', btnRes: 'fun_盛典.png', rankID: 5 },
  [
    ...CHESTS.map((param1, n) => ({
      subType: 1,
      param1,
      rwd0: `701002:${100 * (n + 1)}|400101:${n + 1}`,
      desc: '活动期间全服玩家累计充值达到目标，人人可领取宝箱奖励；个人充值达到目标，另有个人奖励，每档限领一次',
    })),
    ...[60, 300, 980].map((param2, n) => ({
      param2,
      bgRes: `个人目标${n + 1}`,
      desc: `累计充值${param2}元宝`,
      rwd0: `701002:${param2}|207012:${5 * (n + 1)}`,
    })),
  ],
  { count: paid, all: ALL, reached: (line, me) => (line.subType ? ALL >= line.param1 : paid(me) >= line.param2) },
);
