// Shops with goods of their own: what a row of theirs is worth, what is listed, and what lifts the limits.
import { TblItem, TblShop } from '#gen/tables';
import {
  askCost,
  Cmd,
  CommonColor,
  type Cost,
  costOf,
  cStr,
  FlowTextUtils,
  GlobalData,
  GResPath,
  html,
  LT,
  lacks,
  type Markup,
  ResTypeEm,
  richText,
  row,
  rows,
  sendOnce,
  sorted,
  type TextName,
} from '#kit';
import { type Counter, periodEnd, RARE } from './counter.ts';
import { goodsName, Purchases } from './Purchases.ts';
import { leftOf, type Ware } from './WareTip.ts';

/** What limits are called, by how they begin anew. */
const PERIODS = ['永久限购', '每日限购', '每周限购', '每月限购'] as const;
const DAILY = 1;
const WEEKLY = 2;
const { CC_Brown_L: INK, CC_Lianghong: HIGH, CC_Lianglv: SOME } = CommonColor;
const ESSENCE = 206087;
export const GEMS = 4;

export const priceOf = ({ itemCost, moneyType, price }: TblShop): Cost =>
  itemCost ? costOf(itemCost) : { coinType: moneyType, cost: price };
/** What a shop sells to this player; without a department, all of it. */
export const goodsOf = (type: number, sub = -1) =>
  rows(TblShop, { type, ...(sub >= 0 && { ptTab: sub }) }).filter(
    ({ openLev, openDay: [from = 0, to = 0] }) =>
      GlobalData.MyLev() >= openLev && GlobalData.SvrOpenDay > from && (type !== RARE || to <= 0 || GlobalData.SvrOpenDay <= to),
  );
export const wareOf = (tpl: TblShop, locked?: Markup, then?: () => void): Ware => ({
  item: { id: tpl.dwBaseId, cnt: tpl.dwCount },
  price: priceOf(tpl),
  limit: tpl.limit,
  bought: Purchases.getMe().bought(tpl.id),
  period: LT(PERIODS[tpl.resetType] ?? '限购'),
  single: tpl.singleBuyMax,
  vip: tpl.superItem,
  label: tpl.count,
  locked,
  now: () => wareOf(tpl, locked, then),
  about: goodsName(tpl.id),
  buy: (count) => Purchases.getMe().QueryBuy(tpl, count, then),
});

export function fixedShop(type: number, sub = -1): Counter {
  const goods = goodsOf(type, sub);
  const first = goods[0];
  const [coinType = 0, cost = 0] = first?.resetCost.map(Number) ?? [];
  const name = ((sub >= 0 && first?.ptTabName) || first?.shopName) ?? '';
  /** Also asked again at his yes: another one may have reset it meanwhile. */
  const isFresh = () => {
    const fresh = !goods.some(({ id }) => Purchases.getMe().bought(id));
    if (fresh) FlowTextUtils.message('限购次数尚未使用，无需重置');
    return fresh;
  };
  const reset = () => {
    if (isFresh() || lacks({ coinType, cost })) return;
    const [shop, rest] = [LT('商店'), LT('商店的限购次数？')];
    const desc = html`${LT('重置')}${name}${/商[店城]$/.test(name) ? rest.replace(shop, '') : rest}`;
    askCost({ desc, desc1: richText('重置后，该商店商品的已购次数将清零'), cost: { coinType, cost } }, () => {
      if (!isFresh()) sendOnce(Cmd.restockShop, { shoptype: type, subtype: sub });
    });
  };
  return {
    name,
    wares: goods.map((tpl) => wareOf(tpl)),
    coin: type === RARE ? { coinType: ResTypeEm.RTE_PBAOSHI, cost: 0 } : first && priceOf(first),
    also: type === GEMS ? ESSENCE : undefined,
    resets: first?.resetType === DAILY ? periodEnd(1) : first?.resetType === WEEKLY ? periodEnd(7) : 0,
    refresh: first?.canReset && coinType ? { label: '重置限购', price: { coinType, cost }, run: reset } : undefined,
  };
}
/** Heroes of a camp, the dearest first. */
export function campShop(camp: number): Counter {
  const sub = 10;
  const goods = rows(TblShop, { ptTab: sub }).filter(({ dwBaseId }) => row(TblItem, { id: dwBaseId })?.cardCamp === camp);
  const listed = goods[0]?.itemCost
    ? sorted(
        goods,
        ({ itemCost }) => -(itemCost?.cnt ?? 0),
        ({ id }) => id,
      )
    : goods;
  return { name: LT('商店'), wares: listed.map((tpl) => wareOf(tpl)), coin: goods[0] && priceOf(goods[0]) };
}

/** Shops whose goods are won elsewhere first: how that is told, and counted. */
const MODES: Readonly<Record<number, readonly [mode: TextName, unit: TextName]>> = {
  6: ['试炼塔#102001', '层#100709'],
  7: ['主线', '关#100330'],
  8: ['无尽试炼', '关#100330'],
  9: ['炼狱塔', '关#100330'],
};
/** Badges that there are for so many matches on the ladder. */
const LADDERS = [0, 1, 2];
export function earnedShop(type: number, sub: number, reached: number): Counter {
  const goods = rows(TblShop, { type, ...(sub >= 0 && { ptTab: sub }) });
  const wares = goods.map((tpl) => {
    const unit = LT(tpl.unlockType === 1 ? '层#100709' : '关#100330');
    const due = html`${cStr(LT('达到#100574'), INK)}${cStr(tpl.unlockNum + unit, HIGH)}${cStr(LT('解锁'), INK)}`;
    const ladder = LADDERS.includes(tpl.reqLadder) ? GResPath('uiClip', 'shop', `xiangou${tpl.reqLadder}.png`) : '';
    return { ...wareOf(tpl, tpl.unlockNum > reached ? due : undefined), ladder };
  });
  const [mode, unit] = MODES[type] ?? [];
  return {
    name: goods[0]?.shopName ?? '',
    wares: sorted(wares, (ware) => leftOf(ware) <= 0),
    coin: goods[0] && priceOf(goods[0]),
    note: mode && unit && html`${cStr(LT(mode) + LT('已通关#102003'), INK)}${cStr(reached, SOME)}${cStr(LT(unit), INK)}`,
  };
}
/** How many kinds of goods wait there to be bought for the last time. */
export const waiting = (type: number, reached: number) =>
  rows(TblShop, { type }).filter(({ id, limit, unlockNum }) => Purchases.getMe().bought(id) < limit && unlockNum <= reached).length;
