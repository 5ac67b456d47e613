// Welfare on the stand-in: cards and funds pay out, days with a payment count, meals have their hours, and yesterday left something.
import {
  BaoziEXE,
  TblAutoHunting,
  TblFund,
  TblHuntRwd,
  TblQuanju,
  TplActivityMain,
  TplActivitySub,
  TplDailyIns,
  TplIndulgence,
  TplMonCard,
  TplMonthCard,
  Tplpagecontrol,
  TplReCharge,
  TplResRecovery,
  TplWealLeap,
} from '#gen/tables';
import { BitUtils, DAY, row, rows, set, timeOfDay, WealthDefine } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, openEvents } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { seasonings } from '#stand/seasoned';
import { Tabs } from './tabs.ts';

const WEEK_CARD = 341;
const MONTH_CARD = 342;
/**
 * Base of the goods ids of the funds: base + 10 * grade + type gives 361 to 374. The monthly funds
 * start from their own base and use 391, 392, 396 and 397, so the ranges do not meet.
 */
const FUNDS = 350;
const MONTH_FUNDS = 390;
const FUND_DAYS = 30;
// Puts the same constant into the table that follow uses to end a monthly fund, so both sides
// agree on the length.
sample(TblQuanju, { id: 402, value: FUND_DAYS, desc: '月卡基金天数' });
/** A piece of ore costs so much in the shop. */
const ORE = 18;
const TABS = [Tabs.cards, Tabs.funds, Tabs.monthFunds, Tabs.leap, Tabs.baozi, Tabs.code];
sample(
  Tplpagecontrol,
  ...TABS.map((id, order) => ({ id, type: 1, order, level: id === Tabs.monthFunds ? 30 : 1 })),
  // of the funds after the first
  { id: 9, type: 1, order: 9, level: 50 },
  { id: 10, type: 1, order: 10, level: 1 },
);
// The charge types 3 and 2 are what the card view looks up to find the goods for its two bought
// cards.
sample(
  TplReCharge,
  { id: WEEK_CARD, name: '￥18', needMoney: 18, chargeType: 3 },
  { id: MONTH_CARD, name: '￥30', needMoney: 30, chargeType: 2 },
);
/** Type, activation, name, days, premium currency a day: who buys a card again gets a better one. */
const CARDS = [
  [3, 1, '周卡', 7, 60],
  [3, 2, '高级周卡', 7, 80],
  [2, 1, '月卡', 30, 100],
  [2, 2, '高级月卡', 30, 130],
] as const;
// Both tiers of a type share one goods id, so the purchase count decides which tier a payment
// brings. The total is three days' worth at once plus the daily part: for 60 a day over 7 days,
// 180 + 420 = 600.
sample(
  TplMonthCard,
  ...CARDS.map(([type, times, name, days, yb], n) => ({
    id: n + 1,
    type,
    times,
    name,
    days,
    ybShow: `701002_${yb}|701001_${1000 * yb}`,
    ybTotal: `701002_${yb * (days + 3)}`,
    rwds: `701002_${3 * yb}`,
    rechargeId: type === 3 ? WEEK_CARD : MONTH_CARD,
  })),
);
// their money stands in tenths there
sample(
  TplMonCard,
  { id: 1, type: 1, money: 300, days: 30, name: '特权小卡', rwds: '701002_50' },
  { id: 2, type: 2, money: 980, days: 30, name: '特权大卡', rwds: '701002_150|400101_2' },
);
/**
 * Keyed by fund type; the values are the requirements for grade 1, and grade 2 doubles them.
 */
const STEPS: Readonly<Record<number, readonly number[]>> = {
  1: [20, 30, 40, 50, 60, 80],
  3: [5, 10, 20, 40, 60, 100],
  4: [10000, 30000, 50000, 100000, 300000, 1000000],
};
for (const [type, steps] of Object.entries(STEPS))
  for (const grade of [1, 2]) {
    // Type 3 in grade 2 becomes 350 + 20 + 3 = 373. The payment handler finds the fund again by
    // this id, so it must differ for each pair of type and grade.
    const rechargeid = FUNDS + 10 * grade + Number(type);
    sample(TplReCharge, { id: rechargeid, name: `￥${98 * grade}`, needMoney: 98 * grade });
    sample(
      TblFund,
      ...steps.map((req, n) => ({
        index: Number(type) * 1000 + grade * 100 + n,
        type,
        grade,
        order: n + 1,
        rechargeid,
        req: req * grade,
        rwd: `701002_${200 * (n + 1)}`,
        show: '4200_0',
        desc: { 1: '等级达到&级', 3: '通关试炼塔&层', 4: '战力达到&' }[type]!.replace('&', String(req * grade)),
      })),
    );
  }
