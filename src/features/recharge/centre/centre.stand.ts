// The recharge centre on the stand-in: goods for money, ranks with their packs, privileges, and what is given for money paid.
import {
  DaychargeTpl,
  LB_WuShuang,
  TblOperTip,
  TblQuanju,
  TblVIP,
  TplAddLogin,
  TplChoiceness,
  TplLimitShop,
  Tplpagecontrol,
  TplReCharge,
  TplSPMall,
  TplVipGift,
} from '#gen/tables';
import { BitUtils, DAY, dayOf, GetShopVip, row, rows } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { type Player, player } from '#stand/player';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/levels';
import { periodsEnd } from './periods.ts';

/**
 * Plays the server for the recharge centre: it fills the tables with sample rows and keeps per
 * player what was bought, reached and claimed. A payment enters through paid, which records
 * first-time bonuses and single-payment goals and then lets grant hand out the goods behind the
 * recharge id. Commands under on check and change the state and answer with a code; sync turns the
 * same state into the messages the pages read; day clears what has run out.
 */
const FOREVER = -1;
/** Days after which single payments count anew. */
const PERIOD = 28;
const DONE = 1;
const TOP_UPS = [6, 30, 68, 128, 198, 328, 648];
// Ids 1 to 7 also number the bits of firsts. The payment of 30 has id 2, a yb of 300 and a
// first-time bonus of 300.
sample(
  TplReCharge,
  ...TOP_UPS.map((needMoney, n) => ({
    id: n + 1,
    name: `￥${needMoney}`,
    needMoney,
    yb: 10 * needMoney,
    resID: '元宝',
    firstCharge: 10 * needMoney,
    chargeType: 1,
    channelType: 1,
  })),
  ...[30, 128, 648].map((needMoney, n) => ({ id: 51 + n, name: `￥${needMoney}`, needMoney, resID: '宝玉', yb: needMoney, chargeType: 5 })),
);
sample(TblQuanju, { id: 306, value: 1, desc: '每日免费礼包的开服天数' });
/** From which level on a tab is there: that of the privileges, once the first of them is sold. */
const LEVELS: Readonly<Record<number, number>> = { 14: 10, 19: 30 };
// Id 17 has no tab in TABS, but MgrShopLimited reads its level for the two-week dot.
sample(Tplpagecontrol, ...[11, 12, 13, 14, 15, 16, 17, 18, 19].map((id, order) => ({ id, type: 2, order, level: LEVELS[id] ?? 1 })));
// Rank 3, for example, gets id 4 and a price of 350 beside an orig of 2000.
sample(
  TplVipGift,
  ...[0, ...upTo(15)].map((vip) => ({
    id: vip + 1,
    name: `${GetShopVip(vip)}礼包`,
    vip,
    orig: 500 + 500 * vip,
    money: 50 + 100 * vip,
    rwds: `400101_${5 + 5 * vip}|207012_${1 + vip}|701001_${1 + vip}00000`,
  })),
);
/** Privileges with the goods that stand for them. */
const PRIVILEGES = [
  [71, 1, '快战特权', '每日额外免费快速战斗{c:b93434 1}次', 30, '0_1'],
  [300, 5, '点金特权', '点石成金次数各增加1次', 68, '10_1|11_1|12_1'],
  [301, 7, '悬赏特权', '悬赏派遣更进一步，雕刻印章多一个栏位', 98, '1_1|2_1'],
  [302, 302, '献祭特权', '武神祭坛刷新次数增加，献祭更便宜', 98, '8_2|9_1'],
] as const;
// The first number is both recharge id and choiceness index; the second is the id under which the
// privilege is held. In the last row both are 302, which changes how grant treats it.
for (const [index, id, name, desc, money, privs] of PRIVILEGES) {
  sample(TplReCharge, { id: index, name: `￥${money}`, needMoney: money });
  sample(TplChoiceness, { index, type: 3, rechargeid: index, limit: 2, name, desc, rwd: '701002_300|400101_5' });
  sample(TplSPMall, { id, price: money, time: 30, desc, privs });
}
const SELECTION = [6, 12, 30].map((money, n) => ({ money, index: 11 + n, limit: n < 2 ? 1 : 3, reqVip: n < 2 ? 0 : 3 }));
sample(
  TplChoiceness,
  ...SELECTION.map(({ money, index, limit, reqVip }) => ({
    index,
    type: 1,
    rechargeid: 160 + index,
    limit,
    reqVip,
    name: `精选${money}元礼包`,
    desc: `每日限购{c:b93434 ${limit}}次`,
    rwd: `701002_${10 * money}|400101_${money}`,
  })),
  { index: 14, type: 1, rechargeid: 174, limit: 1, name: '一键购买', rwd: '400107_50', contain: '11|12|13' },
);
sample(TplReCharge, ...SELECTION.map(({ money, index }) => ({ id: 160 + index, name: `￥${money}`, needMoney: money })), {
  id: 174,
  name: '￥45',
  needMoney: 45,
});
sample(
  DaychargeTpl,
  ...[6, 30, 98, 198, 648].map((rechargeNum, n) => ({
    index: n + 1,
    daysOpen: 99999,
    rechargeNum,
    text: `今日累计充值{c:b93434 ${rechargeNum}}元`,
    rwd: `400101_${5 * (n + 1)}|207012_${n + 1}|701001_${n + 1}00000`,
  })),
);
/** Money, how often, and for how long; 0 costs nothing. */
const PACKS = [
  [1, 0, 1],
  [1, 6, 2],
  [1, 30, 2],
  [2, 0, 1],
  [2, 68, 3],
  [2, 198, 2],
  [3, 0, 1],
  [3, 328, 2],
] as const;
// A free pack takes its type as a negative id, -1 to -3, which stays unique because each type has
// a single free one. The pack for 6 stands at index 1, so its id is 81 and its reward 80 of the
// first item and 2 of the second.
sample(
  TplLimitShop,
  ...PACKS.map(([type, money, count], n) => ({
    index: n + 1,
    type,
    openTime: '0|-1',
    price: money ? `￥${money}` : '免费领取',
    nrechargeid: money ? 80 + n : -type,
    count,
    reward: `701002_${20 + 10 * money}|400101_${1 + Math.floor(money / 5)}`,
  })),
);
sample(TplReCharge, ...PACKS.flatMap(([, needMoney], n) => (needMoney ? { id: 80 + n, name: `￥${needMoney}`, needMoney } : [])));
// The version must equal the nversion sent in 28.17, or the page finds no rows.
sample(
  LB_WuShuang,
  ...[198, 328, 648].map((rmb, n) => ({
    id: n + 1,
    version: 1,
    rmb,
    cardID: heroId([2009, 2003, 4001][n]!, 5),
    desc: `单笔充值${rmb}元，即得无双豪礼`,
    rwds: `400101_${20 * (n + 1)}|207012_${10 * (n + 1)}`,
  })),
);
sample(
  TblOperTip,
  { id: `13.30.${DONE}`, desc: '购买成功' },
  { id: '13.30.2', desc: 'VIP等级不足' },
  { id: `13.34.${DONE}`, desc: '领取成功' },
);

