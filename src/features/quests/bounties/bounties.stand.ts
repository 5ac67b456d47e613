// The board of orders on the stand-in server.
import { globals } from '#gen/globals';
import { TblCard, TblOperTip, TblQuanju, TplOrder } from '#gen/tables';
import { row, rows, set, WealthDefine as W } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { type Me, stand } from '#stand/feature';
import { lines, sample } from '#stand/pack';
import { player } from '#stand/player';
import { quickPrice } from './rules.ts';

const PLACES = 6;
const FREE = 3;
const TOKEN = 400126;
const PRICE = 20;
/** Coprime with the number of orders: each has its turn. */
const STRIDE = 5;
const Refresh = { free: 0, currency: 1 };
/**
 * Each number is the last part of a tip's id: 2 in answer to `9.16` is the text of `9.16.2`.
 */
const Refused = { none: 1, energy: 2, team: 3, currency: 4 };
// Rewards are written as `id_count`, joined by bars. The 0 under `reqType` of an order for nobody
// is blanked afterwards, since 0 is also a real camp and would ask for a hero.
sample(
  TplOrder,
  ...lines(
    'name desc quality energy time rwds maxNum reqType reqQua',
    `
    护送商队 一路平安 1 60 600 701001_5000 0 0 0
    采集药草 山中多灵药 1 60 900 701013_1000 0 0 0
    探查敌情 知己知彼 2 100 1800 701001_20000|206006_1 0 0 0
    剿灭山贼 为民除害 2 120 3600 701013_5000|207015_1 2 0|1 4
    寻访名匠 神兵难得 3 160 7200 400101_30|400105_5 3 0|2 5
    夜袭粮仓 断其粮草 3 180 7200 701002_30|207015_2 3 1|3 5
    招降敌将 攻心为上 4 240 14400 207012_1|701002_50 4 0|1|2 6
    秘境寻宝 宝物有缘 5 300 28800 207012_2|500003_1|400108_5 5 0|1|2|3 7
    迎接使者 许都来使 3 140 5400 701013_8000|400102_5 2 0 4`,
  ).map((order, n) => ({ ...order, reqType: order.maxNum === '0' ? '' : order.reqType, id: n + 1 })),
);
sample(TblQuanju, { id: globals.orderSecs, value: 180, desc: '悬赏每元宝加速（秒）' });
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `
    9.15.1 今日免费刷新次数已用完
    9.16.1 订单不存在
    9.16.2 精力不足
    9.16.3 派遣条件未满足
    9.17.1 订单尚未完成`,
  ),
);

/**
 * `nState` is 1 from the dispatch until the reward is claimed; whether the order still runs or is
 * done follows from `nSec` and the clock.
 */
interface Placed {
  nID: number;
  nIndex: number;
  nSec: number;
  nState: number;
  cardOnlyId: number[];
}
class Board {
  orders: Placed[] = [];
  freeused = 0;
  #at = 0;
  constructor(readonly me: Me) {
    this.fill();
  }
  /** Orders that run or are done keep their places. */
  fill() {
    const all = rows(TplOrder);
    this.orders = Array.from({ length: PLACES }, (_, nIndex) => {
      const known = this.orders[nIndex];
      // A place with `nState` 0 gets another order, even if nobody has touched the old one.
      if (known?.nState) return known;
      // With the nine sample orders the first places get the indexes 5, 1, 6, 2, 7 and 3.
      this.#at += STRIDE;
      return { nID: all[this.#at % all.length]?.id ?? 0, nIndex, nSec: 0, nState: 0, cardOnlyId: [] };
    });
  }
  at(nIndex: number) {
    const order = this.orders[nIndex];
    return { order, tpl: row(TplOrder, { id: order?.nID ?? 0 }) };
  }
  send(nIndex: number, ids: number[]) {
    const { order, tpl } = this.at(nIndex);
    const owner = this.me.of(player);
    // Built from the heroes that the player owns, so an id he does not have fills no condition.
    const team = owner.heroes.filter(({ cardonlyid }) => ids.includes(cardonlyid)).map(({ cardid }) => row(TblCard, { id: cardid }));
    const away = this.orders.some(({ cardOnlyId }) => cardOnlyId.some((id) => ids.includes(id)));
    if (!order || !tpl || order.nState) return Refused.none;
    // One hero may meet both a camp and the stars. For an order without a team this is false,
    // which is why `maxNum` is asked first below.
    const fits = tpl.reqType.every((camp) => team.some((one) => one?.camp === camp)) && team.some((one) => (one?.star ?? 0) >= tpl.reqQua);
    if (tpl.maxNum && (away || team.length > tpl.maxNum || !fits)) return Refused.team;
    // Paying comes after all other checks, so a refused order costs nothing.
    if (owner.spend({ wealth: W.WT_OJINGLI, cnt: tpl.energy })) return Refused.energy;
    set(order, { nState: 1, nSec: this.me.now + tpl.time, cardOnlyId: ids });
    return 0;
  }
  claim(nIndex: number) {
    const { order, tpl } = this.at(nIndex);
    if (!order?.nState || !tpl || order.nSec > this.me.now) return Refused.none;
    // Frees the place; `fill` would otherwise keep the claimed order. `tpl` was read before, so
    // the reward is still that of the old one.
    set(order, { nState: 0 });
    this.fill();
    this.me.of(deeds).did(Deed.Bounty);
    this.me.of(player).win(...tpl.rwds);
    return 0;
  }
}
export const bounties = stand<Board>((me) => ({
  state: new Board(me),
  day(s) {
    s.freeused = 0;
  },
  sync: { '9.14': (s) => ({ infos: s.orders, freeused: s.freeused, free: FREE, refreshitem: TOKEN, refreshyb: PRICE }) },
  on: {
    '9.15'({ rType }, s) {
      const owner = me.of(player);
      if (rType === Refresh.free && s.freeused >= FREE) return Refused.none;
      if (rType === Refresh.free) s.freeused++;
      else {
        // Any other type than free or currency is paid with one token. What `spend` returns on
        // failure goes back as the refusal, and the board stays as it is.
        const lacking = owner.spend(rType === Refresh.currency ? { wealth: W.WT_YB, cnt: PRICE } : { id: TOKEN, cnt: 1 });
        if (lacking) return lacking;
      }
      s.fill();
      return undefined;
    },
    '9.16': ({ nID, cardOnlyId }, s) => s.send(nID, cardOnlyId) || undefined,
    '9.17': ({ nID }, s) => s.claim(nID) || undefined,
    '9.18'({ nID }, s) {
      const { order } = s.at(nID);
      if (!order?.nState || order.nSec <= me.now) return Refused.none;
      // Uses the same `quickPrice` as the window, so both come to the same sum for the same
      // seconds.
      const lacking = me.of(player).spend({ wealth: W.WT_YB, cnt: quickPrice(order.nSec - me.now) ?? 0 });
      // The order counts as done from this very second, since `claim` only refuses a later `nSec`.
      // It still has to be claimed.
      if (!lacking) order.nSec = me.now;
      return lacking || undefined;
    },
  },
}));
