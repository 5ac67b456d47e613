// The mecha event on the stand-in server: tasks for each of fourteen days; they ask for more from day to day.
import { TblAch, TblOperTip, TplRobotWars } from '#gen/tables';
import { ActionID, BitUtils, DAY, row } from '#kit';
import { achievements } from '#stand/achievements';
import { Deed } from '#stand/deeds';
import { stand } from '#stand/feature';
import { figure } from '#stand/models';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES } from '#stand/rows/heroes';

const DAYS = 14;
const FIRST = 87_000;
/** Who stands for the machines. */
const FIGURE = 101_600_150;
/**
 * What a request is answered with when it fails; 0 is success. The 3 has to agree with TOO_EARLY
 * in the manager and with the row 2.158.3 below.
 */
const Refused = { unmet: 1, got: 2, early: 3 };
const TASKS = [
  [Deed.Day, '登录先锋', '累计登录&0&天', 1, ActionID.FID_Shangdian],
  [Deed.Quick, '兵贵神速', '快速战斗&0&次', 1, ActionID.Campaign],
  [Deed.Recruit, '招贤纳士', '招募英雄&0&次', 3, ActionID.FID_Chouka],
] as const;
/**
 * The ids of a day's tasks: day 2 has 87020, 87021 and 87022. The rows of TblAch below count in
 * the same way, and both have to change together.
 */
const idsOf = (day: number) => TASKS.map((_, n) => FIRST + 10 * day + n);
figure(FIGURE, { ...HEROES[4]!, size: 1.2 });
// What a task asks for grows with the day: recruiting asks for 3 on the first day and 12 on the
// fourth.
sample(
  TblAch,
  ...upTo(DAYS).flatMap((day) =>
    TASKS.map(([type, achname, name, each, gameactionID], n) => ({
      index: FIRST + 10 * day + n,
      type,
      achname,
      name,
      gameactionID,
      cnt4Cpl: each * day,
      order: 3,
      tasktype: 9,
      rwd: `701002_${10 * day}|701001_${day}0000`,
    })),
  ),
);
// Days 7 and 14 give another item than the rest, 35 and 70 of it.
sample(
  TplRobotWars,
  ...upTo(DAYS).map((index) => ({ index, task: idsOf(index).join('|'), rwd: `${index % 7 ? 400_101 : 207_012}_${5 * index}` })),
);
sample(TblOperTip, { id: '2.158.3', desc: '请先领取前一天的奖励' });

/**
 * Keeps when the event began and which days were taken. The time left is rounded up to whole
 * hours, so it is 0 only once the fourteen days are over.
 */
export const mecha = stand<{ began: number; sign: number }>((me) => ({
  state: { began: me.now, sign: 0 },
  sync: {
    '2.156': ({ began, sign }) => ({
      nowday: Math.min(DAYS, Math.floor((me.now - began) / DAY) + 1),
      sign,
      leftsec: Math.max(0, Math.ceil((began + DAYS * DAY - me.now) / 3600) * 3600),
    }),
  },
  on: {
    '2.157': ({ querytype, parm1, parm2: day }, s) => {
      // This comes before querytype is looked at, so it holds back the tasks of a day as well as
      // its reward.
      if (day > 1 && !BitUtils.isIndexSet(s.sign, day - 1)) return Refused.early;
      const tpl = row(TplRobotWars, day);
      const { got } = me.of(achievements);
      if (querytype === 0) return tpl?.task.includes(parm1) ? me.of(achievements).claim(parm1) : Refused.unmet;
      if (BitUtils.isIndexSet(s.sign, day)) return Refused.got;
      // A day without a row is refused here too, since undefined counts as not done; below, tpl is
      // certain to be there.
      if (!tpl?.task.every((id) => got.has(id))) return Refused.unmet;
      // Taking day 1 turns 0 into 2; this bit is also what opens the next day.
      s.sign = BitUtils.setBit(s.sign, day, 1);
      me.of(player).win(...tpl.rwd);
      return 0;
    },
  },
}));
