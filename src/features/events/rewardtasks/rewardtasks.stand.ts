// Tasks for tokens on the stand-in server: they begin anew each day, the levels stay.
import { ActionID } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { player } from '#stand/player';

/**
 * Both events below are of this type, so one message for it concerns tasks and levels together.
 */
const BIG = 50;
const [TASKS, LEVELS] = [5001, 5002];
const TOKEN = 701_051;
/** The kind of wealth that counts them. */
const TOKENS = 58;
/**
 * The order counts: an entry's place, from 1, is the id its progress is sent under, and its limit
 * as well.
 */
const ASKED = [
  [Deed.Day, 1, 0, '每日登录'],
  [Deed.Quick, 2, ActionID.Campaign, '快速战斗2次'],
  [Deed.Recruit, 5, ActionID.FID_Chouka, '招募5次英雄'],
  [Deed.Arena, 3, ActionID.FID_JingjiChang, '竞技场挑战3次'],
  [Deed.Gift, 5, ActionID.FID_HaoYou, '向好友赠礼5次'],
] as const;
const tokensOf = (me: Me) => me.of(player).amount(TOKENS);
// Only today's count decides: two quick fights meet the second task today and count for nothing
// tomorrow.
hold(
  { mainID: TASKS, type: BIG, subType: 128, name: '犒赏任务' },
  ASKED.map(([param1, param2, bgRes, desc], n) => ({
    param1,
    param2,
    bgRes,
    desc,
    limitCnt: n + 1, // all of it is claimed at once
    rwd0: `${TOKEN}:10|701001:20000`,
  })),
  { reached: ({ param1, param2 }, me) => me.of(deeds).today(param1) >= param2, daily: true },
);
// Steps are compared with the tokens held. At 250 the third level is reached, which pays 300 of
// 701002, 15 of 400101 and 3 of 207012.
hold(
  { mainID: LEVELS, type: BIG, subType: 127, name: '犒赏等级' },
  [30, 100, 250, 500, 900].map((param1, n) => ({
    param1,
    limitCnt: 1,
    desc: `犒赏等级${n + 1}：集齐${param1}枚犒赏令`,
    rwd0: `701002:${100 * (n + 1)}|400101:${5 * (n + 1)}|207012:${n + 1}`,
  })),
  { count: tokensOf },
);
export const rewardTasks = stand((me) => ({
  state: [me.of(events), me.of(deeds)],
  sync: { '28.54': () => ({ taskinfos: ASKED.map(([kind], n) => ({ hdsubid: n + 1, taskval: me.of(deeds).today(kind) })) }) },
}));
