// Passes on the stand-in: levels, tasks that follow what the player does, and the events that some passes belong to.
import { TblQuanju, TblReward, TblTimeZL, TplActivityMain, TplActivitySub, TplCardReward, TplReCharge } from '#gen/tables';
import { ActionID, BitUtils, DAY, midnight, row, rows, set, summed, WealthDefine as W } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, openEvents } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { mails } from '#stand/mails';
import { sample, upTo } from '#stand/pack';
import { type Player, player } from '#stand/player';

/** Its levels open by their places. */
const FESTIVAL = 11;
/**
 * The goods of a pass are this number plus its place in the list below, so type 9 at place 6 has
 * 886. Reordering the list changes the ids, and the payment handler counts back the same way.
 */
const GOODS = 880;
/**
 * For passes that name no number of levels themselves.
 */
const LEVELS = 12;
/** Type, points and the money that it costs; how many cycles, and for how many days it runs. */
const PASSES = [
  { type: 1, name: '日常积分', points: W.WT_DAYSCORE, money: 30, days: 7 },
  { type: 2, name: '战功', points: W.WT_WARSCORE, money: 68, days: 30 },
  { type: 3, name: '段位胜场', points: W.WT_DW_WINTIME, money: 68, days: 4 },
  { type: 10, name: '灵饰点', points: 62, money: 98, days: 30 },
  { type: 4, name: '战令积分', points: W.WT_ZLPOING, money: 98, days: 14 },
  { type: 7, name: '烽火积分', points: W.WT_XIANSHI_ZL_POINT, money: 68, days: 14 },
  { type: 9, name: '自选积分', points: W.WT_JIANGLI, money: 128, days: 14, prizes: ['400101_30', '207012_20', '701002_3000'] },
  { type: 5, name: '虎贲积分', points: W.WT_ZHANLI1, money: 98, days: 14, bg: '虎贲战令.jpg' },
  { type: 6, name: '龙骧积分', points: W.WT_ZHANLI2, money: 98, days: 14 },
  { type: 1001, points: 0, money: 68, days: 20, bg: '时装战令.jpg' },
  { type: 11, points: 0, money: 68, days: 7, levels: 7 },
  { type: 8, name: '回归积分', points: W.WT_PLAYERZHANLING, money: 68, days: 14 },
] as const;
type Kind = (typeof PASSES)[number];
/**
 * One entry for each cycle: three prizes give the pass of type 9 cycles 1 to 3, the others have a
 * single one.
 */
const prizesOf = (kind: Kind) => ('prizes' in kind ? kind.prizes : ['701002_680|400101_5']);

for (const [n, kind] of PASSES.entries()) {
  // Passes with points need 100 more for each level; those without count days, one for each level.
  const step = kind.points ? 100 : 1;
  const levels = upTo('levels' in kind ? kind.levels : LEVELS);
  /** What all of them bring together to who has paid, in units of the first one. */
  const all = levels.reduce((sum, order) => sum + order, 0);
  sample(TplReCharge, { id: GOODS + n, name: `￥${kind.money}`, needMoney: kind.money });
  // The index is type, cycle and level in one number: type 9, second cycle, level 3 gives 9103,
  // which stays unique while levels are below 100. Only level 1 carries the prize, the goods and
  // the total. For 12 levels the orders sum to 78, so the total reads 701002_1560 and 400101_78.
  sample(
    TblReward,
    ...prizesOf(kind).flatMap((actRwd, cycle) =>
      levels.map((order) => ({
        index: kind.type * 1000 + cycle * 100 + order,
        grade: cycle + 1,
        type: kind.type,
        bg: 'bg' in kind ? kind.bg : '0',
        order,
        con: kind.type === FESTIVAL ? 0 : order * step,
        ...(order === 1 && { actRwd, rechargeid: GOODS + n, showRwd: `701002_${all * 20}|400101_${all}` }),
        name: 'name' in kind ? kind.name : '',
        text: kind.type === 1001 ? '霓裳衣.png' : '',
        free: order % 3 ? `701001_${order}0000` : '0',
        rmb: `701002_${order * 20}|400101_${order}`,
      })),
    ),
  );
}
/** What the points of hero passes are. */
const HERO_POINTS = { 5: 701063, 6: 701064 };
/** Global values of the passes: prices and things of points, and when passes run. */
const VALUES = {
  339: 100,
  340: 100,
  341: 701031,
  342: 701021,
  343: DAY,
  373: 1,
  374: 15,
  377: 14,
  378: 14,
  379: 100,
  380: 100,
  841: 20,
  823: 0,
  824: 0,
  827: 0,
  828: 0,
};
// By these values the hero pass of type 5 runs on server days 1 to 14 and that of type 6 on days
// 15 to 28. The first days 823 and 827 are 0, which the client takes as not running.
sample(
  TblQuanju,
  ...Object.entries(VALUES).map(([id, value]) => ({ id, value })),
  { id: 381, value: HERO_POINTS[5] },
  { id: 382, value: HERO_POINTS[6] },
);