// Each type has two goods with different prices and the same yield, one at the base id + type and
// one five higher. The paid handler accepts both.
for (const type of [1, 2]) {
  sample(
    TplReCharge,
    { id: MONTH_FUNDS + type, name: `￥${68 * type}`, needMoney: 68 * type, yb: 680 * type },
    { id: MONTH_FUNDS + 5 + type, name: `￥${98 * type}`, needMoney: 98 * type, yb: 680 * type },
  );
  // Every fifth day gives ore, the others currency. For type 1 the total is 680 at once, 24 days
  // of 60 and 6 days of 5 ore at 18 each: 680 + 1440 + 540 = 2660.
  sample(
    TplIndulgence,
    ...upTo(30).map((sort) => ({
      id: type * 100 + sort,
      type,
      round: 1,
      sort,
      reward: sort % 5 ? `701002_${60 * type}` : `400101_${5 * type}`,
      disTime: 7,
      disStep: MONTH_FUNDS + type,
      chargeStep: MONTH_FUNDS + 5 + type,
      total: (680 + 24 * 60 + 30 * ORE) * type,
      immediately: 680 * type,
      backImg: `横幅${type === 1 ? '特惠' : '豪华'}基金.jpg`,
      ratelmg: `${2 * type}times`,
    })),
  );
}
// The sums 120 and 980 are tenths and appear again in follow, which decides whether a day counts.
// Change both together, or the view will promise a day that is not counted.
sample(
  TplWealLeap,
  ...[1, 2].flatMap((type) =>
    upTo(7).map((days) => ({
      id: type * 10 + days,
      round: 1,
      days,
      type,
      yb: type === 1 ? 120 : 980,
      name: `累计充值${days}天`,
      rwd: `400101_${days * type * 2}|207012_${days * type}`,
    })),
  ),
);
/**
 * Hours and minutes joined by an underscore. The meal handler parses just the hour, so a start
 * with minutes would no longer match its request.
 */
const MEALS = [
  ['7_0', '10_0'],
  ['11_0', '14_0'],
  ['17_0', '20_0'],
] as const;
sample(
  BaoziEXE,
  ...MEALS.map(([begainTime, endTime], n) => ({ index: n + 1, begainTime, endTime, GetAgainCost: 20, rwd: '701002_30|206001_2' })),
);
const STAGE = 5;
const INSTANCE = { type: 1, diff: 2 };
/** What was missed: which table tells what it would have brought, and where there. */
const MODES = [
  { type: 10, deed: Deed.Divine, name: '命格占卜', brings: () => row(TplResRecovery, { recoveryType: 10 })?.recoveryReward },
  {
    type: 9,
    deed: Deed.Quick,
    name: '快速战斗',
    table: TblAutoHunting.table,
    nParm1: STAGE,
    brings: () => row(TblHuntRwd, row(TblAutoHunting, STAGE)?.prevPrize ?? 0)?.prevPrize,
  },
  {
    type: 1,
    deed: Deed.Instance,
    name: '日常副本_铜钱副本',
    table: TplDailyIns.table,
    nParm1: INSTANCE.type,
    nParm2: INSTANCE.diff,
    brings: () => row(TplDailyIns, INSTANCE)?.rwd,
  },
];
// A mode without a table of its own gets the name '0' and carries its reward in this very row,
// which is where its brings function reads it.
sample(
  TplResRecovery,
  ...MODES.map(({ type: recoveryType, name, table: recoveryItemTpl = '0' }, n) => ({
    index: n + 1,
    recoveryType,
    name,
    ybConsume: 30 * (n + 1),
    recoveryItemTpl,
    recoveryReward: recoveryType === 10 ? '400107_1' : '0',
  })),
);