/**
 * A privilege as held: when it ends, with 0 for no end, and how often it was bought.
 */
interface Held {
  end: number;
  times: number;
}
/**
 * Both firsts and gifts are bit fields. In single, false means reached and true means claimed; a
 * goal not yet reached has no entry.
 */
const fresh = (me: Me) => ({
  firsts: 0,
  jade: new Set<number>(),
  gifts: 0,
  /** The day on which the gift of his rank was last taken. */
  taken: 0,
  paidToday: new Set<number>(),
  privileges: new Map<number, Held>(),
  selection: new Map<number, number>(),
  packs: new Map<number, number>(),
  /** Until when those of two weeks and of a month are counted. */
  ends: periodsEnd(me.now, me.who.zone.opened),
  single: new Map<number, boolean>(),
});
type State = ReturnType<typeof fresh>;
/**
 * Hands out what a recharge id stands for. Each kind of goods is looked up independently of the
 * others, and an id that matches none of them does nothing.
 */
function grant(id: number, s: State, me: Me) {
  const privilege = PRIVILEGES.find(([index]) => index === id)?.[1];
  const selected = rows(TplChoiceness, { rechargeid: id }).find(({ type }) => type === 1);
  const packs = selected && [selected, ...selected.contain.flatMap((index) => row(TplChoiceness, index) ?? [])];
  if (privilege) {
    const { end = me.now, times = 0 } = s.privileges.get(privilege) ?? {};
    const stays = times > 0 && privilege !== id; // of those that other goods stand for
    // Buying 71 once gives 30 days; the second time end becomes 0, for good. 302 has equal ids, so
    // each purchase adds 30 days to what is left, or counts from now if it has run out.
    s.privileges.set(privilege, { end: stays ? 0 : Math.max(end, me.now) + 30 * DAY, times: times + 1 });
    me.of(player).win(...(row(TplChoiceness, id)?.rwd ?? []));
  }
  for (const pack of packs ?? []) {
    s.selection.set(pack.index, (s.selection.get(pack.index) ?? 0) + 1);
    me.of(player).win(...pack.rwd);
  }
  if (row(TplAddLogin, { rechargeid: id })) s.packs.set(id, 1);
  const limited = row(TplLimitShop, { nrechargeid: id });
  if (limited) take(limited, s, me);
}
/**
 * Counts and rewards one purchase and returns 0, or returns 2 with nothing changed once the limit
 * is reached.
 */
