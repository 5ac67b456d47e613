// Lucky bags on the stand-in: five floors, of which the next begins when a bag of the last was opened.
import { TblItem, TblOperTip, TplActivityMain, TplActivitySub, TplLuckyWelfareBag } from '#gen/tables';
import { rows } from '#kit';
import { events, openEvents } from '#stand/events';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { sellPacks } from '#stand/sales';

const EVENT = 941;
const SHOP = 942;
/** What the shop is paid with. */
const COIN = 6;
const BAG = 800171;
const TYPE = 1;
const PACKS = [481, 482];
/**
 * The first three have a text in TblOperTip below; none has no row there.
 */
const Codes = { opened: 1, lacking: 4, claimed: 5, none: 8 };
sample(TblItem, thing({ id: BAG, name: '福袋', quality: 3, type: 21, useFor: '打开一层的福袋' }));
// Pack 481 costs 6 and holds 5 bags, pack 482 costs 30 and holds 30.
sellPacks(...PACKS.map((id, n) => ({ id, money: [6, 30][n] ?? 6, limitCnt: 5, rwd: `${BAG}_${[5, 30][n]}` })));
sample(
  TplActivityMain,
  { mainID: EVENT, type: 17, subType: 1, name: '幸运福袋' },
  { mainID: SHOP, type: 17, subType: 94, name: '福袋商店' },
);
/**
 * Points for the three goals, whose payments are 60, 120 and 180, shown in the window as 6, 12 and
 * 18.
 */
const POINTS = [1000, 3000, 5000];
sample(
  TplActivitySub,
  ...POINTS.map((param2, n) => ({
    id: EVENT * 100 + n,
    mainID: EVENT,
    subID: n + 1,
    param1: 60 * (n + 1),
    param2,
    param3: TYPE,
    bgRes: PACKS.join('|'),
    desc: `${COIN}`,
    rwd0: `701002:${100 * (n + 1)}|400101:${5 * (n + 1)}`,
  })),
  ...[400101, 207012, 400107].map((id, n) => ({
    id: SHOP * 100 + n,
    mainID: SHOP,
    subID: n + 1,
    rwd0: `${id}:5`,
    param1: 50,
    param3: COIN,
    param4: n < 2 ? n : -1,
    limitCnt: 5,
    desc: '福袋商品',
  })),
);
// A goal needs both the player's own payment and the points of all. These are held at 3600 here,
// so payment decides on the goals of 1000 and 3000, while the one of 5000 stays out of reach.
openEvents({
  [EVENT]: { days: 7, reached: (line, me) => me.of(player).paid >= line.param1 && line.param2 <= 3600 },
  [SHOP]: { days: 7, reached: () => true, price: (line) => ({ res: COIN, cnt: line.param1 }) },
});
/**
 * Item and count for floor 1. Each floor multiplies the count by its number, so "400101_5" becomes
 * "400101_15_2000" on floor 3. Five prizes at 2000 make up the full 100 percent.
 */
const PRIZES = ['400101_5', '701002_50', '207012_2', '400107_10', '701001_50000'];
sample(
  TplLuckyWelfareBag,
  ...upTo(5).map((floor) => ({
    index: floor,
    type: TYPE,
    floor,
    costItem: `${BAG}_${floor}`,
    wefbagNum: 5,
    svrPointItem: `${BAG}_1`,
    rwdPriview: PRIZES.map((prize) => `${prize.replace(/_(\d+)$/, (_, cnt) => `_${Number(cnt) * floor}`)}_2000`).join('|'),
  })),
);
sample(
  TblOperTip,
  ...[
    [Codes.opened, '福袋已开启'],
    [Codes.lacking, '福袋不足'],
    [Codes.claimed, '领取成功'],
  ].map(([code, desc]) => ({ id: `28.63.${code}`, desc: desc ?? '' })),
);
interface Found {
  taken?: boolean;
  place: number;
  id: number;
  cnt: number;
}
/**
 * The place in found is the floor, counted from 0, and the list is emptied when a round is
 * complete. The logs are only added to, so they outlast the rounds and also feed the points told
 * to the window.
 */
export const bags = stand<{ found: Found[]; logs: (Found & { at: number })[] }>((me) => {
  me.of(events);
  const tell = (dwRet: number) => me.push('2.6', { maincmd: 28, subcmd: 63, code: dwRet });
  const told = ({ id: itemid, cnt: itemcount }: Found) => ({ itemid, itemcount });
  return {
    state: { found: [], logs: [] },
    sync: {
      '28.61': ({ found, logs }) => ({
        datas: found.map((one) => ({ nIndex: one.place, item: { ...told(one), ...(one.taken && { itemcount: 0 }) } })),
        logs: logs.map((one) => ({ dwtime: one.at, item: told(one) })),
        nYb: me.of(player).money,
        nVal: 3600 + 10 * logs.length,
      }),
    },
    on: {
      '28.62': ({ nPos: place }, s) => {
        // The request names only the place; the floor follows from how many are open. With all
        // five open there is no row, and the answer is lacking.
        const floor = rows(TplLuckyWelfareBag, { type: TYPE })[s.found.length];
        // The prize follows from place and log without chance, so tests can repeat it: place 2
        // with an empty log gives 6 % 5 = 1, the second prize.
        const [id = 0, cnt = 1] = (floor?.rwdPriview[(place * 3 + s.logs.length) % PRIZES.length] ?? '').split('_').map(Number);
        // A truthy answer from spend means the bags were not paid, so this must come before
        // anything is recorded.
        if (!floor?.costItem || me.of(player).spend(floor.costItem)) return tell(Codes.lacking);
        s.found.push({ place, id, cnt });
        s.logs.push({ place, id, cnt, at: Math.floor(me.now) });
        tell(Codes.opened);
      },
      '28.63': ({ nIndex }, s) => {
        const found = s.found[nIndex - 1];
        if (!found || found.taken) return tell(Codes.none);
        found.taken = true;
        // Starts a new round once all floors are open and claimed. The prize just claimed must be
        // marked first; found still points to it after the list is replaced, so it can be given
        // below.
        if (s.found.length === rows(TplLuckyWelfareBag, { type: TYPE }).length && s.found.every(({ taken }) => taken)) s.found = [];
        me.of(player).win({ id: found.id, cnt: found.cnt });
        tell(Codes.claimed);
      },
    },
  };
});
