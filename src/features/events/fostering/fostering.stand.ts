// Training a soldier on the stand-in server: each day one of three, and on the last day a hero.
import { TblCard, TblItem, TblOperTip, TblQuanju, TplReCharge } from '#gen/tables';
import { DAY, row } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { sellPacks } from '#stand/sales';

const BIG = 11;
const EVENT = 1120;
const FOOD = 430_011;
const BOOK = 430_012;
const GOODS = 9990;
const DAYS = 7;
/**
 * The client reads it as the fourth part of the global value 401 below.
 */
const MOST = 120;
/** What an item of training adds. */
const ADDS = 2;
/**
 * Each code but full has its words in the table below; for 2 the client brings its own.
 */
const Refused = { full: 2, chosen: 3, notYet: 4, wrong: 5, low: 6 };
sample(
  TblItem,
  thing({ id: FOOD, name: '培养丹', quality: 4, type: 21, useFor: '提升士兵的资质' }),
  thing({ id: BOOK, name: '练兵心得', quality: 3, type: 21, useFor: '士兵训练的成果' }),
);
sample(TblQuanju, { id: 401, value: 0, strValue: `0_0_0_${MOST}` });
// One product for each day, 9989 down to 9983, so that a payment can be traced to the offer of its
// day.
sample(TplReCharge, ...upTo(DAYS).map((day) => ({ id: GOODS - day, name: '￥30', needMoney: 30 })));
for (const [code, desc] of Object.entries({
  0: '培养成功',
  1: '活动未开启',
  3: '已选择英雄',
  4: '活动最后一天才可培养',
  5: '该英雄不可选择',
  6: '资质不足',
}))
  sample(TblOperTip, { id: `28.156.${code}`, desc });
sellPacks({ id: GOODS + 1, money: 30, limitCnt: 5, rwd: `${FOOD}_10` }, { id: GOODS + 2, money: 98, limitCnt: 3, rwd: `${FOOD}_40` });
hold(
  { mainID: EVENT, type: BIG, subType: 138, name: '士兵养成', btnRes: 'fun_装备.png', rankID: 4 },
  upTo(DAYS).flatMap((day) =>
    [0, 200, 0].map((price, n) => ({
      param1: price,
      param2: n === 2 ? 1 : 0,
      param4Desc: n === 2 ? GOODS - day : 0,
      limitCnt: 1,
      desc: `第${day}天：三项训练，任选其一`,
      bgRes: ['基础训练', '强化训练', '名师指点'][n] ?? '',
      rwd0: `${BOOK}:${n + 1}|701001:${day}0000|400101:${2 * (n + 1)}`,
    })),
  ),
  {
    days: DAYS,
    // Days count from 0 here and lines from 1: on day 2 the offers are 7, 8 and 9. That holds as
    // long as the lines stay in order, three to a day. An unpaid offer is refused once any of the
    // day's three was taken.
    reached({ subID, param2 }, me, had) {
      const day = Math.floor((me.now - (me.of(events)[0]?.began ?? 0)) / DAY);
      const today = [1, 2, 3].map((n) => 3 * day + n);
      return today.includes(subID) && (param2 > 0 || !today.some(had)); // what was paid for comes in any case
    },
    // The offer for money has no price in currency; it is matched by its product instead.
    price: ({ param1, param2 }) => (param1 && !param2 ? { res: 2, cnt: param1 } : undefined),
    goods: ({ param4Desc }) => Number(param4Desc),
  },
);
// The number right after the training event is what the client looks for. The first line is sold
// for 100 of currency 2, and the second names the two packs for money.
hold(
  { mainID: EVENT + 1, type: BIG, subType: 139, hook: EVENT, name: '培养礼包' },
  [{ type: 1, param1: 2, param2: 100, limitCnt: 5, rwd0: `${FOOD}:2`, desc: '0' }, { desc: `${GOODS + 1}|${GOODS + 2}` }],
  { days: DAYS, reached: ({ type }) => type > 0, price: ({ param1, param2 }) => (param2 ? { res: param1, cnt: param2 } : undefined) },
);
interface Soldier {
  /** What the items of training have added. */
  fed: number;
  /** What he had of the fruits of training before. */
  before: number | undefined;
  /**
   * The id of the chosen card, 0 until then.
   */
  hero: number;
  /**
   * When the seven days are over; the last day is what lies within one DAY of it.
   */
  ends: number;
}
export const fostering = stand<Soldier>((me) => {
  me.of(events);
  // Starts at 50, and each fruit of training gained since adds 6: one gives 56, eight give 98. An
  // item fed adds 2 more, and the sum stops at 120.
  const aptitude = ({ fed, before = 0 }: Soldier) => Math.min(MOST, 50 + 6 * (me.of(player).count(BOOK) - before) + fed);
  return {
    state: { fed: 0, before: undefined, hero: 0, ends: me.now + DAYS * DAY },
    enter(s) {
      // Set on the first entry alone. Taken anew each time, it would swallow the fruits gained so
      // far and drop aptitude back.
      s.before ??= me.of(player).count(BOOK);
    },
    sync: { '28.157': (s) => ({ curzizhi: aptitude(s), choosecard: s.hero }) },
    on: {
      '28.156': ({ opttype, param1 }, s) => {
        // Comes before the rest, so a soldier who has become a hero can be neither fed nor changed
        // for another.
        if (s.hero) return Refused.chosen;
        if (s.ends - me.now > DAY) return Refused.notYet;
        if (opttype === 0) {
          if (aptitude(s) >= MOST) return Refused.full;
          // What spend gives back doubles as the answer: empty when the item was there, and just
          // then he is fed.
          const lacking = me.of(player).spend({ id: FOOD, cnt: 1 });
          if (!lacking) s.fed += ADDS;
          return lacking;
        }
        const tpl = row(TblCard, { id: param1 });
        if (tpl?.star !== 5) return Refused.wrong;
        if (tpl.zizhi > aptitude(s)) return Refused.low;
        s.hero = tpl.id;
        me.of(player).recruit(tpl.id);
        // The client finds the hero to show by this number.
        return { code: 0, parm1: tpl.id };
      },
    },
  };
});
