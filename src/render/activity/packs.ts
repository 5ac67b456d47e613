// Packs: things that are sold so many times, for money, for a currency or for nothing. All lists of them show the same record.

import { Cmd } from '#gen/net';
import { TplReCharge, TplRmb } from '#gen/tables';
import type { CellRecords } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CommonColor } from '../../define/CommonColor.ts';
import type { Box, Button, Html, Label } from '../../engine/controls.ts';
import { html, type Markup } from '../../engine/markup.ts';
import { set } from '../../engine/set.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { EconomySrv } from '../../logic/plat/EconomySrv.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { row } from '../../tables/rows.ts';
import { cStr } from '../../utils/HttpTagUtils.ts';
import { idsOf, LT } from '../../utils/StrUtils.ts';
import type { CoinIcon } from '../deals/CoinIcon.ts';
import { type Cost, lacks } from '../deals/CostHtml.ts';
import { sendOnce } from '../deals/sendOnce.ts';
import { cell } from '../windows/cell.ts';
import { buy, claimedLast } from '../windows/helpers.ts';
import { type ActEntry, lineName, take } from './ActEntry.ts';
import { PackChoice } from './TipsOptBox.ts';

export interface Pack {
  readonly name?: string | Markup;
  readonly rwds: readonly CellRecords['RTIconGridWithName1'][];
  /** How often a player may have it, and how often he had it. */
  readonly limit: number;
  readonly bought: number;
  /** What its button says, or the currency that stands there. */
  readonly price: string | Cost;
  /** Whether it may be had again each day. */
  readonly reset: boolean;
  /** What the request to buy it names, where that is told. */
  readonly about?: string;
  buy(count?: number): void;
}
/** One of which the player may choose a part. */
export interface MoneyPack extends Pack {
  readonly choice: PackChoice;
}
export const leftOf = ({ limit, bought }: Pack) => Math.max(0, limit - bought);

/** What is sold out comes last. */
export const soldLast = <T extends Pack>(packs: readonly T[]) => claimedLast(packs, (pack) => ({ got: !leftOf(pack), can: false }));

/** From this number on packs cost nothing. */
const FREE = 10_000_000;
const NO_LIMIT = -1;
/**
 * A pack that is paid with money; a version counts only what was bought while its event had that one. An event may keep what was chosen for it.
 * None where nobody sells it.
 */
export function moneyPack(id: number, version?: number, event?: number): MoneyPack | undefined {
  const tpl = row(TplRmb, id);
  const goods = row(TplReCharge, id);
  const free = id >= FREE;
  if (!tpl || !(goods || free)) return undefined;
  const choice = new PackChoice(tpl, event);
  return {
    name: tpl.desc,
    rwds: [...tpl.rwd, ...choice.chosen],
    limit: tpl.limitCnt === NO_LIMIT ? Number.POSITIVE_INFINITY : tpl.limitCnt,
    bought: GlobalRef.s_ActMainMgr?.getGiftChargeNum(id, version) ?? 0,
    price: goods && !free ? PlatformInterface.getMe().RmbDesc(goods.needMoney) : LT('免费领取'),
    reset: tpl.reset > 0,
    choice,
    buy() {
      const { missing, value } = choice;
      if (GlobalData.VipLev < tpl.vip) FlowTextUtils.messageLocal('VIP等级不足');
      else if (missing >= 0) choice.ask(missing);
      else if (free) sendOnce(Cmd.claimFreePack, { recharindex: id, chooseval: value });
      else if (goods) EconomySrv.gotoPrepay(goods, value || event ? value : '');
    },
  };
}
export const moneyPacks = (ids: readonly number[], version?: number) => ids.flatMap((id) => moneyPack(id, version) ?? []);
/** Those that a column names. */
export const packsIn = (ids?: string) => moneyPacks(idsOf(ids));
/** Lines of an event that are paid with a currency; a line may sell all that it has at once. */
export const coinPacks = (act: ActEntry, lines = act.lines, atOnce = false): Pack[] =>
  lines.map((tpl) => ({
    ...(tpl.plain && { name: tpl.desc }),
    rwds: tpl.rwd0,
    limit: tpl.limitCnt,
    bought: act.taken(tpl),
    price: tpl.param2 ? { coinType: tpl.param1, cost: tpl.param2 } : LT('免费'),
    reset: act.tpl.reset > 0,
    about: lineName(tpl),
    buy: (count = 1) => take(tpl, atOnce ? tpl.limitCnt : count),
  }));

/** The controls of a pack; each cell has its own names for them. */
interface PackRow {
  rewards: { array: Pack['rwds'] };
  button: Button;
  /** Tells how many are left. */
  left?: Html;
  name?: Html;
  /** Lies on the button. */
  cost?: { box: Box; icon: CoinIcon; num: Label };
}
const { CC_Brown_L: INK, CC_Lianglv: SOME, CC_Lianghong: NONE } = CommonColor;
export function showPack({ rewards, button, left, name, cost }: PackRow, pack: Pack) {
  const { price, limit } = pack;
  const count = leftOf(pack);
  const coin = typeof price === 'object' ? price : undefined;
  rewards.array = pack.rwds;
  if (name) name.html = pack.name ?? '';
  if (left)
    left.html =
      limit < Number.POSITIVE_INFINITY
        ? html`${cStr(LT('剩余：#100563'), INK)}${cStr(count, count ? SOME : NONE)}${cStr(LT('次#100354'), INK)}`
        : '';
  buy(
    button,
    { price: typeof price === 'string' ? price : '', left: count, none: '已售罄#101971' },
    () => (coin && lacks(coin)) || pack.buy(),
  );
  if (!cost) return;
  button.wordsAt = undefined; // they have the button to themselves, or there are none
  cost.box.visible = coin !== undefined && count > 0;
  if (!coin) return;
  set(cost.icon, { price: coin, _tip: false });
  cost.num.text = String(coin.cost);
}
declare module '#gen/ui' {
  interface CellRecords {
    RTHeroPrizeBox: Pack;
    LotteGiftBox: Pack;
    HolidayGiftCell: Pack;
    RMBGiftCell: Pack;
    XianShiGiftBox: Pack;
    /** With what it cost before. */
    RTPeiYangCell: Pack & { was: number };
  }
}
cell('RTHeroPrizeBox', (k, pack) =>
  showPack({ rewards: k.item, button: k.buy, left: k.count, name: k.name, cost: { box: k.boxCost, icon: k.icon, num: k.cost } }, pack),
);
cell('LotteGiftBox', (k, pack) =>
  showPack({ rewards: k.item, button: k.buy, left: k.html, name: k.name, cost: { box: k.boxCost, icon: k.icon, num: k.cost } }, pack),
);
cell('HolidayGiftCell', (k, pack) => showPack({ rewards: k.listItem, button: k.btnCharge, left: k.count, name: k.desc }, pack));
cell('RMBGiftCell', (k, pack) => showPack({ rewards: k.rwds, button: k.done, left: k.time }, pack));
cell('XianShiGiftBox', (k, pack) =>
  showPack({ rewards: k.item, button: k.buy, left: k.count, cost: { box: k.boxCost, icon: k.coinIcon, num: k.coinPrice } }, pack),
);
cell('RTPeiYangCell', (k, pack) => {
  showPack(
    { rewards: k.rwd, button: k.needcost, left: k.count, name: k.desc, cost: { box: k.boxCost, icon: k.btncost, num: k.cost } },
    pack,
  );
  k.primecost.text = pack.was ? `原价 ${pack.was}` : '';
});
