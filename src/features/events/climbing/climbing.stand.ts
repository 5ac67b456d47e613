// A climbing plan of seven days on the stand-in server.

import { TplActivitySub } from '#gen/tables';
import { ActionID, rows } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { upTo } from '#stand/pack';

const BIG = 5;
const FIRST = 550;
const DAYS = 7;
const EACH = 10;
/** What the days ask for: a deed, how often on the first day, and where that is done. */
const TASKS = [
  [Deed.Level, 10, ActionID.Campaign, '等级达到&级'],
  [Deed.Stage, 5, ActionID.Campaign, '通过&个关卡'],
  [Deed.Recruit, 5, ActionID.FID_Chouka, '招募&次英雄'],
  [Deed.Arena, 1, ActionID.FID_JingjiChang, '竞技场挑战&次'],
  [Deed.Heroes, 10, ActionID.FID_Chouka, '拥有&名英雄'],
  [Deed.Quick, 1, ActionID.Campaign, '快速战斗&次'],
] as const;
/**
 * Each deed once, since the counts are told by deed and not by task.
 */
const KINDS = [...new Set(TASKS.map(([kind]) => kind))];
/**
 * A task compares its target with all that was ever done, so deeds from before its day count too.
 */
const did = (me: Me, { param1, param2 }: TplActivitySub) => me.of(deeds).ever(param2) >= param1;
/**
 * All tasks of the seven days, without the offers. They are read back from the tables, where the
 * tab is text, hence the comparison with '4'.
 */
const tasks = () => upTo(DAYS).flatMap((day) => rows(TplActivitySub, { mainID: FIRST + day }).filter(({ tabBgRes }) => tabBgRes !== '4'));
/**
 * Seven days of six tasks at 10 points make 420, enough for the last chest at 300. Three tasks
 * done open the first one.
 */
const points = (me: Me) => EACH * tasks().filter((line) => did(me, line)).length;

hold(
  { mainID: FIRST, type: BIG, subType: 5, name: '攀升宝箱', rankID: 1 },
  [30, 90, 180, 300].map((param1, n) => ({ param1, rwd0: `701002:${200 * (n + 1)}|400101:${10 * (n + 1)}|207012:${5 * (n + 1)}` })),
  { count: points, days: DAYS },
);
// Day n begins n - 1 days after the start, and its rank follows that of the chests, which have 1.
for (const day of upTo(DAYS))
  hold(
    { mainID: FIRST + day, type: BIG, subType: 230 + day, name: `第${day}天`, rankID: day + 1, btnRes: day === DAYS ? '宝箱.png' : '' },
    [
      ...TASKS.map(([kind, first, bgRes, desc], n) => {
        // Targets grow with the day: level 10 on the first, 20 on the second. Two neighbouring
        // tasks share a tab, which fills tabs 1 to 3, and the offers go on tab 4.
        const param1 = first * day;
        return {
          param1,
          param2: kind,
          bgRes,
          tabBgRes: 1 + Math.floor(n / 2),
          desc: desc.replace('&', String(param1)),
          rwd0: `701002:${20 * day}|701001:${day}0000`,
        };
      }),
      ...[0, 100, 300].map((price, n) => ({
        param1: price * day,
        param2: n,
        tabBgRes: 4,
        limitCnt: 1 + n,
        desc: n ? `VIP${n}专享特惠` : '每日特惠',
        rwd0: `400101:${5 * (n + 1) * day}|207012:${n + 1}`,
      })),
    ],
    {
      days: DAYS,
      after: day - 1,
      // Offers have nothing to reach; price and limit alone hold them back.
      reached: (line, me) => line.tabBgRes === '4' || did(me, line),
      // The first offer of a day has price 0 and so no price at all: it is free.
      price: ({ tabBgRes, param1 }) => (tabBgRes === '4' && param1 ? { res: 2, cnt: param1 } : undefined),
    },
  );
/**
 * Type 0 carries the points, the others the count of each deed, as the window looks them up.
 */
const told = (me: Me) => ({
  infos: [[0, points(me)], ...KINDS.map((kind) => [kind, me.of(deeds).ever(kind)])].map(([conditiontype = 0, data = 0]) => ({
    conditiontype,
    data,
  })),
});
/**
 * The counts are told at sync and whenever the client asks; a deed alone sends nothing.
 */
export const climbing = stand((me) => ({
  state: me.of(deeds),
  sync: { '13.41': () => told(me) },
  on: { '13.41': () => me.push('13.41', told(me)) },
}));
