// Draws from pools of heroes and prizes: what one costs, when it is free, and the question before premium currency is spent.

import type { CmdIn, CmdOut } from '#gen/net';
import { Cmd } from '#gen/net';
import { TblItem, TblSummon, TplSummonPro } from '#gen/tables';
import { GlobalRef, provide } from '#refs';
import { LotteryType } from '../../define/ActivityDefine.ts';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { html, type Words } from '../../engine/markup.ts';
import { once } from '../../frame/once.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { serverTime } from '../../logic/serverTime.ts';
import type { Draft } from '../../net/net.ts';
import { row, rows } from '../../tables/rows.ts';
import { logger } from '../../utils/log/Logger.ts';
import { LT } from '../../utils/StrUtils.ts';
import { affords, type Cost, owned, showWays } from '../deals/CostHtml.ts';
import { isAsked, tellSlow } from '../deals/deeds.ts';
import { sendOnce } from '../deals/sendOnce.ts';
import { LayGotItm } from '../dialogs/LayGotItm.ts';
import { askCost } from '../dialogs/LayTipCost.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import { leadTo } from '../windows/entries.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { stageMgr } from '../windows/UIStage.ts';
import * as prices from './prices.ts';

const { TEN } = prices;
const YB = ResTypeEm.RTE_YB;
/** Questions that the player has ticked off until he signs in anew, by their words. */
const unasked = once(() => new Map<string, { val: boolean }>());

/** What one draw or ten may be paid with by this player. */
export const drawPrices = (pool: TblSummon, ten = false) => prices.drawPrices(pool, ten ? TEN : 1, affords);
/** Of both prices the one that would be paid now. */
export const drawCost = (pool: TblSummon, ten = false) => prices.drawCost(pool, ten ? TEN : 1, affords);

/** Asks before so many draws are paid in premium currency; not while the prizes of a draw are awaited, below which the question would lie. */
export function askDraws({ price, cnt }: { price: number; cnt: number }, pay: () => void, called: Words = LT('招募')) {
  if (isAsked('draw')) return tellSlow();
  const bonus = prices.drawBonus(cnt);
  const desc = html`${LT('是否花费#100853')}${price}${LT('元宝')}${LT('兑换')}${bonus.cnt}${row(TblItem, bonus.id)?.name ?? ''}${LT('，附赠')}${cnt}${LT('次#100354')}${called}？`;
  const skip = unasked().get(`${desc}`) ?? { val: false };
  unasked().set(`${desc}`, skip);
  askCost({ desc, cost: { coinType: YB, cost: price }, ...(cnt === TEN && { tipDesc: LT('本次登录不再提示'), skip }) }, pay);
}

type Draw = Draft<Omit<CmdOut['3.62'], 'choukatype'>>;
interface How {
  /** What a draw of this kind is called in the question. */
  called?: Words;
  /** The pool under which its draws are counted, where that is another one. */
  counted?: number;
  /** Runs before the draw is sent, which it does itself: an effect, say. */
  first?: (draw: () => void) => void;
  /** The only one of its prices that is taken, whatever else its row has. */
  takes?: 'coin' | 'item';
  /** Does it once more, where the player may have chosen something else since. */
  again?: (ten: boolean) => void;
}
/** How a request says that it wants as many draws as there are means and places for. */
const MASS = 2; // ~ `counttype` of "3.62" for as many draws as there are means and places for

/** Pools with a free draw each day, whatever their rows say. */
const DAILY: readonly number[] = [LotteryType.RARE, LotteryType.LUCKY_LOW];
const places = () => GlobalData.BagSize - EntityCardMgr.getMe().Cards.length;
const offerPlaces = () => TipBox.STip('英雄背包已满，是否前往整理或扩充？', () => leadTo(() => GlobalRef.s_CardBagMgr?.TurnOn()));
const bringsHeroes = (type: number) => rows(TplSummonPro, { type }).some(({ id }) => row(TblItem, id)?.cardID);

