// The fixed shops on the stand-in server.
import { TblOperTip, TblShop } from '#gen/tables';
import { row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { lines, sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { pieceOf } from '#stand/rows/growth';
import { HEROES, heroId } from '#stand/rows/heroes';

/**
 * The currency that lifting the limits is paid with, whatever the goods themselves cost.
 */
const YB = 2;
/**
 * As `resetType` has it; the client picks the name of the limit by the same number.
 */
const DAILY = 1;
const WEEKLY = 2;
/** What ranks are rewarded with; its department begins anew with the week. */
const RANK_COIN = '14';
/**
 * These go out as `code`, where 0 means success, so neither may be 0.
 */
const Refused = { limit: 1, unknown: 2 };
/** By type and department: name, currency, and what is sold for how much, how often, and what its corner label says. */
const SHOPS = lines(
  'type ptTab shop department coin goods',
  `
  0 0 商城 0 2 400101_10_180_5|207012_1_100_10_热卖|400107_20_300_3|701001_50000_50_0|500012_1_880_1|206004_1_60_0|207021_1_80_5|206002_2_60_10|701004_50_50_5|400105_10_200_5|206058_1_380_2_新品|400112_20_120_5|400122_1_80_10|280001_1_480_1|280011_1_480_1|280021_1_480_1|280031_1_480_1|400201_1_3280_1|400202_1_2580_1|400203_1_1980_1|400204_1_2280_1
  1 2 积分 竞技 7 400101_5_200_5|207012_1_400_2|500011_1_2000_1|400102_5_300_0|206002_2_80_5|400108_1_600_1|400107_20_250_3
  1 5 积分 组队 7 400103_5_200_5|207015_1_400_2|400102_5_150_5|206033_1_80_10|400107_20_250_3|400108_1_600_1
  2 1 技能 技能 2 400103_10_500_5|400102_20_500_0|800001_1_1280_1|500013_1_880_1|400105_20_360_5|206007_5_150_10
  3 0 时装 0 2 207040_5_240_5|207041_5_480_5|207042_3_580_3|207076_5_80_10|400109_10_150_5
  4 0 宝石 0 2 230003_1_480_2|230103_1_480_2|230203_1_480_2|230303_1_480_2|500007_1_980_1|500012_1_880_1
  10 0 稀有 0 48 400101_10_100_3|207012_5_200_5|400103_1_0_1|500014_2_60_5|206058_1_150_2|207013_1_180_3
  1 4 积分 公会 6 400101_5_60_5|207015_1_120_3|400102_5_80_5|701001_50000_40_0|206007_2_90_5|500004_1_200_2
  1 3 积分 献祭 67 207012_1_60_5|400107_10_80_3|400103_5_40_5|400108_1_250_1|206058_1_200_2|400105_5_60_5
  1 6 积分 跨服 64 400108_1_300_3|400103_5_200_5|207015_2_400_2|400107_20_250_3|206034_1_150_5|400102_10_180_5
  1 7 积分 夺宝 2 206033_1_60_10|206034_1_180_5|206116_1_300_2|400101_10_100_5|207021_1_80_3|400107_10_120_5
  1 8 积分 段位 14 400108_1_200_3|207012_2_300_5|400102_10_100_0|400103_5_150_5|206007_2_90_5|500004_1_200_2
  1 9 积分 命格 12 400106_5_100_5|207015_1_200_2|400102_5_80_0|400108_1_120_5|207068_5_80_5|400105_5_90_5
  1 11 积分 海岛 66 400101_10_50_5|400107_5_60_5|206002_2_20_10|207021_1_80_3|206002_2_50_5|400118_5_90_5
  1 13 积分 分享 4 400101_5_50_5|207015_1_100_1|701001_50000_20_0|207040_1_40_5|206002_1_20_5|400102_5_80_5
  1 15 积分 直播 4 206033_1_40_3|400102_5_30_5|207012_1_80_2|206034_1_90_3|400107_10_60_5|701001_50000_20_0
  1 17 积分 军功 66 400103_5_80_5|207012_1_120_3|400108_1_300_1|400111_1_400_1|206007_2_90_5|400101_10_60_5
  1 18 积分 奇遇 2 206002_3_60_5|400107_10_150_3|207015_1_180_1|400118_5_80_5|206058_1_200_2|701001_50000_40_0
  0 0 商城 0 2 206005_1_300_0|206110_1_50_5|206150_1_60_5|207044_1_50_5|400120_1_480_2|207168_1_120_5|207180_5_60_0|207014_1_100_10|207000_1_120_5|400124_10_150_5|400125_5_150_5|400123_10_150_5|400121_10_150_5|400110_5_100_0|207077_5_100_0|207078_2_200_0|400042_1_280_2|400045_10_200_5|400161_10_200_5|400162_10_200_5|400163_10_200_5|206038_1_200_2|206087_50_200_5|400126_1_20_5|207040_1_60_0|207041_1_120_0|207042_1_240_0|206001_1_30_10|206003_1_150_3|206006_5_60_5|500005_1_260_2|400117_1_980_2|207001_1_300_1|150001_1_120_1|151001_1_120_1|152001_1_120_1|153001_1_120_1`,
);
/** Functions that open some of the departments. */
const OPENED_BY: Record<string, number> = { 竞技: 15, 技能: 15, 组队: 105, 公会: 1 };
// Each line of `SHOPS` gets a hundred ids: the third goods of the first line have id 102, and the
// last line begins at 1900. A line must stay below a hundred goods, and the ids from 5000 on
// belong to the tables further down.
sample(
  TblShop,
  ...SHOPS.flatMap(({ type, ptTab, shop, department, coin, goods }, n) =>
    goods.split('|').map((line, i) => {
      // `207012_1_100_10_热卖` is one piece of item 207012 for 100, at most ten times, with the
      // picture `角标热卖.png`. A limit of 0 is none at all, and without a label `count` is `0`.
      const [dwBaseId = 0, dwCount = 1, price = 0, limit = 0, label] = line.split('_');
      return {
        id: 100 * (n + 1) + i,
        type,
        ptTab,
        shopName: shop,
        ptTabName: department,
        func: OPENED_BY[department] ?? 0,
        moneyType: type === '10' && !i ? YB : coin, // what is rare may cost this and that
        dwBaseId,
        dwCount,
        price,
        limit,
        singleBuyMax: 99,
        resetType: coin === RANK_COIN ? WEEKLY : DAILY,
        canReset: 1,
        resetCost: `${YB}_50`,
        superItem: i === 4 ? 9 : 0,
        count: label ? `角标${label}.png` : '0',
      };
    }),
  ),
);
/** Pieces of all heroes, by their camps, for wishing lamps. */
const LAMP = 207014;
// Ten ids for each camp, so a camp of more than ten heroes would run into the next one's. Prices
// rise by ten lamps from hero to hero, which lets the client's order, the dearest first, be told
// from the order of the table. They stand in `itemCost`, which goes before `price` both in the
// client and in `buy`.
sample(
  TblShop,
  ...upTo(7).flatMap((n) =>
    HEROES.filter(({ camp }) => camp === n - 1).map(({ sign, born }, i) => ({
      id: 5000 + 10 * n + i,
      type: 5,
      ptTab: 10,
      shopName: '阵营',
      dwBaseId: pieceOf(heroId(sign, born)),
      dwCount: 10,
      itemCost: `${LAMP}_${10 * (i + 1)}`,
      limit: 5,
      resetType: DAILY,
    })),
  ),
);
/** Goods for those who have come far: on the main road, and in the endless trial. */
sample(
  TblShop,
  ...[
    { type: 7, shopName: '征战' },
    { type: 8, shopName: '无尽' },
  ].flatMap((shop) =>
    [5, 20, 60, 100, 150, 200].map((unlockNum, n) => ({
      ...shop,
      id: 1000 * shop.type + n,
      moneyType: 2,
      dwBaseId: n % 2 ? 207012 : 400101,
      dwCount: 10 * (n + 1),
      price: 100 * (n + 1),
      limit: 1,
      unlockNum,
      unlockType: 2,
      reqLadder: n,
    })),
  ),
);
// The ids are made of command, answer and code; code 0 is the text for success.
sample(
  TblOperTip,
  { id: '4.18.0', desc: '购买成功' },
  { id: `4.18.${Refused.limit}`, desc: '购买次数已用完' },
  { id: '4.17.0', desc: '重置成功' },
);

/**
 * Returns a code for the answer and changes only the player; the caller enters the purchase in
 * `bought`.
 */
const buy = (me: Me, bought: Map<number, number>, id: number, count: number) => {
  const tpl = row(TblShop, { id });
  // Keeps out unknown goods and counts below one. A negative count would otherwise turn the cost
  // into a gain.
  if (!tpl || count < 1) return Refused.unknown;
  // The whole count has to fit: with 3 bought of 5, another 3 are refused rather than cut down to
  // 2. A limit of 0 skips the check.
  if (tpl.limit && (bought.get(id) ?? 0) + count > tpl.limit) return Refused.limit;
  const { itemCost: item } = tpl;
  // Costs are for one purchase, so they grow with the count: two at 10 lamps take 20.
  const cost = item ? { id: item.id, cnt: item.cnt * count } : { res: tpl.moneyType, cnt: tpl.price * count };
  // Payment and goods go through in one call, so a refusal, such as for a full bag, leaves the
  // money where it was.
  return me.of(player).trade([cost], [{ id: tpl.dwBaseId, cnt: tpl.dwCount * count }]);
};
function renew(bought: Map<number, number>, kind: number) {
  // Goods with neither kind of `resetType`, such as those of the main road, are matched by no
  // renewal and stay sold.
  for (const id of [...bought.keys()]) if (row(TblShop, { id })?.resetType === kind) bought.delete(id);
}
/**
 * The state counts purchases by the id of the goods, not of the item, since several shops may sell
 * the same item. Goods that were not bought have no entry.
 */
export const shops = stand(() => ({
  state: new Map<number, number>(),
  day: (bought) => renew(bought, DAILY),
  week: (bought) => renew(bought, WEEKLY),
  sync: { '4.20': (bought) => ({ info: [...bought].map(([nGoodsID, nGottedNum]) => ({ nGoodsID, nGottedNum })) }) },
  on: {
    '4.19': ({ dwGoodsID: id, nCount }, bought, _, me) => {
      const code = buy(me, bought, id, nCount);
      // Entered only after the payment went through. The answer then tells the total so far, not
      // the count just bought; after a refusal that total is unchanged.
      if (!code) bought.set(id, (bought.get(id) ?? 0) + nCount);
      return { code, parm1: id, parm2: bought.get(id) ?? 0 };
    },
    '4.17': ({ shoptype, subtype }, bought, _, me) => {
      // The same 50 that `resetCost` names in each row built from `SHOPS`, so the client shows
      // what is really taken.
      const code = me.of(player).spend({ res: YB, cnt: 50 });
      // Gathered before anything is deleted, because the answer lists these ids. A negative
      // `subtype` takes in all departments of the type.
      const ids = [...bought.keys()].filter((id) => {
        const tpl = row(TblShop, id);
        return tpl?.type === shoptype && (subtype < 0 || tpl.ptTab === subtype);
      });
      // Without the payment the counts stay as they are.
      if (!code) for (const id of ids) bought.delete(id);
      return { code, parm1: shoptype, erritems: ids };
    },
  },
}));
