// The stand-in's welcome for who was away for a month: it lasts two weeks.
import { TplPlayerRegression, TplReCharge } from '#gen/tables';
import { BitUtils, DAY, row, rows, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { type Player, player } from '#stand/player';
import { sellPacks } from '#stand/sales';

const AWAY = 30;
const STAYS = 14;
const GOODS = 29_700;
const [LOGIN, GIFT, CHESTS, SHOP, PASS] = [1, 2, 3, 4, 5];
const TABS = [LOGIN, GIFT, CHESTS, SHOP, PASS];
const POINTS = 701_032;
const Refused = { unmet: 1, closed: 2, unknown: 3 };
const pictures = ['fun_签到.png', '宝箱.png', '令牌.png', '元宝.png', '旗帜.png'];
/**
 * The index joins both numbers, so the second chest is 302. Claims name a row by it, which keeps
 * rows apart while subID stays below 100.
 */
const line = (type: number, subID: number, more: object) => ({
  index: 100 * type + subID,
  type,
  subID,
  stayTime: STAYS,
  btnRes: pictures[type - 1] ?? '',
  ...more,
});
// Goods 29701 to 29707 are the paid days at 6 to 42, and 29708 at 48 is the gift pack.
sample(TplReCharge, ...upTo(8).map((n) => ({ id: GOODS + n, name: `￥${n * 6}`, needMoney: n * 6 })));
// Ids begin at 29721, clear of the goods above. The first pack has a limit of 3, the others of 1.
sellPacks(
  ...upTo(4).map((n) => ({ id: GOODS + 20 + n, money: 30 * n, limitCnt: n === 1 ? 3 : 1, rwd: `701002_${360 * n}|400101_${4 * n}` })),
);
sample(
  TplPlayerRegression,
  ...upTo(7).map((day) => line(LOGIN, day, { param1: day, rwd: `701002_${50 * day}|400101_${day}` })),
  ...upTo(7).map((day) => line(LOGIN, day + 7, { param1: day, recId: GOODS + day, rwd: `701002_${90 * day}|207012_${2 * day}` })),
  line(GIFT, 1, { recId: GOODS + 8, rwd: '701002_980|400101_20|207012_10|701001_500000' }),
  ...[20, 50, 90, 140, 200].map((param1, n) =>
    line(CHESTS, n + 1, { param1, rwd: `701002_${param1}|400101_${n + 1}`, desc: n ? '' : '701002:500|400101:15|207012:10' }),
  ),
  line(SHOP, 1, {
    desc: upTo(4)
      .map((n) => GOODS + 20 + n)
      .join('|'),
  }),
  line(PASS, 1, { param1: 100, rwd: `${POINTS}_100` }),
);

interface Welcome {
  /** Days since he was last seen. */
  away: number;
  /** When he came back; 0 if he has not been away. */
  since: number;
  /**
   * Set to 1 by a welcome and raised with each new day; the login rows are measured against it.
   */
  days: number;
  /**
   * By tab, a mask in which bit subID - 1 stands for a row that has been taken.
   */
  got: Map<number, number>;
}
/**
 * The end itself is already closed: with 14 days, the moment since + 14 * DAY no longer counts.
 */
const isOpen = ({ since }: Welcome, me: Me) => since > 0 && me.now < since + STAYS * DAY;
/**
 * Chests get 60 points a day and a tenth of what was paid today. On the first day without payment
 * that is 60, enough for the chests at 20 and 50 but not for 90. The other tabs have no counter.
 */
const counterOf = (type: number, { days }: Welcome, me: Me) =>
  type === LOGIN ? days : type === CHESTS ? 60 * days + me.of(player).paidToday / 10 : 0;

export const returning = stand<Welcome>((me) => {
  const reached = (s: Welcome, { type, subID, param1 }: TplPlayerRegression) =>
    counterOf(type, s, me) >= param1 && !BitUtils.isIndexSet(s.got.get(type) ?? 0, subID - 1);
  // A missing recId becomes NaN and a zero stays 0; both count as free. The gift, the shop and the
  // pass are ruled out by their type.
  const free = (tpl: TplPlayerRegression) => !Number(tpl.recId) && [LOGIN, CHESTS].includes(tpl.type);
  const tell = (type: number, s: Welcome) =>
    me.push('28.130', { type, starttime: s.since, value: counterOf(type, s, me), prizeone: s.got.get(type) ?? 0 });
  function take(s: Welcome, { type, subID, rwd }: TplPlayerRegression) {
    // The bit is set before tell, so that the pushed mask already holds this claim.
    s.got.set(type, BitUtils.setBit(s.got.get(type) ?? 0, subID - 1, 1));
    me.of(player).win(...rwd);
    tell(type, s);
  }
  return {
    state: { away: 0, since: 0, days: 0, got: new Map() },
    enter(s) {
      // Coming in starts the count afresh, so that a month of absence means days in a row.
      s.away = 0;
    },
    day(s) {
      s.days++;
      // Raised before it is compared: the thirtieth day without a visit brings the welcome. A
      // later absence of that length begins a new one and clears the claims.
      if (++s.away < AWAY) return;
      set(s, { away: 0, since: me.now, days: 1, got: new Map() });
    },
    paid({ id }, _, s) {
      // Searches all tabs, since the paid days and the gift pack both carry a recId.
      const tpl = rows(TplPlayerRegression).find(({ recId }) => Number(recId) === id);
      if (tpl && isOpen(s, me)) take(s, tpl);
    },
    sync: {
      '28.129': (s) => {
        const isopen = isOpen(s, me);
        return {
          isopen,
          reddot: (isopen ? TABS : []).map((subid) => ({
            subid,
            isopen,
            hasdot: rows(TplPlayerRegression, { type: subid }).some((tpl) => free(tpl) && reached(s, tpl)),
          })),
        };
      },
    },
    on: {
      '28.130': ({ type }, s) => tell(type, s),
      '28.131': ({ index }, s) => {
        const tpl = row(TplPlayerRegression, index);
        if (!isOpen(s, me)) return Refused.closed;
        if (!tpl) return Refused.unknown;
        // Has to come before the check for free rows, which would refuse the pass. The trade sets
        // no bit, so it is not counted as a claimed row.
        if (tpl.type === PASS) return me.of(player).trade([{ res: 2, cnt: tpl.param1 }], tpl.rwd);
        if (!free(tpl) || !reached(s, tpl)) return Refused.unmet;
        take(s, tpl);
        return 0;
      },
    },
  };
});
/**
 * Skips exactly as many days as a welcome needs.
 */
export const sampleReturn = ({ me }: Player) => me.nextDay(AWAY);
