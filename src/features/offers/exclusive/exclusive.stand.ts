// Packs of single channels on the stand-in server: three for each of the first seven days.
import { TplQQGift, TplReCharge } from '#gen/tables';
import { DAY, rows } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

const GOODS = 9800;
const PRICES = [6, 30, 68];
sample(TplReCharge, ...PRICES.map((needMoney, n) => ({ id: GOODS + n, name: `￥${needMoney}`, needMoney })));
sample(
  TplQQGift,
  ...upTo(7).flatMap((day) =>
    PRICES.map((price, n) => ({
      index: 10 * day + n,
      day: day - 1,
      name: `第${day}天礼包`,
      desc: `价值${price * 30}元宝`,
      rechargeId: GOODS + n,
      limitCnt: n ? 1 : 2,
      prize: `701002_${price * 10}|400101_${day + n}|207012_${n + 1}`,
    })),
  ),
);
/** How often each pack was bought. Goods are shared by all days: what was paid is today's. */
export const exclusivePacks = stand<Map<number, number>>((me) => ({
  state: new Map(),
  paid({ id }, _, bought) {
    const day = Math.min(6, Math.ceil((me.now - me.who.zone.opened) / DAY) - 1);
    const pack = rows(TplQQGift, { day, rechargeId: id })[0];
    if (!pack) return;
    bought.set(pack.index, 1 + (bought.get(pack.index) ?? 0));
    me.of(player).win(...pack.prize);
  },
  sync: { '28.134': (bought) => ({ zsgift: [...bought].map(([itemid, itemcount]) => ({ itemid, itemcount })) }) },
}));