function take({ nrechargeid, count, reward }: TplLimitShop, { packs }: State, me: Me): number {
  const times = packs.get(nrechargeid) ?? 0;
  if (times >= count) return 2;
  packs.set(nrechargeid, times + 1);
  me.of(player).win(...reward);
  return 0;
}
/** What all running privileges of the player add to a kind. */
export function privilege(kind: number, me: Me) {
  const held = [...me.of(centre).privileges].filter(([, { end }]) => !end || end > me.now);
  return held.reduce((sum, [id]) => sum + (row(TplSPMall, id)?.privs[kind] ?? 0), 0);
}
const today = (me: Me) => dayOf(me.now);
export const centre = stand<State>((me) => {
  const state = fresh(me);
  me.of(player).facts.push(() => ({ vipdaily: Number(state.taken === today(me)) }));
  return {
    state,
    day(s) {
      s.paidToday.clear();
      s.selection.clear();
      // Clears on days 0, 28, 56 and so on since the player was born, the same grid from which
      // 28.17 reckons its reset time.
      if (Math.floor((me.now - me.who.born) / DAY) % PERIOD === 0) s.single.clear();
      // Checked against the old ends, so it must come before they are renewed below. The entries
      // follow types 1 to 3, and type 1 runs out every day.
      const over = [true, ...s.ends.map((end) => me.now >= end)];
      for (const { type, nrechargeid } of rows(TplLimitShop)) if (over[type - 1]) s.packs.delete(nrechargeid);
      s.ends = periodsEnd(me.now, me.who.zone.opened);
    },
    paid({ id, chargeType, needMoney, firstCharge }, _, s) {
      if (chargeType === 1 && !BitUtils.getBit(s.firsts, id)) {
        s.firsts = BitUtils.setBit(s.firsts, id, 1);
        me.of(player).win({ res: 2, cnt: firstCharge });
      }
      if (chargeType === 5) s.jade.add(id);
      // One payment of 328 reaches the goals of 198 and 328; smaller payments are not added up. A
      // goal that has an entry is left as it is, so a claimed one does not open again.
      for (const tpl of rows(LB_WuShuang)) if (needMoney >= tpl.rmb && !s.single.has(tpl.id)) s.single.set(tpl.id, false);
      grant(id, s, me);
    },
    sync: {
      '2.14': ({ firsts }) => ({ logs: firsts }),
      '28.19': ({ jade }) => ({ infos: [...jade].map((rechargeindex) => ({ rechargeindex, buytimes: 1 })) }),
      '13.31': ({ gifts }) => ({ vipgiftlog: gifts }),
      '28.56': ({ privileges }) => ({
        infos: [...privileges].map(([tequanmallid, { end, times }]) => ({ tequanmallid, endtime: end, totalbuytimes: times })),
      }),
      '13.35': ({ selection, privileges }) => ({
        infos: [
          ...[...selection].map(([itemid, itemcount]) => ({ itemid, itemcount })),
          ...PRIVILEGES.flatMap(([itemid, id]) => {
            const held = privileges.get(id);
            return held ? [{ itemid, endtime: held.end || FOREVER, itemcount: held.times }] : [];
          }),
        ],
      }),
      '13.36': ({ packs }) => ({ infos: [...packs].map(([nrechargeid, ntimes]) => ({ nrechargeid, ntimes })) }),
      '28.145': ({ paidToday }) => ({ infos: [...paidToday], rmb: me.of(player).paidToday / 10 }),
      '28.17': ({ single }) => ({
        infos: [...single].map(([nindex, got]) => ({ nindex, hasgot: Number(got) })),
        nversion: 1,
        nextresettime: me.who.born + PERIOD * DAY * Math.ceil((me.now + 1 - me.who.born) / (PERIOD * DAY)),
      }),
    },
    on: {
      '13.30': ({ index }, s) => {
        const gift = row(TplVipGift, index);
        const p = me.of(player);
        if (!gift || p.vip < gift.vip || BitUtils.getBit(s.gifts, index)) return 2;
        // A result other than 0 or nothing ends the command here, before a bit is set, so a failed
        // trade does not count as bought.
        const lacking = p.trade([{ res: 2, cnt: gift.money }], gift.rwds);
        if (lacking) return lacking;
        s.gifts = BitUtils.setBit(s.gifts, index, 1);
        // The two masks are numbered differently: the gift of rank 3 sets bit 4 in gifts and bit 3
        // in vipGifts.
        p.vipGifts = BitUtils.setBit(p.vipGifts, gift.vip, 1);
        return { code: DONE, parm1: s.gifts };
      },
      '13.34': (_, s) => {
        if (s.taken === today(me)) return 2;
        s.taken = today(me);
        me.of(player).win(...(row(TblVIP, me.of(player).vip)?.dailyRwd ?? []));
        return DONE;
      },
      '13.37': ({ nrechargeid }, s) => {
        const pack = row(TplLimitShop, { nrechargeid });
        // The 0 of take becomes DONE and its 2 passes through; a paid or unknown pack gets no
        // code.
        return pack && nrechargeid < 0 ? take(pack, s, me) || DONE : undefined;
      },
      '28.144': ({ index }, s) => {
        const goal = row(DaychargeTpl, index);
        // The player's paidToday counts ten for each unit of money, so 300 meets a goal of 30.
        if (!goal || me.of(player).paidToday / 10 < goal.rechargeNum) return 3;
        if (s.paidToday.has(index)) return 4;
        s.paidToday.add(index);
        me.of(player).win(...goal.rwd);
        return 0;
      },
      '28.18': ({ nindex }, s) => {
        // A goal already claimed answers 3, one not reached answers 2.
        if (s.single.get(nindex) !== false) return s.single.has(nindex) ? 3 : 2;
        s.single.set(nindex, true);
        me.of(player).win(...(row(LB_WuShuang, nindex)?.rwds ?? []));
        return 0;
      },
    },
  };
});
export const samplePaid = (me: Player) => me.pay(30);
