// The shop of skins on the stand-in server: some are cheaper for a while, one has left it.
import { TplCardFeature, TplFashionShop, TplReCharge } from '#gen/tables';
import { DAY, row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

/**
 * Each offer owns two ids from here: place 4 has 9708 for the full price and 9709 for the lower
 * one.
 */
const GOODS = 9700;
/** Skin, price, price for a while, days of the sale. */
const OFFERS = [
  [2001001, 128, 68, 0],
  [2003001, 198, 0, 7],
  [2003002, 30, 0, 0],
  [1002001, 128, 0, 0],
  [1003001, 198, 128, 7],
  [3001001, 128, 98, 7],
  [3002001, 328, 0, 0],
  [4001001, 198, 128, 0],
  [4002001, 328, 0, 7],
  [5001001, 198, 0, 0],
  [5002001, 128, 98, 0],
  [6001001, 198, 0, 0],
  [6002001, 128, 0, 7],
  [7001001, 328, 198, 0],
  [7002001, 198, 0, 0],
  [4002002, 30, 0, 0],
] as const;
// A lower price of 0 spreads nothing, so such an offer gets no discount fields at all.
sample(
  TplFashionShop,
  ...OFFERS.map(([fashionID, price, cheap, days], n) => ({
    id: n + 1,
    fashionID,
    belong: Math.floor(fashionID / 1_000_000) - 1, // heroes are numbered by their camps, from 1
    limitT: 1,
    duraT: days * DAY,
    rwd: '701002_1280',
    bgRes: n % 4 ? '0' : '时装底图.jpg',
    advRes: n % 4 ? '0' : 'title_华服',
    origPrice: `￥${price}`,
    origGoodsID: GOODS + 2 * n,
    ...(cheap && { discPrice: `￥${cheap}`, discGoodsID: GOODS + 2 * n + 1, discDuraT: 3 * DAY }),
  })),
);
// Place i in the pair is 0 for the full price and 1 for the lower, which matches the ids given to
// the offers above. A price of 0 makes no goods.
sample(
  TplReCharge,
  ...OFFERS.flatMap(([, price, cheap], n) =>
    [price, cheap].flatMap((needMoney, i) => (needMoney ? { id: GOODS + 2 * n + i, name: `￥${needMoney}`, needMoney } : [])),
  ),
);
/**
 * The last offer is left out, so the client finds no ins for it and shows it as gone. Both times
 * are set for the rest, but the client heeds them only where duraT or discDuraT is above 0.
 */
const begun = (me: Me) =>
  OFFERS.slice(0, -1).map((_, n) => ({ id: n + 1, buys: 0, endtime: me.now + 7 * DAY, disctime: me.now + 3 * DAY }));

export const fashionShop = stand<ReturnType<typeof begun>>((me) => ({
  state: begun(me),
  sync: { '4.200': (offers) => ({ infos: offers }) },
  paid({ id }, _, offers) {
    // Both ids of a pair lead to one offer: 9709 gives 4.5, rounded down to 4. An id outside the
    // range finds no offer and changes nothing.
    const n = Math.floor((id - GOODS) / 2);
    const offer = offers[n];
    const tpl = row(TplFashionShop, { id: n + 1 });
    const skin = tpl && row(TplCardFeature, tpl.fashionID);
    if (!offer || !skin) return;
    offer.buys++;
    me.of(player).win({ id: skin.itemID, cnt: 1 }, ...tpl.rwd);
  },
}));
