// Week passes on the stand-in server: one kind runs, with a small pass, a large one, and a pack.
import { TplReCharge, TplWeekPass } from '#gen/tables';
import { ActivityDefine, BitUtils, dayOf, row, rows } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

const PERIOD = 1;
const WEEK = 7;
const GOODS = 9860;
const PRICES = [30, 98, 68];
sample(TplReCharge, ...PRICES.map((needMoney, n) => ({ id: GOODS + n, name: `￥${needMoney}`, needMoney })));
/** A piece of ore costs so much in the shop. */
const ORE = 18;
/** What comes at once is worth so much, and so much more than its price. */
const worth = (price: number, ore: number) => `${10 * price + ORE * ore}|${Math.round(100 + (10 * ORE * ore) / price)}%`;
sample(
  TplWeekPass,
  ...PRICES.flatMap((price, n) =>
    upTo(n === 2 ? 1 : WEEK).map((day) => ({
      id: 100 * (n + 1) + day,
      type: n + 1,
      version: PERIOD,
      day,
      rechargeID: GOODS + n,
      icon: worth(price, 5 * (n + 1)),
      actRwd: `701002_${price * 10}|400101_${5 * (n + 1)}`,
      dayRwd: `${day % 2 ? 400_101 : 207_012}_${day * (n + 1)}`,
    })),
  ),
);
hold({ mainID: 1300, type: ActivityDefine.AD_WEEKBOOK, subType: 1, name: '符文周卡' }, [{ param3: PERIOD }], {
  days: 14,
  reached: () => false,
});

/** By type: when it was bought, and the days that were claimed. */
export const weekPasses = stand<Map<number, { begintime: number; days: number }>>((me) => {
  me.of(events);
  return {
    state: new Map(),
    paid({ id }, _, bought) {
      const tpl = row(TplWeekPass, { rechargeID: id });
      if (!tpl || bought.has(tpl.type)) return;
      bought.set(tpl.type, { begintime: me.now, days: 0 });
      me.of(player).win(...tpl.actRwd);
    },
    sync: { '13.60': (bought) => ({ infos: [...bought].map(([type, state]) => ({ type, ...state })) }) },
    on: {
      '13.59': ({ type, getday }, bought) => {
        const pass = bought.get(type);
        const tpl = rows(TplWeekPass, { type })[getday];
        if (!pass || !tpl || BitUtils.isIndexSet(pass.days, getday) || dayOf(me.now) - dayOf(pass.begintime) < getday) return 1;
        pass.days = BitUtils.setBit(pass.days, getday, 1);
        me.of(player).win(...tpl.dayRwd);
        return 0;
      },
    },
  };
});
