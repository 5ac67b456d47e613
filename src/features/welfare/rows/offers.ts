// Rows of what is claimed and bought: milestones of spending, goods of the mystical shop, days of the calendar, tasks for dice.
import type { CmdOut } from '#gen/net';
import { TplCoin } from '#gen/tables';
import {
  Cmd,
  CommonColor,
  cell,
  claim,
  clock,
  cStr,
  FlowTextUtils,
  GameAction,
  type Goal,
  html,
  type IconInfo,
  type IdCount,
  LT,
  lacks,
  owned,
  QualityDefine,
  ResTypeEm,
  row,
  ShowCoinStr,
  ShowPrice,
  sendOnce,
  showGoal,
  showIcon,
  showPicture,
  TipBox,
} from '#kit';

/** What premium currency that was spent brings back, from step to step. */
interface Milestone {
  id: number;
  cost: number;
  /** 0 before the first and behind the last. */
  nowcost: number;
  rwd: readonly IdCount[];
  got: boolean;
  can: boolean;
}
interface MysticalGoods {
  tpl: { type: number; costType: number; costNum: number; discount: string };
  insData: { bBuy: boolean; i64Id: CmdOut['4.39']['i64Id'] };
  item: IconInfo & { id: number; cnt: number };
  /** The shelf that the player looks at. */
  shelf: number;
}
/** A day has three rewards, one after the other. */
interface CalendarDay {
  item: IdCount;
  index: number;
  got: readonly [boolean, boolean, boolean];
  can: readonly [boolean, boolean, boolean];
  sign(): void;
}
const { CC_Brown_L: INK, CC_Lianghuang: EARTH, CC_Lianglv: GREEN } = CommonColor;
const SIZE = 24;
const PULSE = 1000;
declare module '#gen/ui' {
  interface CellRecords {
    RTBindSuperItm: Milestone;
    RTSMShopCell: MysticalGoods;
    SignInBox: CalendarDay;
    GetDiceCell: Goal;
  }
}
cell('RTBindSuperItm', (k, step) => {
  const { id, cost, nowcost, rwd, got, can } = step;
  k.listRwd.array = rwd.map((item) => ({ ...item, got, setGray: got, can }));
  k.labPoint.text = `${Math.min(nowcost, cost)}/${cost}`;
  k.proSpent.value = Math.min(1, nowcost / cost);
  claim(k.btnGet, step, () => sendOnce(Cmd.claimSpending, { opttype: 0, prizeindex: id }), k.tip);
});
/** What gives a resource counts as that. */
function held({ id, baseInfo }: MysticalGoods['item']) {
  const coinType = baseInfo?.getResType || row(TplCoin, { item: id })?.id || 0;
  return owned({ coinType, itemID: id, cost: 0 });
}
/** Asks before it buys, and tells what the player has of it. */
function buy({ tpl, insData, item, shelf }: MysticalGoods) {
  const price = { coinType: tpl.costType, cost: tpl.costNum };
  const { name = '', quality = 0 } = item.baseInfo ?? {};
  if (insData.bBuy) return FlowTextUtils.messageLocal('已售罄#100293');
  if (lacks(price)) return;
  const cost = cStr(ShowPrice(tpl.costNum) + ResTypeEm.GetResItemName(tpl.costType), EARTH, SIZE);
  const goods = cStr(name, QualityDefine.GetColorBigIn(quality), SIZE);
  const have = cStr(ShowCoinStr(held(item)), GREEN, SIZE);
  const ask = html`${cStr(LT('是否花费#100853'), INK, SIZE)}${cost}${cStr(LT('购买#100292'), INK, SIZE)}${goods}${cStr('?', INK, SIZE)}`;
  TipBox.STip(html`${ask}<br/>${cStr(LT('(当前拥有：'), INK, SIZE)}${have})`, () =>
    sendOnce(Cmd.buyFromMysticalShop, { nType: tpl.type, goodstype: shelf, i64Id: insData.i64Id }),
  );
}
cell('RTSMShopCell', (k, goods, self) => {
  const { tpl, insData, item } = goods;
  showIcon(k.imgBg, item);
  k.name.text = item.baseInfo?.name ?? '';
  k.imgDiscount.visible = tpl.discount !== '';
  if (k.imgDiscount.visible) showPicture(k.imgDiscount, tpl.discount);
  k.labDiscount.visible = false;
  showPicture(k.imgMoneyType, ResTypeEm.GetResItemSmallIconStr(tpl.costType));
  k.labCost.text = ShowPrice(tpl.costNum);
  k.imgSold.visible = k.imgBg.gray = insData.bBuy;
  self.tap = k.btnBuy.tap = () => buy(goods);
});
cell('SignInBox', (k, day, self) => {
  const { got, can, index, item, sign } = day;
  const next = got.indexOf(false);
  const done = next < 0;
  const waits = !done && can[next] === true;
  showIcon(k.ctn, item);
  k.day.text = LT('第#100297') + index + LT('天#100327');
  k.ctn.gray = done;
  k.state1.visible = done;
  k.state2.visible = next === 1;
  k.state3.visible = next === 2;
  k.imgMask.visible = next !== 0;
  k.tip.visible = k.LEDborder.visible = waits;
  k.LEDborder.alpha = 1;
  if (waits) clock.tween(k.LEDborder, { alpha: 0 }, PULSE, { endless: 'sway' });
  else clock.stop(k.LEDborder);
  self.tap = sign;
});
/** A task leads to where it is done; the board makes room for that. */
cell('GetDiceCell', (k, goal) => {
  const { tpl, count, got } = goal;
  showGoal({ desc: k.labDesc, rewards: k.listRwd, button: k.btnGet, dot: k.imgTip }, goal, GameAction.way(Number(tpl.bgRes)));
  k.labProgress.text = `${Math.min(count, tpl.param1)}/${tpl.param1}`;
  k.proTask.value = tpl.param1 ? Math.min(1, count / tpl.param1) : 1;
  k.imgGet.visible = got;
  k.btnGet.visible = !got;
});
