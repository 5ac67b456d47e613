// Shops with goods that are drawn: two departments, one of which has free refreshes that come back.
import { TblOperTip, TplRandShop, TplRandShopPack, TplTurnTablePre } from '#gen/tables';
import { row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

/**
 * Nine places are drawn out of fourteen goods, so one draw of neighbouring goods cannot hold the
 * same item twice.
 */
const SLOTS = 9;
const PACK = 1;
/** The same goods for less: each fourth place sells them so. */
const SALE = 2;
/**
 * Tenths of the full price: goods at 120 cost 96 in the `SALE` pack, and the slot's 8000 becomes a
 * discount of 8 once the client has divided it by 1000.
 */
const SALE_TENTHS = 8;
/**
 * Places count from 1 here, whereas `itemindex` counts from 0, so the first place on sale is index
 * 3.
 */
const onSale = (place: number) => place % 4 === 0;
const YB = 2;
/** Item, count, price. */
const GOODS = [
  [400101, 5, 120],
  [400102, 5, 140],
  [400103, 5, 180],
  [400107, 20, 260],
  [207012, 1, 280],
  [207015, 3, 90],
  [206004, 2, 60],
  [701001, 100000, 80],
  [206002, 1, 50],
  [400105, 10, 180],
  [206110, 2, 70],
  [400108, 1, 500],
  [802, 5, 90],
  [800, 5, 90],
] as const;
/**
 * The second field is the limit and the third the discount. Place 3 gives `0_5_0_0_0`, place 4
 * gives `0_1_8000_0_0`.
 */
const slots = upTo(SLOTS).map((n) => `0_${n % 3 ? 1 : 5}_${onSale(n) ? 1000 * SALE_TENTHS : 0}_0_0`);
// The sums in `resetType` are flags: 1 + 4 + 32 is daily, paid with a coin, with free refreshes; 8
// + 4 + 32 is the same by the week. Only the first shop has a `freeTime`, so only there do free
// refreshes come back before the shop is renewed.
sample(
  TplRandShop,
  {
    id: 1,
    lev: 1,
    type: 1,
    type2: 1,
    shopName: '神秘',
    items: slots.join('|'),
    resetType: 1 + 4 + 32,
    resetCost: `${YB}_20`,
    dwOpenLev: 1,
    cost2: YB,
    ptTab: 1,
    tabName: '神秘',
    free: 3,
    resetTime: 5,
    freeTime: 7200,
  },
  {
    id: 2,
    lev: 1,
    type: 2,
    type2: 1,
    shopName: '每周',
    items: slots.join('|'),
    resetType: 8 + 4 + 32,
    free: 1, // once a week
    resetCost: `${YB}_50`,
    dwOpenLev: 30,
    cost2: YB,
    ptTab: 16,
    tabName: '每周',
    resetTime: 2,
  },
);
// Both packs hold all goods, so whichever pack a place names, a price is found there, in the
// fourth field.
sample(
  TplRandShopPack,
  ...[PACK, SALE].map((packID) => ({
    id: packID,
    packID,
    items: GOODS.map(([id, count, price]) => `${id}_${count}_0_${packID === SALE ? (price * SALE_TENTHS) / 10 : price}`).join('|'),
    cost2: YB,
  })),
);
// The chances add up to 10000: 900 for the first and 700 for each of the other thirteen.
sample(
  TplTurnTablePre,
  ...GOODS.map(([dwBaseId], n) => ({ index: 9900 + n, type: 99, kfdaynum: 9999, dwBaseId, probability: n ? 700 : 900 })),
);
/**
 * `none` has its own text in the client's `REFUSED`; `soldOut` is told by the row below.
 */
const Refused = { none: 13, soldOut: 4 };
sample(TblOperTip, { id: `2.53.${Refused.soldOut}`, desc: '商品已售罄' });

/**
 * The same seed gives the same goods. Seed 1 begins at index 6 and wraps round to index 0 at the
 * ninth place; each further seed moves the start by five.
 */
const draw = (seed: number) =>
  upTo(SLOTS).map((n) => {
    const [itemid, itemcount] = GOODS[(seed * 5 + n) % GOODS.length] ?? GOODS[0];
    return { itemid, itemcount, itempack: onSale(n) ? SALE : PACK, buyedcount: 0 };
  });
/**
 * `drawn` is the seed of the last draw. It begins with the shop's number, so that the two shops
 * start out with different goods.
 */
const fresh = (shoptype: number, me: Me) => ({
  shoptype,
  items: draw(shoptype),
  drawn: shoptype,
  refreshtime: me.now,
  freerefreshcount: row(TplRandShop, { type: shoptype })?.free ?? 0,
  costrefreshcount: 0,
  lastrefreshfreecounttime: me.now,
});
type State = ReturnType<typeof fresh>;
/** Free refreshes that have come back since. */
function refill(shop: State, me: Me) {
  // The clock moves on by whole spans instead of jumping to now, which keeps what has begun: three
  // hours after the clock's start one refresh is back and 3600 seconds count towards the next.
  // Without a `freeTime` the loop doesn't run.
  const { free = 0, freeTime = 0 } = row(TplRandShop, { type: shop.shoptype }) ?? {};
  while (freeTime && shop.freerefreshcount < free && me.now >= shop.lastrefreshfreecounttime + freeTime) {
    shop.freerefreshcount++;
    shop.lastrefreshfreecounttime += freeTime;
  }
}
function refresh(shop: State, me: Me): number {
  const tpl = row(TplRandShop, { type: shop.shoptype });
  const [res = 0, cnt = 0] = tpl?.resetCost ?? [];
  // Must come before the count is looked at, or a refresh that is due would be charged for.
  refill(shop, me);
  if (shop.freerefreshcount) {
    // With all of them there the clock stood idle, so it starts with the first one used.
    if (shop.freerefreshcount === tpl?.free) shop.lastrefreshfreecounttime = me.now;
    shop.freerefreshcount--;
  } else {
    // Checked before the payment, so that a refusal costs nothing.
    if (shop.costrefreshcount >= (tpl?.resetTime ?? 0)) return Refused.none;
    const lacking = me.of(player).spend({ res, cnt });
    if (lacking) return lacking;
    shop.costrefreshcount++;
  }
  shop.items = draw(++shop.drawn);
  return 0;
}
/** Not after a purchase: its answer tells what has changed. */
function tell(shops: State[], me: Me) {
  for (const shop of shops) refill(shop, me);
  // The type -1 makes the client forget what it knew and take this list as the whole. The seed
  // stays here.
  me.push('2.51', { shoptype: -1, shopinfos: shops.map(({ drawn: _, ...shop }) => shop) });
}
function renew(shops: State[], type: number, me: Me) {
  // Relies on shop 1 standing at index 0 and shop 2 at index 1, as `state` lays them out.
  shops[type - 1] = fresh(type, me);
  tell(shops, me);
}
export const randomShops = stand<State[]>((me) => ({
  state: [1, 2].map((type) => fresh(type, me)),
  enter: tell,
  day: (shops) => renew(shops, 1, me),
  week: (shops) => renew(shops, 2, me),
  on: {
    '2.52': ({ querytype, shoptype, itemindex, buynum }, shops, push) => {
      const shop = shops.find((one) => one.shoptype === shoptype);
      const item = shop?.items[itemindex];
      const limit = Number(row(TplRandShop, { type: shoptype })?.items[itemindex]?.[1] ?? 0);
      const price = Number(
        row(TplRandShopPack, { packID: item?.itempack ?? 0 })?.items.find(([id]) => Number(id) === item?.itemid)?.[3] ?? 0,
      );
      if (!shop) return;
      if (!querytype) {
        push('2.53', { thecode: refresh(shop, me), querytype, shoptype });
        return tell(shops, me);
      }
      // A count that goes over the limit is refused as a whole; nothing is sold in part.
      if (!item || buynum < 1 || item.buyedcount + buynum > limit) return push('2.53', { thecode: Refused.soldOut, querytype, shoptype });
      const lacking = me.of(player).spend({ res: YB, cnt: price * buynum });
      if (!lacking) {
        item.buyedcount += buynum;
        me.of(player).give({ id: item.itemid, cnt: item.itemcount * buynum });
      }
      // The answer carries the number of items received: two purchases of a pack of 5 are told as
      // 10.
      push('2.53', { thecode: lacking, querytype, shoptype, itemupdate: { ...item, itemcount: item.itemcount * buynum } });
    },
  },
}));
