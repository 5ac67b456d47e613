// First payments and growing heroes on the stand-in.
import { TblCard, TblQuanju, TplDayCharge, TplGrowthGift, TplLuxuryCharge, TplReCharge } from '#gen/tables';
import { BitUtils, DAY, row, rows, set, summed } from '#kit';
import { type Me, stand } from '#stand/feature';
import { mails } from '#stand/mails';
import { figure } from '#stand/models';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { heroId, heroItem } from '#stand/rows/heroes';

/**
 * Success code in the answers to '13.44' and '13.42'; '13.45' answers with a plain 0 instead.
 */
const DONE = 1;
const GROWTH = 400;
/**
 * In premium currency, one entry for each pack. The place in this list ties together `packs`, the
 * `type` of the rows (place + 1) and the lookup in '13.42', so the order matters.
 */
const NEED = [60, 980, 3280];
/** Who stands in the window, and comes on the first day. */
const SHOWN = [heroId(2003, 5), heroId(4001, 5), heroId(4001, 5)];
// Thresholds and rewards depend on the gear alone, not on `type` or `time`. Ids stay distinct
// because a gear is below 10 and a time below 100: type 1, time 13, gear 4 gives 1134.
sample(
  TplDayCharge,
  ...[...upTo(14).map((n) => [1, n - 1]), ...upTo(7).map((n) => [2, n - 1])].flatMap(([type = 1, time = 0]) =>
    [60, 300, 980, 1980].map((yb, gear) => ({
      id: type * 1000 + time * 10 + gear + 1,
      type,
      time,
      gear: gear + 1,
      yb,
      rwds: `701002_${yb}|400101_${5 * (gear + 1)}|207012_${gear + 1}`,
    })),
  ),
);
// The hero is part of the first day's reward only. The second pack on its third day has id 13 and
// brings 60 of item 400101.
sample(
  TplLuxuryCharge,
  ...NEED.flatMap((yb, n) =>
    [1, 2, 3].map((days) => ({
      id: n * 10 + days,
      type: n + 1,
      days,
      yb,
      desc2: `价值{c:b93434 ${1880 * (n + 1)}元宝}`,
      desc3: '首次充值，{c:b93434 连续三天}领取豪礼',
      rwds: `${days === 1 ? `${heroItem(SHOWN[n]!)}_1|` : ''}400101_${10 * days * (n + 1)}|207012_${5 * days}`,
    })),
  ),
);
figure(100151, { name: '赵云', size: 0.9 });
figure(102451, { name: '吕布', size: 0.9 });
/**
 * The place of a series here is also its place in `State.growth` and sets its block of ten
 * recharge ids.
 */
const SERIES = [2009, 2008, 2007, 2006, 2005];
// Here `at` counts from 0, so the second series (n = 1) at star 5 gets subIdx 3 and recharge id
// 412.
for (const [n, serType] of SERIES.entries())
  sample(
    TplGrowthGift,
    ...[3, 4, 5, 6, 7].map((star, at) => ({
      index: (n + 1) * 100 + at,
      serType,
      subIdx: at + 1,
      desc: at ? '英雄达到' : '{c:b93434 招募}该英雄即可领取',
      star,
      heroId: heroId(serType, star),
      sPrice: `￥${6 * (at + 1)}`,
      freeReward: `400101_${5 * (at + 1)}`,
      payReward: `701002_${200 * (at + 1)}|207012_${at + 1}`,
      nrechargeid: GROWTH + 10 * n + at,
    })),
  );
// These ids must equal the `nrechargeid` of the gifts, or `paid` would not find what was bought.
// Here `at` counts from 1, hence the `- 1`: id 404 costs 30 and belongs to the fifth gift of the
// first series.
sample(
  TplReCharge,
  ...SERIES.flatMap((_, n) => upTo(5).map((at) => ({ id: GROWTH + 10 * n + at - 1, name: `￥${6 * at}`, needMoney: 6 * at }))),
);

sample(TblQuanju, { id: 600, value: 15, desc: '豪华首充在此前一任务弹出' });

interface State {
  daily: number;
  /** What was paid today, in premium currency: the player's own count has begun anew by midnight. */
  today: number;
  /**
   * `since` is 0 until the pack has begun; `log` holds one bit for each day claimed.
   */
  packs: { since: number; log: number }[];
  /**
   * Two bit sets for each series, with the gift's `subIdx` as the bit number.
   */
  growth: { free: number; paid: number }[];
  /** When the growth gifts end. */
  ends: number;
}
/** How far the best hero of a series has come. */
const reached = (serType: number, me: Me) => {
  // The 0 keeps the result at "no gift reached" when no hero of the series is owned; `Math.max` of
  // nothing would be -Infinity.
  const best = Math.max(
    0,
    ...me
      .of(player)
      .heroes.map(({ cardid }) => row(TblCard, { id: cardid }))
      .flatMap((tpl) => (tpl?.sign === serType ? tpl.star : [])),
  );
  // Stars 3 to 7 go with subIdx 1 to 5, so the count is also the highest subIdx reached: a best
  // hero of 4 stars gives 2. The claim in '13.45' relies on this.
  return rows(TplGrowthGift, { serType }).filter(({ star }) => star <= best).length;
};
/**
 * Counts spans of a full day from the moment the pack began, not midnights passed: a day and a
 * half after `since` it is day 2. A pack that has not begun is on day 0, which is below every
 * claimable day.
 */