function ask(type: number, counttype: number, more: Draw, how: How = {}) {
  const draws = Draws.getMe();
  const tight = places() < (counttype === 1 ? TEN : 1) && bringsHeroes(type);
  draws.last.set(type, { more, how });
  draws.refused = tight ? stageMgr.uponAnswer(offerPlaces) : undefined;
  sendOnce(Cmd.draw, { choukatype: type, counttype, ...more }, 'draw', (won) => LayGotItm.getMe().OpenLay(won));
}
const nameOf = (type: number) => LT(type === LotteryType.SP_ADV ? '高级招募' : '招募');
/** Draws once or ten times: free where that is due, else for the pool's item, else for its currency. What lacks is told. */
export function draw(
  type: number,
  ten = false,
  more: Draw = {},
  { called = nameOf(type), counted = type, first = (go) => go(), ...kept }: How = {},
) {
  const pool = row(TblSummon, { type });
  if (!pool) return logger.error(`no pool ${type} to draw from`);
  const all = drawPrices(pool, ten);
  const { takes } = kept;
  const item = takes === 'coin' ? undefined : all.item;
  const coin = takes === 'item' ? undefined : all.coin;
  const go = () => first(() => ask(type, ten ? 1 : 0, more, { called, counted, ...kept }));
  if ((!ten && Draws.getMe().free(counted, type)) || (item && affords(item)) || (!item && !coin)) return go();
  if (!coin || !affords(coin)) return tellLack(item, coin);
  if (coin.coinType !== YB) return go();
  askDraws({ price: coin.cost, cnt: ten ? TEN : 1 }, go, called);
}
/** So many draws the player can have at once, and what they cost him. */
export const mostDraws = (pool: TblSummon) => prices.mostDraws(pool, places(), owned);
export function drawMost(pool: TblSummon, more: Draw = {}) {
  const most = mostDraws(pool);
  const { item, coin } = drawPrices(pool);
  const go = () => ask(pool.type, MASS, more);
  if (places() < 1) offerPlaces();
  else if (!most) tellLack(item, coin);
  else if (most.cost.coinType === YB) askDraws({ price: most.cost.cost, cnt: most.times }, go, nameOf(pool.type));
  else go();
}
function tellLack(item: Cost | undefined, coin: Cost | undefined) {
  const thing = row(TblItem, item?.itemID ?? 0)?.name ?? '';
  const money = ResTypeEm.GetResItemName(coin?.coinType ?? 0);
  if (!coin) FlowTextUtils.messageLocal('&0&不足#200253', thing);
  else FlowTextUtils.messageLocal('&0&不足#200242', item ? thing + LT('和') + money : money);
  if (item?.itemID) showWays(item);
  else leadTo(() => ResTypeEm.GetResGainTip(coin?.coinType ?? 0));
}

/** The server may leave out a pool from which the player has never drawn. */
const UNTOUCHED = { freetimesused: 0, nextresettime: 0, totalins: 0, oainstime: 0 };
/** What the server counts of each pool. */
export class Draws extends MgrCmn {
  static getMe = once(() => new Draws());
  told: CmdIn['3.64'] | undefined;
  /** Counts by pool: those that a message leaves out stay as they are. */
  readonly #pools = new Map<number, CmdIn['3.64']['infos'][number]>();
  /** What the last draw from each pool asked for beside the number. */
  readonly last = new Map<number, { more: Draw; how: How }>();
  /** What a refusal leads to, where it may have come for want of places for heroes. */
  refused: (() => void) | undefined;
  override on = this.msgs({
    '2.6:3.63': ({ dwRet }) => dwRet && this.refused?.(),
    '3.64': (b) => {
      this.told = b;
      for (const pool of b.infos) this.#pools.set(pool.choukatype, pool);
    },
  });
  countsOf(type: number) {
    return this.#pools.get(type) ?? (this.told && UNTOUCHED);
  }
  /** Free draws that are left; `pool` says how many it gives, where its draws are counted under another type. */
  free(type: number, pool = type) {
    const counts = this.countsOf(type);
    const most = DAILY.includes(pool) ? 1 : (row(TblSummon, { type: pool })?.freeCnt ?? 0);
    if (!counts) return 0;
    const { nextresettime: renewed, freetimesused: used } = counts;
    return renewed && renewed <= serverTime.now ? most : Math.max(0, most - used);
  }
  /** Milliseconds until the free draws of a pool come back, 0 where none are awaited. */
  freeIn(type: number) {
    return Math.max(0, (this.countsOf(type)?.nextresettime ?? 0) - serverTime.now) * 1000;
  }
  /** The same draw once more; whom the player has chosen for it is chosen again. */
  again(type: number, ten: boolean) {
    const { more: { herocardid = 0, xyspecardid = 0 } = {}, how } = this.last.get(type) ?? {};
    if (how?.again) how.again(ten);
    else draw(type, ten, { herocardid, xyspecardid }, how);
  }
}
provide('Draws', Draws.getMe);