/** Tasks of the day, and of the week. */
const TODAY = 1;
const WEEK = 2;
/** What tasks count. */
const COUNTS: Readonly<Record<number, (me: Me, type: number) => number>> = {
  // Being here is enough for the daily task; the weekly one counts the days of this week.
  1: (me, type) => (type === WEEK ? me.of(deeds).thisWeek(Deed.Day) : 1),
  2: (me) => me.of(player).heroes.length,
  3: (me) => me.of(player).paidToday / 10,
};
/**
 * Name, description, number in COUNTS, goal and action. The goal is multiplied by 1 for the day
 * and 2 for the week, so 30 heroes become 60.
 */
const TASKS = [
  ['每日登录', '登录游戏', 1, 1, 0],
  ['招兵买马', '拥有英雄', 2, 30, ActionID.FID_Chouka],
  ['一掷千金', '今日充值', 3, 30, ActionID.Recharge],
] as const;
const GROUPS = { 10: 701027, 50: 701061, 78: 701032, 82: 701062 };
/**
 * Must have the same keys as GROUPS: the row shows the thing, while a claim pays out the wealth
 * listed here.
 */
const pointsOf: Record<number, number> = {
  10: W.WT_ZLPOING,
  50: W.WT_XIANSHI_ZL_POINT,
  78: W.WT_PLAYERZHANLING,
  82: W.WT_JIANGLI,
};
// The id joins group, category and place: group 10, weekly, second task gives 1021. The taskID
// counts from 1, and claims and the log of finished tasks use that number.
for (const [mainid, item] of Object.entries(GROUPS))
  for (const type of [1, 2])
    sample(
      TblTimeZL,
      ...TASKS.map(([name, desc, reqType, value, action], n) => ({
        id: Number(mainid) * 100 + type * 10 + n,
        mainid,
        type,
        round: 1,
        taskID: n + 1,
        rwd: `${item}_${80 * type}`,
        name,
        desc,
        value: value * type,
        action,
        reqType,
      })),
    );
// The index is built alike: type 5, weekly, second task gives 521. It is also the key under which
// a claim is remembered, and having no slash it cannot be mistaken for a key of the other tasks.
sample(
  TplCardReward,
  ...([5, 6] as const).flatMap((type) =>
    [1, 2].flatMap((taskType) =>
      TASKS.map(([name, desc, enumVal, con, gameactionId], n) => ({
        index: type * 100 + taskType * 10 + n,
        taskType,
        type,
        order: n + 1,
        day: 1,
        enumVal,
        rwd: `${HERO_POINTS[type]}_80`,
        desc,
        name,
        con: con * taskType,
        gameactionId,
      })),
    ),
  ),
);

/**
 * Main id, type, subtype, name and the first reward. The pair 40 and 101 is the one by which the
 * pass with the picked prize finds its event.
 */
const EVENTS = [
  [58, 8, 28, '军功', '701027:100'],
  [254, 31, 28, '烽火', '701061:100'],
  [340, 40, 101, '自选', '701062:100'],
] as const;
for (const [mainID, type, subType, name, rwd0] of EVENTS) {
  sample(TplActivityMain, { mainID, type, subType, name, picRes: `${name}战令.jpg` });
  sample(TplActivitySub, { id: mainID * 100, mainID, subID: 1, param1: 100, rwd0, limitCnt: 99 });
  openEvents({ [mainID]: { days: 14, reached: () => true, price: () => ({ res: 2, cnt: 100 }) } });
}

/**
 * ends is only a start value that renew replaces. free and paid are logs with one bit for each
 * level, npay above 0 means paid for, and step is the cycle whose levels count.
 */
const fresh = (me: Me) => ({ ends: me.now, npay: 0, free: 0, paid: 0, step: 1, lock: 0 });
type State = ReturnType<typeof fresh>;
interface Passes {
  of: Map<number, State>;
  /** Claimed tasks, by group and category, or by index. */
  claimed: Set<string>;
}
/**
 * Without points the score is the day of the pass, begun days included: 6.5 days left of 7 leave
 * 0.5, rounded up to 1.
 */
