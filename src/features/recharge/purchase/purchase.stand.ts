// The board of direct purchases on the stand-in.
import { TblFanPai, TblItem, TblOperTip, TblQuanju, TplActivityMain, TplActivitySub, TplReCharge } from '#gen/tables';
import { row } from '#kit';
import { events, openEvents } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';

const EVENT = 931;
/**
 * First recharge id of the goods sold for money; the place in `SALE` is added, so the seventh good
 * has id 476.
 */
const GOODS = 470;
/**
 * The result codes sent with '2.6'. Each has a tip below whose id is `28.58.` followed by the
 * code.
 */
const SUCCESS = 5;
const SOLD = 6;
const NO_CHANCE = 4;
const CARDS = 6;
const MOST = 5;
/**
 * In seconds, like `me.now`: one chance comes back every four hours.
 */
const EVERY = 4 * 3600;
/** So much spent brings one more chance. */
const MONEY = 30;
const YB = 500;
const TOOL = 800181;
// `MgrFuLuXianDai` picks its activity by subType 31, so this row must carry it.
sample(TplActivityMain, { mainID: EVENT, type: 9, subType: 31, name: '英雄直购' });
sample(TplActivitySub, { id: EVENT * 100, mainID: EVENT, subID: 1, desc: '超值好物，先到先得{br}每次刷新，都有新的英雄' });
openEvents({ [EVENT]: { days: 7 } });
// The ids are those the window reads as `PLACES`, `MOST`, `MONEY`, `YB` and `TOOL`, so both sides
// share the same limits.
sample(
  TblQuanju,
  ...[
    [307, CARDS],
    [308, MOST],
    [311, MONEY],
    [312, YB],
    [316, TOOL],
  ].map(([id = 0, value = 0]) => ({ id, value })),
);
sample(TblItem, thing({ id: TOOL, name: '刷新令', quality: 3, type: 21, useFor: '英雄直购刷新一次' }));
/** Item, count, what it is paid with, price before and now. */
const SALE = [
  ['400101_20', 1, 500, 250],
  ['207012_10', 1, 2800, 1400],
  ['400107_50', 2, 100, 40],
  ['400102_20', 1, 560, 168],
  ['701001_500000', 1, 400, 200],
  ['207015_10', 1, 300, 90],
  ['400103_10', 0, 30, 6],
  ['400108_5', 0, 128, 30],
  ['110031_1', 1, 980, 490],
] as const;
// The discount is the price now in tenths of the price before, rounded: 30 out of 128 gives 2.
// Only goods paid with money get a recharge id; the others keep 0.
sample(
  TblFanPai,
  ...SALE.map(([item, isCostYB, before, now], n) => ({
    id: n + 1,
    item,
    isCostYB,
    price: `${before}_${now}`,
    discount: Math.round((10 * now) / before),
    isRare: Number(n === 7),
    rechargeID: isCostYB ? 0 : GOODS + n,
  })),
);
sample(TplReCharge, ...SALE.flatMap(([, coin, , now], n) => (coin ? [] : { id: GOODS + n, name: `￥${now}`, needMoney: now })));
sample(
  TblOperTip,
  ...[
    [SUCCESS, '购买成功'],
    [SOLD, '该商品已购买'],
    [NO_CHANCE, '刷新机会不足'],
  ].map(([code, desc]) => ({ id: `28.58.${code}`, desc: desc ?? '' })),
);
/**
 * `since` is when the current wait for a chance began and `dealt` counts the boards so far. `rmb`
 * and `yb` are running totals, kept to see when a step is passed.
 */
interface State {
  board: { id: number; sold: boolean }[];
  chances: number;
  since: number;
  dealt: number;
  rmb: number;
  yb: number;
}
/**
 * Call this before reading or using `chances`. `since` moves on by whole waits and not to the
 * present, so a part already waited is kept: with 3 chances and 9 hours gone, 2 are added and
 * `since` stands at 8 hours. Chances won by spending may exceed `MOST`; the loop then adds
 * nothing.
 */
function refill(s: State, me: Me) {
  while (s.chances < MOST && me.now >= s.since + EVERY) {
    s.chances++;
    s.since += EVERY;
  }
}
/** How many steps an amount passes as it grows. */
const reached = (before: number, more: number, step: number) => Math.floor((before + more) / step) - Math.floor(before / step);
/** Whoever has paid gets it, though the board may have been dealt anew by then. */
function sell(id: number, s: State, me: Me) {
  // Finds nothing when the board has changed since or the card is sold already; the item is still
  // given below.
  const card = s.board.find((one) => one.id === id && !one.sold);
  const [item = 0, cnt = 1] = row(TblFanPai, id)?.item ?? [];
  if (card) card.sold = true;
  me.of(player).win({ id: item, cnt });
}
export const purchases = stand<State>((me) => {
  me.of(events);
  return {
    state: { board: [], chances: MOST, since: me.now, dealt: 0, rmb: 0, yb: 0 },
    paid({ id, needMoney }, _, s) {
      // Only payments for goods of this sale count towards further chances.
      const tpl = row(TblFanPai, { rechargeID: id });
      if (!tpl) return;
      sell(tpl.id, s, me);
      // Must come before the total grows, as it compares the old total with the new: from 24, a
      // payment of 6 reaches 30 and brings one chance.
      s.chances += reached(s.rmb, needMoney, MONEY);
      s.rmb += needMoney;
    },
    sync: {
      '28.58': (s) => {
        refill(s, me);
        return {
          refreshVal: s.chances,
          refreshSec: s.chances < MOST ? s.since + EVERY - me.now : 0,
          rmbLog: s.rmb,
          ybLog: s.yb,
          datas: s.board.map(({ id, sold }) => ({ itemid: id, itemcount: Number(sold) })),
        };
      },
    },
    on: {
      '28.59': (_, s, push) => {
        refill(s, me);
        // While the chances are full `since` stands still, so the wait has to begin at the moment
        // the first one is used. Otherwise the idle time would count and refill it at once.
        if (s.chances >= MOST) s.since = me.now;
        if (s.chances) s.chances--;
        else if (me.of(player).spend({ id: TOOL, cnt: 1 })) return push('2.6', { maincmd: 28, subcmd: 58, code: NO_CHANCE });
        // Each deal starts four goods further and wraps around: the first board has ids 1 to 6,
        // the second 5 to 9 and then 1. Six cards out of nine goods never repeat within a board.
        s.board = Array.from({ length: CARDS }, (_x, n) => ({ id: 1 + ((s.dealt * 4 + n) % SALE.length), sold: false }));
        s.dealt++;
      },
      '28.60': ({ indexVal }, s, push) => {
        const tpl = row(TblFanPai, indexVal);
        const cost = tpl?.price[1] ?? 0;
        // The board is checked first, so nothing is spent on a card that is sold or gone.
        // Otherwise the code is what `spend` answers, with 0 for success.
        const code = !s.board.some(({ id, sold }) => id === indexVal && !sold)
          ? SOLD
          : me.of(player).spend({ res: tpl?.isCostYB === 1 ? 2 : 48, cnt: cost });
        if (!code) {
          sell(indexVal, s, me);
          // Only premium currency counts towards chances, not the other coin. From 250 spent, a
          // purchase for 1400 reaches 1650 and passes three steps of 500.
          if (tpl?.isCostYB === 1) {
            s.chances += reached(s.yb, cost, YB);
            s.yb += cost;
          }
        }
        push('2.6', { maincmd: 28, subcmd: 58, code: code || SUCCESS });
      },
    },
  };
});