sample(TplActivityMain, { mainID: 101, type: 1, subType: 1, name: '升级有礼', btnRes: 'fun_好礼.png' });
sample(
  TplActivitySub,
  ...[30, 40, 50, 60].map((param1, i) => ({
    id: 10100 + i,
    mainID: 101,
    subID: i + 1,
    param1,
    desc: `等级达到${param1}级`,
    rwd0: `701002:${100 * (i + 1)}|400101:${5 * (i + 1)}`,
  })),
);
// The progress of this activity is the player's level, and its steps are the 30 to 60 in param1
// above. The keys of left match the subIDs.
openEvents({ 101: { count: (me) => me.of(player).amount(WealthDefine.WT_DENGJI), left: { 1: 9, 2: 12, 3: 5, 4: 5 }, days: 2 } });

interface State {
  /** When each card ends, and how often it was bought. */
  cards: Map<number, { ends: number; times: number }>;
  /**
   * Shared by both kinds of cards: bought ones go in under their type, 2 or 3, and earned ones
   * under 10 + type, 11 or 12. Without the offset, type 2 of both kinds would collide.
   */
  cardsTaken: Set<number>;
  /**
   * When an earned card became active. No entry means that it is inactive.
   */
  since: Map<number, number>;
  /** What was paid before a card that came with it has ended. */
  counted: Map<number, number>;
  /** Claimed lines of the funds that were bought. */
  funds: Map<string, number>;
  /**
   * The start of the fund, and claimed days as bits with the day as index.
   */
  monthFunds: Map<number, { began: number; got: number }>;
  /**
   * The first entry is for type 1. The today mark keeps a day from being counted twice.
   */
  leaps: { days: number; today: boolean; got: number }[];
  meals: number[];
  /** How often something was missed yesterday, and how much of that was not made good yet. */
  missed: Map<number, { all: number; left: number }>;
}
/** So often each can be done on a day. */
const RUNS = 3;
/**
 * With 3 runs a day, one done leaves 2 missed; doing more than 3 leaves 0 rather than a negative
 * number.
 */
const missedAfter = (done: number) => ({ all: Math.max(0, RUNS - done), left: Math.max(0, RUNS - done) });
const cardOf = (type: number, times: number) => rows(TplMonthCard, { type }).findLast((card) => card.times <= times);
const EARNED = [1, 2];
const moneyOf = (type: number) => row(TplMonCard, type)?.money ?? 0;
/**
 * The first 24 hours are day 1, so the count starts at 1 and steps at the hour of the start, not
 * at midnight.
 */