const scoreOf = ({ points, days }: Kind, { ends }: State, me: Me) =>
  points ? me.of(player).amount(points) : Math.ceil(days - (ends - me.now) / DAY);
/** The last day of the server on which a pass of heroes runs. */
const HERO_DAYS: Readonly<Record<number, number>> = { 5: VALUES[373] - 1 + VALUES[377], 6: VALUES[374] - 1 + VALUES[378] };
/** Those that always run. */
const OWN: ReadonlySet<number> = new Set([1, 2, 3, 10, 1001]);
/** When a pass ends that begins now: by the age of the server, at midnight, or with its event. */
function endOf({ type, days }: Kind, { now, who }: Me) {
  // For type 5 this is 14 days after the opening, for type 6 it is 28. Other types add 0 days and
  // so fall through to the rules below, as does a hero pass whose time is over.
  const byServer = who.zone.opened + (HERO_DAYS[type] ?? 0) * DAY;
  if (byServer > now) return byServer;
  return OWN.has(type) ? midnight(now, days) : now + days * DAY;
}
/** Takes what levels give that are reached and not taken yet: all of them, unless told. */
function take(kind: Kind, state: State, me: Me, orders?: readonly number[]) {
  // Changes the logs in state while it collects, so a second call for the same levels gives
  // nothing.
  return rows(TblReward, { type: kind.type, grade: state.step }).flatMap((tpl) => {
    // A festival level has con 0 and falls back on its order: level 3 opens on day 3.
    if ((orders && !orders.includes(tpl.order)) || scoreOf(kind, state, me) < (tpl.con || tpl.order)) return [];
    const free = !BitUtils.getBit(state.free, tpl.order);
    // Kept apart from the free part, so someone who pays late still gets the paid rewards of
    // levels whose free ones are already taken.
    const paid = state.npay > 0 && !BitUtils.getBit(state.paid, tpl.order);
    if (free) state.free = BitUtils.setBit(state.free, tpl.order, 1);
    if (paid) state.paid = BitUtils.setBit(state.paid, tpl.order, 1);
    return [...(free ? tpl.free : []), ...(paid ? tpl.rmb : [])];
  });
}
/** What has ended begins anew, with its tasks; who has paid for it is sent what he has left behind. */
function renew(s: Passes, me: Me) {
  for (const kind of PASSES) {
    const { type, points } = kind;
    const state = s.of.get(type);
    // A running pass is left alone, which makes it harmless to call this every day.
    if (state && state.ends > me.now) continue;
    // Has to come before the new state and the reset of points, since the score is read from both.
    const left = state?.npay ? summed(take(kind, state, me)) : [];
    if (left.length) me.of(mails).send('战令奖励', '您激活的战令已结束，以下是您尚未领取的奖励。', left);
    s.of.set(type, { ...fresh(me), ends: endOf(kind, me) });
    // Only when a pass follows an earlier one; at the very first start the player keeps the points
    // he has.
    if (state && points) me.of(player).set(points, 0);
    // Hero tasks of both categories open again with their pass; for the other types no rows were
    // sampled above.
    for (const { index } of rows(TplCardReward, { type })) s.claimed.delete(`${index}`);
  }
}
function claim(s: Passes, type: number, orders: readonly number[], me: Me) {
  const kind = PASSES.find((pass) => pass.type === type);
  const state = s.of.get(type);
  // An unknown type wins nothing, and orders that are not reached or already taken simply drop
  // out.
  const won = kind && state ? summed(take(kind, state, me, orders)) : [];
  if (won.length) me.of(player).win(...won);
}
/**
 * Task n+1 sets bit n+1 and bit 0 stays unused: with the first and third claimed the log is 2 + 8
 * = 10.
 */
const summaries = (group: number, { claimed }: Passes, me: Me) =>
  [1, 2].map((type) => ({
    type,
    round: 1,
    info: Object.entries(COUNTS).map(([trigger, count]) => ({ trigger: Number(trigger), num: count(me, type) })),
    bitlog: TASKS.reduce((log, _, n) => (claimed.has(`${group}/${type}/${n + 1}`) ? log + 2 ** (n + 1) : log), 0),
  }));