const daysOf = ({ since }: State['packs'][number], me: Me) => (since ? 1 + Math.floor((me.now - since) / DAY) : 0);
export const firsts = stand<State>((me) => {
  const state: State = {
    daily: 0,
    today: 0,
    packs: NEED.map(() => ({ since: 0, log: 0 })),
    growth: SERIES.map(() => ({ free: 0, paid: 0 })),
    ends: me.now + 30 * DAY,
  };
  // A function rather than a value, so that `daily` is read when the fact is asked for, after
  // later claims have changed it.
  me.of(player).facts.push(() => ({ dailychargelog: state.daily }));
  return {
    state,
    day(s) {
      // Must run before the reset below, which wipes both the amount and the claimed bits it
      // compares. With 360 paid and gear 1 claimed, only gear 2 (300) is left over.
      const forgotten = rows(TplDayCharge, { type: 1, time: 0 }).filter(({ gear, yb }) => yb <= s.today && !BitUtils.getBit(s.daily, gear));
      if (forgotten.length)
        me.of(mails).send('每日首充', '您昨日的首充奖励尚未领取，现通过邮件补发。', summed(forgotten.flatMap(({ rwds }) => rwds)));
      set(s, { daily: 0, today: 0 });
      // Comes after the reset, so that `dailychargelog` is already 0 when it is told.
      me.of(player).tellBase();
    },
    paid({ id, needMoney }, _, s) {
      // Each payment counts towards the day, also one that buys no growth gift. One unit of money
      // is 10 of premium currency.
      s.today += 10 * needMoney;
      const tpl = row(TplGrowthGift, { nrechargeid: id });
      const one = tpl && s.growth[SERIES.indexOf(tpl.serType)];
      // Payments for anything but a growth gift end here.
      if (!one) return;
      one.paid = BitUtils.setBit(one.paid, tpl.subIdx, 1);
      me.of(player).win(...tpl.payReward);
    },
    sync: {
      '13.43': ({ packs }) => ({
        infos: packs.map((pack, n) => {
          const { paid } = me.of(player);
          // The pack begins when this message is first built after the total is reached, and
          // `!pack.since` keeps later syncs from starting it again. Until then '13.42' refuses
          // each of its days.
          if (paid >= NEED[n]! && !pack.since) pack.since = me.now;
          return { realyb: paid, needyb: NEED[n]!, logindays: daysOf(pack, me), bitlog: pack.log };
        }),
      }),
      '13.46': ({ growth, ends: endtime }) => ({
        infos: growth.map(({ free, paid }, n) => ({
          heroid: SERIES[n]!,
          nmaxorder: reached(SERIES[n]!, me),
          bitlog: free,
          bitlogrecharge: paid,
          endtime,
        })),
      }),
    },
    on: {
      '13.44': ({ index: gear }, s) => {
        // Only the gear is given, which is enough: all rows sampled above for one gear share the
        // same threshold and rewards.
        const tpl = row(TplDayCharge, { gear });
        if (!tpl || me.of(player).paidToday < tpl.yb || BitUtils.getBit(s.daily, gear)) return 2;
        s.daily = BitUtils.setBit(s.daily, gear, 1);
        me.of(player).win(...tpl.rwds);
        return { code: DONE, parm1: s.daily };
      },
      '13.42': ({ needyb, logindays: day }, s) => {
        const n = NEED.indexOf(needyb);
        const pack = s.packs[n];
        // An unknown `needyb` gives place -1 and so no pack. A day that has passed can still be
        // claimed later, as only days ahead are refused.
        if (!pack || daysOf(pack, me) < day || BitUtils.getBit(pack.log, day)) return 2;
        pack.log = BitUtils.setBit(pack.log, day, 1);
        me.of(player).win(...(row(TplLuxuryCharge, { type: n + 1, days: day })?.rwds ?? []));
        return { code: DONE, parm1: pack.log, parm2: needyb };
      },
      '13.45': ({ heroid }, s) => {
        // `heroid` is the id for one series at one star, so it names a single gift and not just a
        // series.
        const tpl = row(TplGrowthGift, { heroId: heroid });
        const one = tpl && s.growth[SERIES.indexOf(tpl.serType)];
        if (!one || reached(tpl.serType, me) < tpl.subIdx || BitUtils.getBit(one.free, tpl.subIdx)) return 2;
        one.free = BitUtils.setBit(one.free, tpl.subIdx, 1);
        me.of(player).win(...tpl.freeReward);
        return 0;
      },
    },
  };
});