const daysSince = (began: number, me: Me) => 1 + Math.floor((me.now - began) / DAY);
/** What was paid makes cards active, and days count. */
const follow = (s: State, me: Me) => {
  const { money, paidToday } = me.of(player);
  for (const type of EARNED) {
    const { days = 0 } = row(TplMonCard, type) ?? {};
    // An inactive card falls back to now, which is day 1, and so does not expire. A card of 30
    // days ends on day 31, and the money paid by then is noted as used up.
    if (daysSince(s.since.get(type) ?? me.now, me) > days) {
      s.since.delete(type);
      s.counted.set(type, money);
    }
    // Runs after the expiry above, so a card that has just ended measures from zero again and
    // needs its full sum anew: after 300 are noted, the small card returns at 600.
    if (money - (s.counted.get(type) ?? 0) >= moneyOf(type) && !s.since.has(type)) s.since.set(type, me.now);
  }
  // Removing the entry being visited does not disturb the iteration of a Map.
  for (const [type, { began }] of s.monthFunds) if (daysSince(began, me) > FUND_DAYS) s.monthFunds.delete(type);
  for (const [n, leap] of s.leaps.entries())
    if (!leap.today && paidToday >= [120, 980][n]!) set(leap, { today: true, days: leap.days + 1 });
};
export const welfare = stand<State>((me) => {
  // Asked for its effect on the order of features; the result is not used.
  me.of(events);
  me.of(deeds); // they end their day before this begins the next one
  return {
    state: {
      cards: new Map(),
      cardsTaken: new Set(),
      since: new Map(),
      counted: new Map(),
      funds: new Map(),
      monthFunds: new Map(),
      meals: [],
      leaps: [1, 2].map(() => ({ days: 0, today: false, got: 0 })),
      missed: new Map(),
    },
    day(s) {
      s.cardsTaken.clear();
      s.meals = [];
      // Yesterday's count replaces what was left from the day before, so attempts that were not
      // recovered in time lapse.
      for (const { type, deed } of MODES) s.missed.set(type, missedAfter(me.of(deeds).yesterday(deed)));
      for (const leap of s.leaps) leap.today = false;
    },
    paid({ id }, _, s) {
      // Goods that are no card give kind 0, for which there is no table row, so tpl stays
      // undefined and the card branch is skipped.
      const kind = row(TplMonthCard, { rechargeId: id })?.type ?? 0;
      const { ends = 0, times = 0 } = s.cards.get(kind) ?? {};
      const tpl = cardOf(kind, times + 1);
      const fund = row(TblFund, { rechargeid: id });
      const month = [1, 2].find((type) => [MONTH_FUNDS + type, MONTH_FUNDS + 5 + type].includes(id));
      if (tpl) {
        // A renewal is added to the later of now and the present end, so no days are lost: with 3
        // days left, a card of 7 days runs for 10. After it has lapsed, it starts from now.
        s.cards.set(kind, { ends: Math.max(me.now, ends) + tpl.days * DAY, times: times + 1 });
        me.of(player).win(...tpl.rwds);
      }
      // A log of 0 marks a fund as bought with nothing claimed; a missing key means not bought.
      // Claims below depend on this difference.
      if (fund) s.funds.set(`${fund.type}/${fund.grade}`, 0);
      if (month) s.monthFunds.set(month, { began: me.now, got: 0 });
    },
    sync: {
      '13.21': ({ cards, cardsTaken }) => ({
        info: [...cards].map(([monthcardtype, { ends, times }]) => ({
          monthcardtype,
          left: Math.max(0, Math.ceil((ends - me.now) / DAY)),
          todayget: cardsTaken.has(monthcardtype),
          times,
          totaltimes: times,
        })),
      }),
      '13.55': (s) => {
        // The one call of follow. It also ends monthly funds and counts paid days, so the state
        // that '28.90' and '13.22' report moves on when this message is built.
        follow(s, me);
        return {
          infos: EARNED.map((cardtype) => ({
            cardtype,
            cardflag: (s.cardsTaken.has(10 + cardtype) ? 1 : 0) + (s.since.has(cardtype) ? 0 : 2),
            prizegotdayindex: s.since.has(cardtype) ? daysSince(s.since.get(cardtype) ?? 0, me) - 1 : 0,
            rechargeyb: 10 * (me.of(player).money - (s.counted.get(cardtype) ?? 0)),
          })),
        };
      },
      '13.33': ({ funds }) => ({
        info: [...funds].map(([key, nawardlog]) => {
          const [type = 0, step = 0] = key.split('/').map(Number);
          return { type, step, nawardlog };
        }),
      }),
      '28.90': ({ monthFunds }) => ({
        infos: [...monthFunds].map(([type, { began, got }]) => ({
          type,
          ver: 1,
          getdays: got,
          durtime: FUND_DAYS,
          starttime: began,
          days: daysSince(began, me),
        })),
        infosver: [1, 2].map((type) => ({ type, ver: 1 })),
        ntime: DAY * ((daysSince(me.who.zone.opened, me) - 1) % FUND_DAYS),
      }),
      '13.22': ({ leaps }) => ({ infos: leaps.map(({ days, got }) => ({ ntimes: days, nawardlog: got, nround: 1 })) }),
      '28.153': ({ meals }) => ({ gotaward: meals, freetimeinfos: meals.length ? [{ addtype: 1, addnum: meals.length }] : [] }),
      '2.124': ({ missed }) => ({
        infos: MODES.map(({ type, nParm1 = 0, nParm2 = 0 }) => {
          // The message wants the number already recovered, not the number open: 3 missed with 2
          // left are sent as 3 and 1.
          const { all = 0, left = 0 } = missed.get(type) ?? {};
          return { nType: type, nTotal: all, nNum: all - left, nParm1, nParm2 };
        }),
      }),
    },
    on: {
      '13.20': ({ type }, s) => {
        const { ends = 0, times = 1 } = s.cards.get(type) ?? {};
        // Answers 1 for a second claim on the same day, for an ended card and for one that was
        // never bought, where ends falls back to 0.
        if (s.cardsTaken.has(type) || ends <= me.now) return 1;
        s.cardsTaken.add(type);
        me.of(player).win(...(cardOf(type, times)?.ybShow ?? []));
        return 0;
      },
      '13.54': ({ cardtype }, s) => {
        if (s.cardsTaken.has(10 + cardtype) || !s.since.has(cardtype)) return 1;
        s.cardsTaken.add(10 + cardtype);
        me.of(player).win(...(row(TplMonCard, cardtype)?.rwds ?? []));
        return 0;
      },
      '13.32': ({ type, step, order }, s) => {
        const key = `${type}/${step}`;
        // Compared with undefined further down, because a freshly bought fund has the log 0, which
        // is falsy as well.
        const log = s.funds.get(key);
        const tpl = row(TblFund, { type, grade: step, order });
        if (log === undefined || !tpl || BitUtils.getBit(log, order)) return 1;
        s.funds.set(key, BitUtils.setBit(log, order, 1));
        me.of(player).win(...tpl.rwd);
        return 0;
      },
      '28.89': ({ type, ver, order }, s, push) => {
        const fund = s.monthFunds.get(type);
        // Here 5 is the code for success; 1 is not bought, 2 a day not reached yet, 3 already
        // claimed. On day 4 a request for day 5 gets 2. The answer is pushed as a message in all
        // cases, and just 5 goes on to the reward.
        const errcode = !fund ? 1 : daysSince(fund.began, me) < order ? 2 : BitUtils.getBit(fund.got, order) ? 3 : 5;
        push('28.89', { type, ver, order, errcode });
        if (!fund || errcode !== 5) return;
        fund.got = BitUtils.setBit(fund.got, order, 1);
        me.of(player).win(...(row(TplIndulgence, { type, sort: order })?.reward ?? []));
      },
      '13.23': ({ ntype }, s) => {
        const leap = s.leaps[ntype - 1];
        // One request pays out all reached days that are still open: with 3 days counted and day 1
        // claimed, days 2 and 3 are paid together. An unknown type leaves the list empty, so the
        // loop is not entered and the answer is 1.
        const due = upTo(leap?.days ?? 0).filter((day) => !BitUtils.getBit(leap!.got, day));
        for (const days of due) {
          leap!.got = BitUtils.setBit(leap!.got, days, 1);
          me.of(player).win(...(row(TplWealLeap, { type: ntype, days })?.rwd ?? []));
        }
        return due.length ? 0 : 1;
      },
      '28.152': ({ awardbegintime }, s) => {
        // Meals are known by their start in seconds: '7_0' parses to 7, as parseInt stops at the
        // underscore, and gives 25200.
        const n = MEALS.findIndex(([from]) => Number.parseInt(from, 10) * 3600 === awardbegintime);
        const now = timeOfDay(me.now);
        const ends = Number.parseInt(MEALS[n]?.[1] ?? '0', 10) * 3600;
        if (n < 0 || now < awardbegintime) return 1;
        if (s.meals.includes(n + 1)) return 3;
        // Comes after the check for a meal already eaten, so a repeated request costs nothing.
        // Within the hours the meal is free; past the end it costs 20, and a shortage is returned
        // as the answer.
        const lacking = now > ends ? me.of(player).spend({ res: 2, cnt: 20 }) : 0;
        if (lacking) return lacking;
        s.meals = [...s.meals, n + 1];
        me.of(player).win(...(row(BaoziEXE, n + 1)?.rwd ?? []));
        return 0;
      },
      '2.125': ({ nType, bYb }, s) => {
        const tpl = row(TplResRecovery, { recoveryType: nType });
        const missed = s.missed.get(nType);
        // Just asks whether the price can be met. The money is taken after the row and the open
        // attempts are checked, so a refused request does not charge the player.
        const lacking = bYb ? me.of(player).lacks({ res: 2, cnt: tpl?.ybConsume ?? 0 }) : 0;
        if (!tpl || !missed?.left || lacking) return lacking || 1;
        if (bYb) me.of(player).spend({ res: 2, cnt: tpl.ybConsume });
        missed.left--;
        const prizes = MODES.find(({ type }) => type === nType)?.brings() ?? [];
        // A paid recovery gives the full amount, a free one half rounded down: 5 becomes 2, and
        // single items are left out.
        me.of(player).win(...prizes.flatMap(({ id, cnt }) => (bYb || cnt > 1 ? { id, cnt: bYb ? cnt : Math.floor(cnt / 2) } : [])));
        return 0;
      },
    },
  };
});
/** Whoever has played for long has missed something yesterday; on his first day nobody has. */
seasonings.push(({ me }) => {
  // Written straight into the state as if nothing had been done yesterday, which gives 3 missed
  // attempts for each mode. The next change of day overwrites it with real counts.
  const { missed } = me.of(welfare);
  for (const { type } of MODES) missed.set(type, missedAfter(0));
});