export const passes = stand<Passes>((me) => {
  const state: Passes = { of: new Map(), claimed: new Set() };
  // On the empty map this starts every pass, so the handlers below find a state for each type in
  // the list.
  renew(state, me);
  me.of(events);
  /** The tasks of the day, or of the week, can be done again. */
  const again = (type: number) => {
    // The second part of a key is the category. A Set may lose entries while it is walked through.
    for (const key of state.claimed) if (key.split('/')[1] === `${type}`) state.claimed.delete(key);
    // Keys of hero tasks hold no category, so the daily ones are looked up in the table; the
    // weekly ones wait for their pass to be renewed.
    if (type === TODAY) for (const { index } of rows(TplCardReward, { taskType: TODAY })) state.claimed.delete(`${index}`);
  };
  // Returns 0 when the points were given and 1 when the task is not done or was claimed before.
  const finish = (key: string, done: boolean, wealth: number, points: number) => {
    if (!done || state.claimed.has(key)) return 1;
    state.claimed.add(key);
    me.of(player).give({ wealth, cnt: points });
    return 0;
  };
  return {
    state,
    day(s) {
      renew(s, me);
      again(TODAY);
    },
    week: () => again(WEEK),
    paid({ id }, _, s) {
      // Undoes the numbering of the goods; an id that belongs to no pass finds nothing and is
      // ignored.
      const kind = PASSES[id - GOODS];
      const pass = kind && s.of.get(kind.type);
      if (!pass) return;
      pass.npay = 1;
      // The prize is that of the current cycle: after cycle 2 is locked for type 9, paying gives
      // 207012_20.
      me.of(player).win(...(row(TblReward, { type: kind.type, grade: pass.step })?.actRwd ?? []));
    },
    sync: {
      '13.39': (s) => ({
        info: [...s.of].map(([type, { ends: nresettime, free: nawardfreelog, paid: nawardlog, ...rest }]) => ({
          type,
          nresettime,
          nawardfreelog,
          nawardlog,
          ...rest,
        })),
      }),
      '13.52': (s) => ({
        info: summaries(10, s, me),
        info2: summaries(50, s, me),
        info3: summaries(78, s, me),
        info4: summaries(82, s, me),
      }),
      '13.63': (s) => ({
        day: 1,
        tasks: rows(TplCardReward).map(({ index, enumVal, taskType }) => ({
          val1: index,
          val2: COUNTS[enumVal]?.(me, taskType) ?? 0,
          val3: Number(s.claimed.has(`${index}`)),
        })),
      }),
    },
    on: {
      '13.62': ({ type, order }, s) => claim(s, type, order, me),
      '13.51': ({ type, order, fromType }) => {
        // Progress is counted afresh here, so the message only names the task. Weekly task 1 of
        // group 50 is remembered as 50/2/1.
        const task = row(TblTimeZL, { mainid: fromType, type, taskID: order });
        if (task)
          finish(
            `${fromType}/${type}/${order}`,
            (COUNTS[task.reqType]?.(me, type) ?? 0) >= task.value,
            pointsOf[fromType] ?? 0,
            task.rwd[0]?.cnt ?? 0,
          );
      },
      '13.64': ({ index }) => {
        const task = row(TplCardReward, index);
        // A hero task names no points itself; they come from the pass of its type.
        const wealth = PASSES.find(({ type }) => type === task?.type)?.points;
        return task && wealth
          ? finish(`${index}`, (COUNTS[task.enumVal]?.(me, task.taskType) ?? 0) >= task.con, wealth, task.rwd[0]?.cnt ?? 0)
          : 1;
      },
      '13.61': ({ nType }) => {
        const wealth = PASSES.find(({ type }) => type === nType)?.points;
        // Whatever the player lacks is returned as the result, and points are given only when
        // nothing is lacking.
        const lacking = me.of(player).spend({ res: 2, cnt: 100 });
        if (wealth && !lacking) me.of(player).give({ wealth, cnt: 100 });
        return lacking;
      },
      '13.65': ({ type }, s) => {
        const pass = s.of.get(9);
        // The choice can be made once in each run; a renewed pass starts with lock 0 again.
        if (!pass || pass.lock) return 1;
        // The type in this message is the chosen cycle. As step it decides which levels can be
        // claimed and which prize a payment brings.
        set(pass, { lock: 1, step: type });
        return 0;
      },
    },
  };
});
export const samplePoints = (me: Player) => {
  // 350 points reach levels 1 to 3, which need 100, 200 and 300. Passes that count days have no
  // points to set.
  for (const { points } of PASSES) if (points) me.set(points, 350);
};
testing('充值', {
  name: '战令积分',
  notice: '输入积分，所有战令同时增加',
  run: (input, me) => {
    // Input that is not a number, or is 0, counts as 300.
    for (const { points } of PASSES) if (points) me.of(player).give({ wealth: points, cnt: Number(input) || 300 });
  },
});
