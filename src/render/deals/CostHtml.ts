// What something costs: a small picture, and how much of it the player has and needs.
import { TblItem, TplCoin } from '#gen/tables';
import { GlobalRef } from '#refs';
import { CommonColor } from '../../define/CommonColor.ts';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { Html } from '../../engine/controls.ts';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { type AttrPair, type IdCount, row, rows } from '../../tables/rows.ts';
import { cStr } from '../../utils/HttpTagUtils.ts';
import { ItemTool } from '../../utils/ItemTool.ts';
import { LHelp } from '../../utils/LHelp.ts';
import { LT, ShowCoinStr, ShowOf, ShowPrice } from '../../utils/StrUtils.ts';
import { cell } from '../windows/cell.ts';
import { CoinIcon } from './CoinIcon.ts';

/** So much of a resource or an item. */
export interface Cost {
  coinType?: number;
  itemID?: number;
  cost: number;
  /** Instead of what the player has. */
  have?: number;
  /** Only what is needed is told. */
  bare?: boolean;
}
/** What rows name as a price: so much of an item, or of a resource. */
export const costOf = (price: IdCount | AttrPair): Cost =>
  'id' in price ? { itemID: price.id, cost: price.cnt } : { coinType: price.type, cost: price.value };

/** Any number of parts that are paid together. */
export type Price = Cost | readonly Cost[];
export const partsOf = (price: Price): readonly Cost[] => ('cost' in price ? [price] : price);

declare module '#gen/ui' {
  interface CellRecords {
    /** Without any part it hides. */
    CostHtml: Price;
    ItemNumCell: number;
  }
}
const { CC_CNum4_NOK: SHORT, CC_CNum2_OK: ENOUGH } = CommonColor;
const BETWEEN = 25;
const ONE_LINE = 750;

/** How much of it the player has. */
export const owned = ({ coinType, itemID, have }: Cost) =>
  have ?? (coinType ? ResTypeEm.GetOwnResNum(coinType) : itemID ? GlobalData.GetBag.GetItemCnt(itemID) : 0);
/** Whether the player has all of it. */
export const affords = (...costs: readonly Cost[]) => costs.every((c) => owned(c) >= c.cost);
/** How many times the player can pay a price; what is free has no bound. */
export const affordable = (price: Cost) => (price.cost > 0 ? Math.floor(owned(price) / price.cost) : Number.POSITIVE_INFINITY);
/** Leads to where more of it comes from, if anything yields it. */
export function showWays({ itemID, coinType = 0 }: Cost) {
  const id = itemID || ResTypeEm.GetResItemID(coinType);
  if (ItemTool.getAccessList({ baseInfo: row(TblItem, { id }) }).length) GlobalRef.GetWayTip?.openID(id);
}
const nameOf = ({ coinType, itemID = 0 }: Cost) => (coinType ? ResTypeEm.GetResItemName(coinType) : LHelp.TipNeedRes(itemID));
/** A price in a question: "270元宝". */
export const sumWords = (price: Price) =>
  partsOf(price)
    .map((cost) => `${ShowPrice(cost.cost)}${cost.coinType ? '' : '个'}${nameOf(cost)}`)
    .join(LT('和'));
/** Prices in a sentence. */
export const costWords = (...costs: readonly Cost[]) => costs.map((cost) => `${nameOf(cost)}*${ShowPrice(cost.cost)}`).join('、');
/** Whether the player lacks some of it; if so, he is told what, and where he gets it. */
export function lacks(...costs: readonly Cost[]) {
  const short = costs.find((cost) => !affords(cost));
  if (!short) return false;
  FlowTextUtils.message(nameOf(short) + LT('不足'));
  showWays(short);
  return true;
}
/** Whether the player's level is too low for a fight; if so, he is told which it takes, and where he rises. */
export function lacksLevel(level: number) {
  if (GlobalData.MyLev() >= level) return false;
  FlowTextUtils.message(`等级达到${level}级后可挑战`);
  showWays({ coinType: ResTypeEm.RTE_JINGYAN, cost: 0 });
  return true;
}
/** Does it once the player has agreed, if he can pay; a price that is a mere number is premium currency. */
export const paying = (price: Price | number, pay: () => void) => () => {
  if (!lacks(...partsOf(typeof price === 'number' ? { coinType: ResTypeEm.RTE_YB, cost: price } : price))) pay();
};

/** Shows one price beside its picture; gives back where it ends. */
function showCost(icon: CoinIcon, words: Html, cost: Cost | undefined, x: number): number {
  icon.visible = words.visible = Boolean(cost?.cost);
  if (!cost?.cost) return x;
  const have = owned(cost);
  const color = have >= cost.cost ? ENOUGH : SHORT;
  icon.price = cost;
  icon.x = x;
  words.html = cStr(cost.bare ? ShowPrice(cost.cost) : ShowOf(have, cost.cost), color);
  words.x = x + icon.width + 6;
  words.width = ONE_LINE; // to be measured
  words.width = words.textWidth + 4;
  return words.x + words.width;
}
/** The picture and the words of each part, one after the other: the scene's own, and more like them. */
function lineOf(box: Node, icon: CoinIcon, html: Html, parts: number) {
  const { look, width, height } = icon;
  const line = box.child('line') ?? box.add(set(new Node(), { name: 'line', height }));
  if (!line.children.length) for (const own of [icon, html]) line.add(own);
  while (line.children.length < 2 * parts) {
    line.add(set(new CoinIcon(), { look, width, height, y: icon.y }));
    line.add(set(new Html(), { font: html.font, y: html.y, height: html.height }));
  }
  return line;
}
/** All parts side by side in the middle of their box, smaller where they are too long for it. */
export function showPrice(box: Node, icon: CoinIcon, html: Html, price: Price) {
  const paid = partsOf(price).filter(({ cost }) => cost);
  const line = lineOf(box, icon, html, paid.length);
  let width = 0;
  for (let n = 0; n < line.children.length / 2; n++) {
    const [icon, words] = line.children.slice(2 * n) as [CoinIcon, Html];
    const end = showCost(icon, words, paid[n], n && width + BETWEEN);
    if (paid[n]) width = end;
  }
  const scale = Math.min(1, box.width / width);
  set(line, { width, scaleX: scale, scaleY: scale, x: (box.width - width) / 2, y: (box.height - line.height) / 2 });
}
cell('CostHtml', (k, price, self) => {
  showPrice(self, k.icon, k.html, price);
  self.visible = partsOf(price).length > 0;
});
/** How much of an item the player has, or of the resource that it stands for, and the way to more of it. */
cell('ItemNumCell', (k, item) => {
  const [resource] = rows(TplCoin, { item });
  k.icon.itemID = item;
  k.num.text = ShowCoinStr(owned({ coinType: resource?.id ?? 0, itemID: item, cost: 0 }));
  k.add.tap = () => GlobalRef.GetWayTip?.openID(item);
});
