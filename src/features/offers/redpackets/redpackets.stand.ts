// The festival that pays money on the stand-in server: opened by a tester, and generous with what was done already.
import { TblOperTip, TblQuanju, TplQQNewYear } from '#gen/tables';
import { GlobalID, row, rows } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { type Me, stand, webCalls } from '#stand/feature';
import { testing } from '#stand/gm';
import { sample } from '#stand/pack';

const KIND = 2;
const LEAST = 579;
const MOST = 20_000;
/**
 * Ids run on from here in the order of TASKS, and `value` finds a task again by subtracting it.
 */
const FIRST = 201;
/**
 * Each number is the place of its text in the list of messages below, counted from 1.
 */
const Refused = { closed: 1, got: 2, none: 3, open: 4, little: 5 };
/**
 * Name, description, count required, reward in hundredths and the deed counted; a task without a
 * deed has a fixed value of 1.
 */
const TASKS = [
  ['登录有礼', '在活动期间登录游戏', 1, 100, undefined],
  ['招贤纳士', '招募英雄', 3, 200, Deed.Recruit],
  ['悬赏任务', '派出悬赏', 2, 300, Deed.Bounty],
] as const;
sample(TplQQNewYear, ...TASKS.map(([name, desc, reqNum, rwdRMB], n) => ({ id: FIRST + n, type: KIND, name, desc, reqNum, rwdRMB })));
sample(TblQuanju, { id: LEAST, value: 300, desc: '红包最低提现（分）' });
sample(
  TblOperTip,
  ...['活动未开启', '红包已领取', '没有此任务', '任务尚未完成', '余额不足，无法提现'].map((desc, n) => ({ id: `28.142.${n + 1}`, desc })),
);
/**
 * For the log the client reads `itemid` as the time and `itemcount` as the amount in hundredths.
 */
interface Entry {
  itemid: number;
  itemcount: number;
}
interface Festival {
  open: boolean;
  balance: number;
  paid: number;
  got: number[];
  earned: Entry[];
  payments: Entry[];
}
const value = (id: number, me: Me) => {
  const deed = TASKS[id - FIRST]?.[4];
  return deed === undefined ? 1 : me.of(deeds).ever(deed);
};
export const redPackets = stand<Festival>(() => ({
  state: { open: false, balance: 0, paid: 0, got: [], earned: [], payments: [] },
  sync: {
    '28.141': ({ open, balance, paid, got, earned, payments }, me) => ({
      isopen: open,
      rmb: balance,
      rmball: paid,
      rmblog: earned,
      rmbtxlog: payments,
      tasknum: got.length,
      task: rows(TplQQNewYear, { type: KIND }).map(({ id }) => ({ val1: id, val2: Number(got.includes(id)), val3: value(id, me) })),
    }),
  },
  on: {
    '28.142': ({ index, optype }, s, push, me) => {
      const tpl = row(TplQQNewYear, index);
      if (!s.open) return Refused.closed;
      // A payout comes with index 0, which is no task, so it has to be dealt with before the row
      // is checked.
      if (optype) {
        if (s.balance < GlobalID.getVal(LEAST)) return Refused.little;
        // Whatever exceeds the most at a time stays in the balance for another payout.
        const itemcount = Math.min(MOST, s.balance);
        s.balance -= itemcount;
        s.paid += itemcount;
        s.payments.unshift({ itemid: me.now, itemcount });
        // Carries no amount: the client shows the one it noted when it asked.
        push('28.143', {});
        return 0;
      }
      if (!tpl) return Refused.none;
      if (s.got.includes(index)) return Refused.got;
      // The login task passes with 1 of 1. With the recruiting task it brings 100 + 200 = 300,
      // just the least that is paid out.
      if (value(index, me) < tpl.reqNum) return Refused.open;
      s.got.push(index);
      s.balance += tpl.rwdRMB;
      s.earned.unshift({ itemid: me.now, itemcount: tpl.rwdRMB });
      return 0;
    },
  },
}));
// The client asks with type 2 and divides the rest by 100, so it shows 67890.
webCalls.set('getInfo/getSQgift.php', (ask) =>
  ask.get('type') === '2' ? { errcode: 0, total: 12_345, remaining_amount: 6_789_000 } : { errcode: 1 },
);
testing('活动', {
  name: '新春红包',
  notice: '开启或关闭活动',
  // Switches only `open`: balance, claims and logs outlast a closing, so a task that was claimed
  // stays claimed when the festival opens again.
  run: (_, me) => {
    const s = me.of(redPackets);
    s.open = !s.open;
  },
});
